import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const { CHROMIUM_PATH, PATH = '' } = process.env;
const FULL = ['chromium', 'chromium-browser', 'google-chrome'];

/** The browser for measurements and drawings: `CHROMIUM_PATH`, else one found on the PATH. */
export const chromiumPath = (): string => find(FULL);

/** The browser for journeys: one without windows does the same with half the work. Where there is none, the full one. */
export const shellPath = (): string => find(['chromium-headless-shell', ...FULL]);

export const isOnPath = (program: string): boolean => placesOf(program).some(existsSync);

function find(names: string[]): string {
  const found = CHROMIUM_PATH ?? names.flatMap(placesOf).find(existsSync);
  if (!found) throw new Error('Chromium is needed: install it, or name its path in CHROMIUM_PATH.');
  return found;
}

const placesOf = (program: string): string[] => PATH.split(delimiter).map((folder) => join(folder, program));
