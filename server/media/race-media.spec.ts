/*
 * The tests call the Hono routes directly, with no listening server. The first copies the small
 * season to a temporary folder, since publishing changes it.
 */
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, it } from 'vitest';
import { Season } from '../racing/season';
import { smallSeason } from '../season/small-season';
import { raceMedia } from './race-media';

it('has a photo of the finish as soon as there is a result', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'race-media-'));
  cpSync(dirname(smallSeason().server), folder, { recursive: true });
  const season = new Season(folder);
  const statusOf = async (file: string) =>
    (await raceMedia(season).request(`/media/result-photos/${file}`)).status;

  expect(await statusOf('20260108R3_L.jpg')).toBe(200);
  expect(await statusOf('20260108R10_L.jpg')).toBe(404);
  // Until now race 10 has no finisher with a place, hence the 404 above; afterwards its places
  // come from the change log.
  season.publishDue(Infinity);
  expect(await statusOf('20260108-10-2.jpg')).toBe(200);
  // The pattern takes digits only, so this name is turned away before any query.
  expect(await statusOf('..-..R1_L.jpg')).toBe(404);

  season.close();
  rmSync(folder, { recursive: true });
});

it('plays the film that older records name', async () => {
  // The film routes never touch the season, so none is needed.
  const media = raceMedia(undefined as unknown as Season);
  const { status, headers } = await media.request('/media/sample.webm', { method: 'HEAD' });
  expect([status, headers.get('Content-Type')]).toEqual([200, 'video/mp4']);
});
