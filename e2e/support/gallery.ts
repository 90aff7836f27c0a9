import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';

const FOLDER = 'dist/gallery';
const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
};

/** Serves the gallery build; every address that is no file opens the app. */
export async function serveGallery(port = 0): Promise<{ address: string; close(): void }> {
  const server: Server = createServer(async ({ url = '/' }, reply) => {
    const path = normalize(decodeURIComponent(new URL(url, 'http://gallery').pathname));
    const file = extname(path) ? path : '/index.html';
    try {
      const body = await readFile(join(FOLDER, file));
      reply.writeHead(200, { 'content-type': TYPES[extname(file)] ?? 'application/octet-stream' }).end(body);
    } catch {
      reply.writeHead(404).end();
    }
  });
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve));
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () => server.close(),
  };
}
