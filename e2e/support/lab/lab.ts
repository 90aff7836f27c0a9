import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { build } from 'esbuild';
import { chromium, type BrowserContext } from 'playwright-core';

export interface Lab {
  url: string;
  /** A browser of its own. With the same profile folder it finds what an earlier one stored. */
  launch(profile: string, executablePath: string): Promise<BrowserContext>;
  close(): void;
}

/**
 * An empty page with the app's SQLite bridge as `window.bridge`, for what no screen shows. Further
 * workers are served by their names: { 'time.worker': 'bench/time.worker.ts' }.
 */
export async function openLab(workers: Record<string, string> = {}): Promise<Lab> {
  const { outputFiles } = await build({
    entryPoints: {
      page: 'e2e/support/lab/page.ts',
      'sqlite.worker': 'src/app/platform/sqlite/sqlite.worker.ts',
      ...workers,
    },
    bundle: true,
    format: 'esm',
    outdir: '/',
    write: false,
    logLevel: 'error',
  });
  const files = new Map<string, [type: string, body: Uint8Array | string]>([
    [
      '/',
      [
        'text/html',
        '<!doctype html><link rel="icon" href="data:,"><script type="module" src="/page.js"></script>',
      ],
    ],
    [
      '/sqlite3.wasm',
      ['application/wasm', readFileSync('node_modules/@sqlite.org/sqlite-wasm/dist/sqlite3.wasm')],
    ],
    ...outputFiles.map((file): [string, [string, Uint8Array]] => [
      file.path,
      ['text/javascript', file.contents],
    ]),
  ]);
  const server = createServer(({ url }, response) => {
    const [type, body] = files.get(url!) ?? ['text/plain', ''];
    response.writeHead(files.has(url!) ? 200 : 404, { 'content-type': type }).end(body);
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    launch: (profile, executablePath) =>
      chromium.launchPersistentContext(profile, { executablePath, args: ['--no-sandbox'] }),
    close: () => server.close(),
  };
}
