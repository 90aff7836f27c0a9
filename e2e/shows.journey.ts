/*
 * Drives the broadcast page in a browser through three journeys: a web page in an iframe that has
 * to stay shut off from the app, the same web page with and without a network, and the app's own
 * list of shows. Both opening helpers start from the race card page, so a journey has to be back
 * there before it calls one again. The helper that cuts the network registers its own undo for the
 * sockets, but a journey that wants the browser online again has to say so itself.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { DOWNLOADS } from '#protocol/downloads';
import { control } from './support/control';
import type { Device } from './support/device';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';

/** What a refresh and the banners note without a network. */
const NOT_FETCHED = /LatestRequest.*Failed to fetch|AdBanner/;

/**
 * Returns a frame locator, which looks the iframe up anew at each use. The journeys can therefore
 * go on using the first result after the frame has been reloaded or opened again.
 */
async function openWebPage(page: Page) {
  await page.locator('page-race-cards #main-header-menu').click();
  await page.getByRole('button', { name: 'Shows on the web' }).click();
  const frame = page.frameLocator('page-broadcast iframe');
  await frame.locator('.item').first().waitFor();
  return frame;
}

async function openShows(page: Page) {
  // Without `exact` the name would match as a part too, and "Shows on the web" contains it.
  await page.locator('page-race-cards').getByRole('button', { name: 'Shows', exact: true }).click();
  const shows = page.locator('page-broadcast-content');
  await shows.getByRole('article').first().waitFor();
  return shows;
}

async function cutOff({ context }: Device): Promise<void> {
  await control('sockets', 'refuse');
  // The refusal is a state of the server, not of this browser, so it would reach into the next
  // journey if it were not taken back.
  onTestFinished(() => control('sockets', 'resume'));
  await context.setOffline(true);
}

it("a script in the maker's web page gets hold of nothing, and what is said from elsewhere is ignored", async () => {
  // These refusals are what the journey provokes. They are listed because a console error that
  // nobody expects fails a journey.
  const { page, context } = await openRaceCard({ expectedErrors: [/frame-src|'localStorage'/] });
  const frame = await openWebPage(page);
  // Runs inside the page. The spread turns the dataset into a plain object, which can be handed
  // back to the test.
  const outcome = (html: Element) => ({ ...(html as HTMLElement).dataset });
  const inFrame = () => frame.locator('html').evaluate(outcome);
  // An empty `found` alone would also fit a script that had not got far yet. Only with "databases"
  // in `tried` does it show that the attempts were made and brought nothing.
  await expect.poll(inFrame).toMatchObject({ tried: expect.stringContaining('databases'), found: '' });

  // The same script finds everything in the app itself.
  await page.addScriptTag({ url: '/web/prying.js' });
  const inApp = () => page.locator('html').evaluate(outcome);
  await expect.poll(inApp).toMatchObject({ found: expect.stringMatching(/settings.*databases.*files/) });

  // Here the app's window posts to itself, so the message has the form of a link but does not come
  // from the iframe.
  await page.evaluate(() => postMessage({ kind: 'link', address: 'https://racing.example/' }, '*'));
  // An ignored message gives no event to wait for. Time has to pass first, or the checks below
  // could succeed before the message was handled.
  await pageTime(page, 500);
  expect(context.pages()).toHaveLength(1);
  expect(await page.locator('app-media-player, page-video-popup').count()).toBe(0);

  // The frame tries to lead itself to another site. The app is expected to put its "Load again"
  // notice there, and the button has to bring the items back.
  await frame.locator('html').evaluate(() => (location.href = 'https://racing.example/'));
  await page.locator('not-read').getByRole('button', { name: 'Load again' }).click();
  await frame.locator('.item').first().waitFor();
});

it('the web page unfolds its items, plays films, leads outside, and is there without a network', async () => {
  const device = await openRaceCard({ expectedErrors: [CUT_OFF, NOT_FETCHED] });
  const { page, context } = device;
  const frame = await openWebPage(page);
  const item = frame.locator('.item').nth(1);
  await item.getByRole('link', { name: '更多' }).click();
  await item.getByRole('link', { name: '使用指南' }).waitFor();
  // Listening begins before the tap, since the tab could otherwise open unnoticed. The promise can
  // be awaited repeatedly and gives the same tab each time.
  const tab = context.waitForEvent('page');
  await item.getByRole('link', { name: '使用指南' }).click();
  expect(new URL((await tab).url()).pathname).toBe(`/zh-hant${DOWNLOADS.usersGuide}`);
  await (await tab).close();
  await item.getByRole('link', { name: '收起' }).press('Enter');
  await item.getByRole('link', { name: '使用指南' }).waitFor({ state: 'hidden' });

  await item.getByRole('link', { name: '播放' }).click();
  await page.locator('app-media-player video').waitFor();
  await page.getByRole('button', { name: 'Close' }).click();
  await fits(page);

  // From here on "Load again" has to fail with a note, while the page that was already read stays
  // usable: its links still work, and it opens again from the race card.
  await cutOff(device);
  await page.getByRole('button', { name: 'Load again' }).click();
  await page.getByText('Not updated.').waitFor();
  await frame.getByRole('link', { name: '關於我們' }).click();
  await frame.getByText('賽日製作組').waitFor();
  await page.getByRole('button', { name: 'Back' }).click();
  await openWebPage(page);

  // In another language, rather the old page than none.
  await page.locator('app-side-menu [lang=zh-Hans]').dispatchEvent('click');
  await page.getByText('未能更新。').waitFor();
  await frame.getByText('節目重溫').waitFor();
  // Only the browser goes online; the sockets stay refused until the journey ends. The page in the
  // new language has to come without another tap.
  await context.setOffline(false);
  await frame.getByText('节目回顾').waitFor();
});

it('shows are asked for once in half an hour, and stay when a refresh fails', async () => {
  const device = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF, NOT_FETCHED] });
  const { page } = device;
  const asked: string[] = [];
  // Attached before the first visit, so that the request of that visit is counted.
  page.on('request', (request) => {
    if (request.url().endsWith(DOWNLOADS.programmes)) asked.push(request.url());
  });
  const shows = await openShows(page);
  await shows.getByRole('button', { name: 'Riders & trainers' }).click();
  await expect.poll(() => shows.getByRole('article').count()).toBe(2);
  await shows.getByRole('button', { name: 'Play: An apprentice' }).click();
  await page.locator('app-media-player video').waitFor();
  await page.getByRole('button', { name: 'Close' }).click();

  // The page is about no race: each leads to its card.
  await shows
    .locator('main-header')
    .getByRole('button', { name: /^Race 6/ })
    .click();
  await page.locator('page-race-cards').getByText('Class 3').first().waitFor();
  // The feed announces a show.
  const button = page.locator('page-race-cards').getByRole('button', { name: 'Shows', exact: true });
  await button.locator('img[src*=yellow]').waitFor();
  await openShows(page);
  // Two visits with an announcement between them, and still one request.
  expect(asked).toHaveLength(1);

  await cutOff(device);
  await shows.getByRole('button', { name: 'Reload shows' }).click();
  const notice = page.getByText('The shows could not be updated.');
  await notice.waitFor();
  // The articles have to be there while the notice of the failure is still up.
  await expect.poll(() => shows.getByRole('article').count()).toBe(5);
  await device.context.setOffline(false);
  // Nothing is tapped here: the notice has to go by itself once the network is back.
  await notice.waitFor({ state: 'detached' });
  await fits(page);
});
