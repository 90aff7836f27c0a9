/*
 * Fails when a picture or glyph in the listed folders is neither explained in the legend nor
 * counted as plain. It searches the sources as text and renders nothing.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { expect, it } from 'vitest';
import { LEGEND } from '#app/pages/help/icon-legend/legend';

const FOLDERS = [
  'components/races',
  'components/runners',
  'components/horses',
  'components/records',
  'components/notes/note-mark',
  'pages/races/race-cards',
  'pages/horses/horse-page',
].map((folder) => join('src/app', folder));

/**
 * The first group catches the path of a picture, the second the name of a glyph. Only a literal
 * `name` counts, not a bound `[name]`.
 */
const NAMED = /assets\/imgs?\/([\w/+-]+\.svg)|<app-icon[^>]* name="([\w-]+)"/g;
/** Buttons, and what stands beside its own words. */
const PLAIN = [
  /^ico-(arrow|dropdown-arrow|back|next|close|fab|information|question|no-data|blue_details)/,
  /^ico-(Add_bookmark|Hide|Unlock|eye|heart-red)/,
  /^ico-playreplay-white/,
  /^(back|close|down|forward|more|pencil|thumb)$/,
];

it('explains every icon of the race card and of a horse’s page', () => {
  const explained = LEGEND.flatMap(({ signs }) =>
    signs.flatMap(({ icons, glyph = '' }) => [...icons.map((icon) => basename(icon)), glyph]),
  );
  // Pictures are compared by file name alone, as in `explained`, so their folders don't matter.
  const shown = FOLDERS.flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((name) => /\.(html|ts)$/.test(name) && !name.endsWith('.spec.ts'))
      .flatMap((name) => [...readFileSync(join(folder, name), 'utf8').matchAll(NAMED)])
      .map(([, picture, glyph]) => glyph ?? basename(picture!)),
  );
  const missing = shown.filter((name) => !explained.includes(name) && !PLAIN.some((kind) => kind.test(name)));
  // Comparing with an empty list makes a failure print the missing names, each once.
  expect([...new Set(missing)]).toEqual([]);
});
