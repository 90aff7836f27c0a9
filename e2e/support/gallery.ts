import { execFileSync } from 'node:child_process';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { shellPath } from '../../tools/chromium';
import { TRUE_LETTERS } from './browser';
import { keepPictures } from './failure-picture';
import { PATIENCE } from './page-time';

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
  /** A page that knows the gallery's address: `page.goto('/?lang=EN')`. It closes with the journey. */
  newPage(options?: BrowserContextOptions): Promise<Page>;
}

/** The gallery and a browser for all journeys of a file. */
export function openGallery(): Gallery {
  let folder: ServedFolder | undefined;
  let browser: Browser | undefined;
  beforeAll(async () => {
    folder = await serveGallery();
    browser = await chromium.launch({ executablePath: shellPath(), args: [TRUE_LETTERS] });
  });
  // Pages left open would go on working beside the next journey.
  afterEach(async (test) => {
    for (const context of browser?.contexts() ?? []) {
      await keepPictures(context, test);
      await context.close();
    }
  });
  afterAll(async () => {
    await browser?.close();
    folder?.close();
  });
  return {
    newPage: async (options) => {
      const context = await browser!.newContext({ baseURL: folder!.address, ...options });
      context.setDefaultTimeout(PATIENCE);
      return context.newPage();
    },
  };
}

/** Builds the gallery if it is not up to date, and serves it. */
export function serveGallery(): Promise<ServedFolder> {
  execFileSync('node', ['tools/prepare.mjs', 'gallery'], { stdio: 'inherit' });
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
