import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { expect, it } from 'vitest';
import { LEGEND } from '#app/pages/help/icon-info/legend';

const FOLDERS = [
  'components/races',
  'components/runners',
  'components/horses',
  'components/records',
  'components/notes',
  'pages/races/race-cards',
  'pages/horses/in-race-horse-details',
].map((folder) => join('src/app', folder));

/** Controls, and what stands beside its own words. */
const CLEAR =
  /^(ico-(dropdown-)?arrow|ico-(back|next|close|fab|information|question|no-data|Add_bookmark|Hide|Unlock|blue_details|eye|heart-red)|filter|.*_(solid_)?white|.*-white)/;

it('explains every icon of the race card and of a horse’s page', () => {
  const explained = LEGEND.flatMap(({ signs }) =>
    signs.flatMap(({ icons }) => icons.map((icon) => basename(icon))),
  );
  const unexplained = FOLDERS.flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((name) => /\.(html|ts)$/.test(name) && !name.endsWith('.spec.ts'))
      .flatMap((name) => [
        ...readFileSync(join(folder, name), 'utf8').matchAll(/assets\/imgs?\/([\w/+-]+\.svg)/g),
      ])
      .map(([, file]) => basename(file!)),
  ).filter((file) => !explained.includes(file) && !CLEAR.test(file));
  expect([...new Set(unexplained)]).toEqual([]);
});
