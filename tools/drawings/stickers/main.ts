/*
 * Draws each sticker as SVG, has a headless browser turn it into pixels, and writes the results.
 * The page is opened first and shared by the whole loop, one picture after another. Each file
 * passes through `write`, which also adds up the sizes for the closing message. The list of packs
 * needs no browser and comes after it is closed.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from 'playwright-core';
import { chromiumPath } from '../../chromium';
import { drawSticker } from './draw';
import { packs } from './packs';
import { palettePng } from './palette-png';

/**
 * Draws the sticker packs into src/assets: pictures to look at and to send, in both scripts, and the files and the list
 * that a messaging app takes a whole pack from. It needs the Noto Sans CJK fonts.
 */
const PREVIEW = 240;
const TRAY = 96;
/**
 * Matched to `packs` by place; a pack beyond the last name would have no `name` in the JSON.
 */
const NAMES = ['Raceday Horses', 'Raceday Punters', 'Raceday Riders'];

const browser = await chromium.launch({ executablePath: chromiumPath() });
const page = await browser.newPage();
let total = 0;

for (const [i, pack] of packs.entries()) {
  // Folder and tray picture are named again in `packList`, so a change here must be made there
  // too.
  const id = `TorvelPack-${i + 1}`;
  for (const [n, sticker] of pack.entries()) {
    const traditional = drawSticker(sticker, n, 'TW');
    await png(`img/sticker/TW/${id}/${n + 1}.png`, traditional, PREVIEW);
    // A sticker without words for CN gets no picture there.
    if (sticker[1]) await png(`img/sticker/CN/${id}/${n + 1}.png`, drawSticker(sticker, n, 'CN'), PREVIEW);
    write(`sticker/assets/${id}/${n + 1}.webp`, await page.evaluate(toWebp, traditional));
    // The first sticker also serves as the tray picture of its pack.
    if (!n) await png(`sticker/assets/${id}/trayImg${i + 1}.png`, traditional, TRAY);
  }
}
await browser.close();
write('sticker/assets/contents.json', `${JSON.stringify(packList(), null, 2)}\n`);
console.log(`Stickers drawn: ${(total / 1e6).toFixed(2)} MB`);

function packList() {
  const sticker_packs = packs.map((pack, i) => ({
    identifier: `TorvelPack-${i + 1}`,
    name: NAMES[i],
    publisher: 'Raceday',
    tray_image_file: `trayImg${i + 1}.png`,
    image_data_version: '1',
    stickers: pack.map(([, , emoji], n) => ({ image_file: `${n + 1}.webp`, emojis: [emoji] })),
  }));
  return { sticker_packs };
}

/**
 * The browser must return exactly size × size pixels of four bytes, 230,400 bytes at 240, because
 * `palettePng` reads them by position.
 */
async function png(file: string, drawing: string, size: number): Promise<void> {
  const pixels = Buffer.from(await page.evaluate(toPixels, { drawing, size }), 'base64');
  write(file, palettePng(pixels, size, size));
}

function write(file: string, content: string | Buffer): void {
  // Relative to the working directory, so the script must be started from the folder that holds
  // src.
  const path = join('src/assets', file);
  // The ending decides: .webp content arrives as Base64 and is decoded, anything else is written
  // as it is.
  const bytes = file.endsWith('.webp') ? Buffer.from(String(content), 'base64') : content;
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, bytes);
  total += bytes.length;
}

// The rest runs in the browser, and hands back Base64.

async function toPixels({ drawing, size }: { drawing: string; size: number }): Promise<string> {
  // Playwright sends only the function's source to the page, so constants and imports of this
  // module do not exist here.
  const picture = new Image();
  // Unencoded, the # of the first colour would end the data URL.
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`;
  await picture.decode();
  const full = new OffscreenCanvas(512, 512);
  full.getContext('2d')!.drawImage(picture, 0, 0);
  // The picture is drawn at 512 first and then reduced with high smoothing.
  const canvas = new OffscreenCanvas(size, size).getContext('2d')!;
  canvas.imageSmoothingQuality = 'high';
  canvas.drawImage(full, 0, 0, size, size);
  const { data } = canvas.getImageData(0, 0, size, size);
  return btoa(Array.from(data, (byte) => String.fromCharCode(byte)).join(''));
}

async function toWebp(drawing: string): Promise<string> {
  const picture = new Image();
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`;
  await picture.decode();
  const canvas = new OffscreenCanvas(512, 512);
  canvas.getContext('2d')!.drawImage(picture, 0, 0);
  const file = await canvas.convertToBlob({ type: 'image/webp', quality: 0.5 });
  return btoa(
    Array.from(new Uint8Array(await file.arrayBuffer()), (byte) => String.fromCharCode(byte)).join(''),
  );
}
