import { execFileSync } from 'node:child_process';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import { type Browser, chromium } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { chromiumPath } from '../../tools/chromium';

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
};

export interface ServedFolder {
  address: string;
  close(): void;
}

export interface Gallery {
  address: string;
  browser: Browser;
}

/** The gallery and a browser for all journeys of a file; filled in once they run. */
export function openGallery(): Gallery {
  const gallery = {} as Gallery;
  let folder: ServedFolder | undefined;
  beforeAll(async () => {
    folder = await serveGallery();
    gallery.address = folder.address;
    gallery.browser = await chromium.launch({ executablePath: chromiumPath() });
  });
  // Pages left open would go on working beside the next journey.
  afterEach(async () => {
    for (const context of gallery.browser.contexts()) await context.close();
  });
  afterAll(async () => {
    await gallery.browser?.close();
    folder?.close();
  });
  return gallery;
}

/** Builds the gallery if it is not up to date, and serves it. */
export function serveGallery(): Promise<ServedFolder> {
  execFileSync('node', ['tools/prepare.mjs', 'gallery'], { stdio: 'ignore' });
  return serveFolder('dist/gallery');
}

/** A built app by itself; every address that is no file opens it. */
export async function serveFolder(folder: string): Promise<ServedFolder> {
  const server: Server = createServer(async ({ url = '/' }, reply) => {
    const path = normalize(decodeURIComponent(new URL(url, 'http://gallery').pathname));
    const file = extname(path) ? path : '/index.html';
    try {
      const body = await readFile(join(folder, file));
      reply.writeHead(200, { 'content-type': TYPES[extname(file)] ?? 'application/octet-stream' }).end(body);
    } catch {
      reply.writeHead(404).end();
    }
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () => server.close(),
  };
}
