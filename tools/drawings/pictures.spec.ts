/*
 * Searches the app's sources, specs aside, for picture paths and fails with a list of those
 * without a file, each with the source that names it.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, it } from 'vitest';

it('has every picture that a template, a class or a style names outright', () => {
  const sources = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(html|ts|scss)$/.test(name) && !name.endsWith('.spec.ts'))
    .map((name) => join('src/app', name));
  // A path with a `${…}` inside does not match, so composed names go unchecked.
  const missing = sources.flatMap((source) =>
    [...readFileSync(source, 'utf8').matchAll(/assets\/imgs?\/[\w/+-]+\.(?:svg|png)/g)]
      .filter(([file]) => !existsSync(join('src', file)))
      .map(([file]) => `${file} (${source})`),
  );
  expect(missing).toEqual([]);
});
