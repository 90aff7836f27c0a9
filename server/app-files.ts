import { createHash } from 'node:crypto';
import { basename } from 'node:path';
import { Hono } from 'hono';
import { secureHeaders } from 'hono/secure-headers';
import { BROADCAST_FRAME_SCRIPT } from '#protocol/shows';
import { EARLY_DATABASES_SCRIPT } from '#protocol/early-databases';
import { VIDEO_SITE } from '#protocol/downloads';
import { fileIn, sendFile, sendPacked } from './downloads/send-file';

/** The build writes a digest into these names, so what a name stands for never changes. */
const HASHED = /-[\w-]{8}\.(js|css|woff2)$/;

const DRAWING = /\.(svg|png)$/;

/** The scripts of ours that stand within a page. */
const INLINE_SCRIPTS = [BROADCAST_FRAME_SCRIPT, EARLY_DATABASES_SCRIPT].map(
  (script) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
);

function caching(path: string): string {
  if (HASHED.test(path)) return 'public, max-age=31536000, immutable';
  // A weak link needs half a second for each question. Asked behind a drawing on show, the browser forgets the drawing
  // and fetches and builds it anew for every page.
  return DRAWING.test(path) ? 'max-age=604800' : 'no-cache';
}

/** The built app: its files, and its page for every other address, which the app's own router reads. */
export function appFiles(folder: string): Hono {
  const routes = new Hono();
  routes.use(
    secureHeaders({
      contentSecurityPolicy: {
        defaultSrc: ["'self'"],
        // SQLite is WebAssembly, and it runs in a worker.
        scriptSrc: ["'self'", "'wasm-unsafe-eval'", ...INLINE_SCRIPTS],
        workerSrc: ["'self'", 'blob:'],
        styleSrc: ["'self'", "'unsafe-inline'"],
        // A frame without an origin may load no font from ours.
        fontSrc: ["'self'", 'data:'],
        connectSrc: ["'self'", 'data:', 'blob:'],
        // Photos, replays and programmes come from the racing authority and the broadcaster.
        imgSrc: ["'self'", 'data:', 'blob:', 'https:'],
        mediaSrc: ["'self'", 'data:', 'blob:', 'https:'],
        frameSrc: ["'self'", VIDEO_SITE],
        objectSrc: ["'none'"],
        baseUri: ["'self'"],
        frameAncestors: ["'self'"],
      },
      // The video site's player asks who embeds it; codes in our own addresses stay here all the same.
      referrerPolicy: 'strict-origin-when-cross-origin',
      crossOriginResourcePolicy: false,
      crossOriginOpenerPolicy: false,
      strictTransportSecurity: false,
    }),
  );
  routes.get('*', async (context) => {
    const path = context.req.path.slice(1);
    const isFile = basename(path).includes('.');
    if (!isFile) return sendFile(context, fileIn(folder, 'index.html'));
    return sendPacked(context, fileIn(folder, path), { 'Cache-Control': caching(path) });
  });
  return routes;
}
