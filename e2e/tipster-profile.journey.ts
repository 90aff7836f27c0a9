import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { VIDEO_SITE } from '#protocol/downloads';
import { control } from './support/control';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { racesOfToday } from './support/race-card';

/** The browser gives frames of other sites no storage, which the journeys' own scripts ask for in every frame. */
const NO_STORAGE = /Access is denied for this document/;

const { next } = racesOfToday();
/** Gives every tipster one film for a race. */
const film = (race: number, address: string) =>
  control(
    'log',
    `UPDATE RacePredictionArticleText SET VideoLength = 61, VideoUrl = '${address}'
     WHERE RaceID = (SELECT MAX(ID) FROM Race WHERE RaceNum = ${race})`,
  );

it('tells who a tipster is, keeps what the user thinks of them, and plays their film in a locked frame', async () => {
  await film(next, `${VIDEO_SITE}/watch?v=aB3-_x9&t=1m30s`);
  // Only looks like the site.
  await film(next + 1, `${VIDEO_SITE}.example.org/watch?v=aB3`);
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF, NO_STORAGE] });
  const site = await answerForSite(page);

  await page.getByRole('button', { name: 'Tips', exact: true }).click();
  const name = page.locator('page-horse-article horse-article-tips').getByRole('button', { name: 'Old Lee' });
  await name.click();
  const profile = page.locator('page-race-card-tipster-profile');
  await profile.getByRole('heading', { name: 'Old Lee' }).waitFor();
  // The new films come with the change log.
  const films = profile.locator('tipster-films button');
  await films.getByText('1:01').waitFor();
  await expect.poll(() => films.first().innerText()).toMatch(`Race ${next}`);
  expect(await films.getByText(`Race ${next + 1}`).count()).toBe(0);

  // A double tap ends where it began, and a follower stays one over a reload.
  await profile.getByRole('button', { name: 'Favourite', exact: true }).dblclick();
  await profile.getByRole('button', { name: 'Favourite', exact: true }).click();
  await profile.getByRole('button', { name: 'Your favourite' }).waitFor();

  site.isThere = false;
  await films.first().click();
  const player = page.locator('page-video-popup');
  await player.getByRole('alert').waitFor();
  site.isThere = true;
  await player.getByRole('button', { name: 'Load again' }).click();
  await player.frameLocator('iframe').getByText(`/embed/aB3-_x9 from second 90`).waitFor();
  await player.getByRole('button', { name: 'Close' }).click();
  await player.waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await profile.waitFor({ state: 'detached' });

  // The face is on the device.
  await page.route('**/tipsters/*', (route) => route.abort());
  await page.reload();
  await card.waitForOdds();
  await page.getByRole('button', { name: 'Tips', exact: true }).click();
  await name.click();
  await profile.getByRole('button', { name: 'Your favourite' }).waitFor();
  await expect.poll(() => profile.locator('tipster-face .face').getAttribute('src')).toMatch(/^blob:/);
});

/** Stands in for the video site, whose player says what it was asked for. */
async function answerForSite(page: Page): Promise<{ isThere: boolean }> {
  const site = { isThere: true };
  await page.route(`${VIDEO_SITE}/**`, (route) => {
    if (!site.isThere) return route.abort();
    const { pathname, searchParams } = new URL(route.request().url());
    if (pathname === '/favicon.ico')
      return route.fulfill({
        contentType: 'image/svg+xml',
        body: '<svg xmlns="http://www.w3.org/2000/svg" />',
      });
    const body = `${pathname} from second ${searchParams.get('start')}`;
    return route.fulfill({ contentType: 'text/html', body });
  });
  return site;
}
