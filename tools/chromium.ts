import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The browser for journeys and measurements: `CHROMIUM_PATH`, else one found on the PATH. */
export function chromiumPath(): string {
  const { CHROMIUM_PATH, PATH = '' } = process.env;
  const folders = PATH.split(delimiter);
  const names = ['chromium', 'chromium-browser', 'google-chrome'];
  const found =
    CHROMIUM_PATH ?? names.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
  if (!found) throw new Error('Chromium is needed: install it, or name its path in CHROMIUM_PATH.');
  return found;
}
