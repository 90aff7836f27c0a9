import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pictures } from './pictures';

/** Draws every picture of the app into src/assets. Run it after a change to a glyph, a shape or the theme's colours. */
for (const [file, content] of Object.entries(pictures)) {
  const path = join('src/assets', file);
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
}
console.log(`${Object.keys(pictures).length} pictures drawn`);
