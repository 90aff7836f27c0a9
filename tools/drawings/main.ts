/*
 * Writes the SVG drawings and the icon font first, then lets a headless Chromium turn the raster
 * drawings into PNG files. Without a browser the run fails, but the first two are already written
 * by then.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from 'playwright-core';
import { iconFont } from './icon-font';
import { pictures } from './pictures';
import { rasters } from './rasters';

/** Draws every picture of the app into src/assets. Run it after a change to a glyph, a shape or the theme's colours. */
for (const [file, drawing] of Object.entries(pictures)) write(file, drawing);
write('img/signs.ttf', iconFont());

/**
 * `which` ends its output with a line break, which would spoil the path.
 */
const executablePath =
  process.env['CHROMIUM_PATH'] ?? execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim();
const browser = await chromium.launch({ executablePath });
const page = await browser.newPage();
for (const { file, drawing, width } of rasters) {
  // Without the margin and with a block of fixed width, the screenshot is exactly `width` pixels
  // wide.
  await page.setContent(`<style>body{margin:0}svg{display:block;width:${width}px}</style>${drawing}`);
  write(file, await page.locator('svg').screenshot({ omitBackground: true }));
}
await browser.close();
console.log(`${Object.keys(pictures).length + rasters.length} pictures drawn`);

function write(file: string, content: string | Buffer) {
  const path = join('src/assets', file);
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
}
