import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { type Figure } from './figure';

/** Bytes, measured on the build of 265b6676: the last one before the odds board, when the race card was nearly all there was. */
const BEFORE_ODDS_BOARD = 341_302;

/** Scripts and styles without which nothing shows, as they come over the line. */
export async function firstBundle(): Promise<Figure> {
  const page = readFileSync('dist/app/index.html', 'utf8');
  const files = [...page.matchAll(/<script src="([^"]+)"|<link rel="stylesheet" href="([^"]+)"/g)];
  const size = files
    .map(([, script, style]) => gzipSync(readFileSync(`dist/app/${script ?? style}`)).length)
    .reduce((sum, bytes) => sum + bytes);
  return { name: 'first bundle / before the odds board', value: size / BEFORE_ODDS_BOARD, limit: 1 };
}
