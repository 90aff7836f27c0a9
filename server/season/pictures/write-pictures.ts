/*
 * Creates the two picture folders and writes a speed map for each race that has one and two icons
 * for each tipster and guest.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { tipsterIconFile } from '#protocol/downloads';
import { SEASON_FILES } from '../server-tables';
import { hasSpeedMap, speedMapPath } from '../tips';
import type { CardRace } from '../today';
import { GUESTS, TIPSTERS } from '../words/tips';
import { speedMap } from './speed-map';
import { tipsterIcons } from './tipster-icon';

/** The pictures that lie beside the files of data. */
export function writePictures(folder: string, races: readonly CardRace[]): void {
  const [maps, icons] = [SEASON_FILES.speedMaps, SEASON_FILES.tipsterIcons].map((name) => join(folder, name));
  // Must come before the writes; `recursive` also accepts folders that already exist.
  for (const one of [maps, icons]) mkdirSync(one, { recursive: true });
  for (const race of races.filter(hasSpeedMap)) {
    const path = speedMapPath(race);
    // Only the part after the last slash names the file.
    writeFileSync(join(maps, path.slice(path.lastIndexOf('/') + 1)), speedMap(race));
  }
  // The index runs on from tipsters to guests, so reordering either list changes faces.
  [...TIPSTERS, ...GUESTS].forEach(({ id }, i) => {
    const { plain, selected } = tipsterIcons(id, i);
    writeFileSync(join(icons, tipsterIconFile(id)), plain);
    writeFileSync(join(icons, tipsterIconFile(id, '-sel')), selected);
  });
}
