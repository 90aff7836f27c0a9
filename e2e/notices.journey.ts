/*
 * Checks when notices of the server may open, in what form, and when they have to wait. Notices
 * and versions are set on the server through control, and the page learns of them over its
 * connection or at a reload. Much rests on the clock: shiftClock moves the page to after the
 * races, or close to a start, where nothing may open. Since an absence proves nothing by itself,
 * the tests first wait for a sign that the news has arrived and then let some page time pass. What
 * was set on the server is undone when most of these tests finish.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { version } from '../package.json';
import { control } from './support/control';
import { openDevice } from './support/device';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaces } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { shiftClock } from './support/race-night';
import { accounts, now, server } from './support/server';
import { connected, signIn } from './support/sign-in';

/** Shortly before a start no notice opens, and a busy machine may come to that: on this device the races are over. */
async function afterTheRaces(page: Page): Promise<void> {
  // An init script runs only when a document loads, hence the reload. It runs again at later
  // reloads too, so the page stays four hours ahead.
  await page.addInitScript(shiftClock, 4 * 3_600_000);
  await page.reload();
}

it('scrolls a notice of the server once, in the language of the reader', async () => {
  const { page } = await openDevice({ language: 'EN' });
  await signIn(page);
  // The stored form is a time, a space and the value as JSON. The device was opened in English, so
  // a Chinese notice shows that this later choice counts.
  await page.evaluate(`localStorage['value.lang'] = '${now()} "ZH_TW"'`);
  await connected(page, () => page.reload());

  await control('notice', 'Race 5 starts late', '第5場延遲開跑');
  const notice = page.locator('.marquee-text');
  await notice.waitFor();
  expect((await notice.innerText()).trim()).toBe('第5場延遲開跑');
  // One iteration means that the text does not start over, and an end time above 4000 ms that it
  // stays long enough to be read.
  const run = await notice.evaluate((element) => element.getAnimations()[0]!.effect!.getComputedTiming());
  expect(run.iterations).toBe(1);
  expect(run.endTime).toBeGreaterThan(4000);
  await notice.waitFor({ state: 'detached' });
  await pageTime(page, 300);
  expect(await notice.count()).toBe(0);
});

it('leaves a new member alone, then shows a notice of each kind, and no more of one that they are tired of', async () => {
  onTestFinished(() => control('no-notices'));
  const { page } = await openDevice({ language: 'EN' });
  await afterTheRaces(page);
  await connected(page, () => signIn(page));
  const notice = page.locator('page-notification-prompt');
  const close = () => notice.getByRole('button', { name: 'Close' }).click();

  await control('notice', 'news', 'Waits in the inbox');
  await control('notice', 'maintenance', 'Closed tonight');
  // The unread mark shows that the notices have reached the page. Without this wait, finding no
  // prompt could just mean that they are still on their way.
  await page.getByRole('button', { name: 'Menu, unread' }).waitFor();
  await pageTime(page, 500);
  expect(await notice.count()).toBe(0);
  await connected(page, () => page.reload());
  await notice.getByText('Closed tonight').waitFor();
  // With the box ticked, the next notice of this kind must not open. "Closed for longer" is
  // therefore sent before the announcement, and yet the announcement is what appears.
  await notice.getByRole('checkbox').click();
  await close();
  await notice.waitFor({ state: 'detached' });
  await control('notice', 'maintenance', 'Closed for longer');
  await control('notice', 'announcement', 'Radio is on');
  await notice.getByText('Radio is on').waitFor();
  // Sent while the announcement is still open: it has to wait for the closing, and the count below
  // makes sure that only one prompt is there.
  await control('notice', 'version_update', 'Faster odds');
  await close();
  await notice.getByText('Faster odds').waitFor();
  await notice.getByRole('button', { name: 'Update now' }).waitFor();
  await expect.poll(() => notice.count()).toBe(1);
});

/**
 * parseInt stops at the first dot, so a version 3.4.1 gives 3 and NEXT becomes 4.0.0, above the
 * running one whatever its minor part.
 */
const NEXT = `${parseInt(version, 10) + 1}.0.0`;

// With 3.4.1 running, the cases are 4.0.0-4.0.0-4.0.0, where even the first number is above it;
// 1.0.0-3.4.1-4.0.0, where only the last is; and 1.0.0-1.0.0-3.4.1, where none is.
it.each([
  { versions: `${NEXT}-${NEXT}-${NEXT}`, offer: 'forced' },
  { versions: `1.0.0-${version}-${NEXT}`, offer: 'optional' },
  { versions: `1.0.0-1.0.0-${version}`, offer: 'none' },
])('offers an update by the versions of the server: $versions, $offer', async ({ versions, offer }) => {
  // Read before the change, so that the former versions can be put back at the end.
  const { appVersions } = server.live;
  onTestFinished(() => control('versions', appVersions));
  await control('versions', versions);
  // Only the forced one opens at a first start.
  const { page } = await (offer === 'forced' ? openDevice({ language: 'EN' }) : openRaces());
  await afterTheRaces(page);
  const prompt = page.locator('page-notification-prompt');
  if (offer === 'none') {
    // The wait is set up before the reload, as an answer that came in between would be missed.
    const answer = page.waitForResponse('**/notices');
    await page.reload();
    await answer;
    await pageTime(page, 500);
    expect(await prompt.count()).toBe(0);
    return;
  }
  await prompt.getByRole('button', { name: 'Update now' }).waitFor();
  const close = prompt.getByRole('button', { name: 'Close' });
  // A forced offer has no Close button, and further down Escape must not get rid of it either.
  await expect.poll(() => close.count()).toBe(offer === 'optional' ? 1 : 0);
  if (offer === 'optional') await close.click();
  else await page.keyboard.press('Escape');
  if (offer === 'optional') await prompt.waitFor({ state: 'detached' });
  else expect(await prompt.isVisible()).toBe(true);
});

it('opens none over the end of a sign-in', async () => {
  onTestFinished(() => control('no-notices'));
  const { page } = await openRaces({ expectedErrors: [CUT_OFF] });
  // Two notices, so that a second one is there to follow when the first goes with the sign-in.
  for (const text of ['Closed tonight', 'Open again']) await control('notice', 'maintenance', text);
  await afterTheRaces(page);
  const notice = page.locator('page-notification-prompt');
  await notice.getByText('Closed tonight').waitFor();
  await control('logout', `852${accounts.main.phoneNumber}`);
  await page.locator('ion-alert').getByText('Your sign-in has ended').waitFor();
  await page.locator('input[type=password]:visible').waitFor();
  await pageTime(page, 500);
  expect(await notice.count()).toBe(0);
});

it('keeps a notice back until a race has been run and read about, and a note is written', async () => {
  onTestFinished(() => control('no-notices'));
  const { page } = await openRaces({ expectedErrors: [CUT_OFF] });
  // The fourth race has just started.
  await page.addInitScript(shiftClock, 10 * 60_000);
  await connected(page, () => page.reload());
  await control('notice', 'maintenance', 'Closed tonight');
  await page.getByRole('button', { name: 'Menu, unread' }).waitFor();
  await pageTime(page, 500);
  const notice = page.locator('page-notification-prompt');
  expect(await notice.count()).toBe(0);
  const notes = new NotesEditor(page);
  await notes.openRecords();
  await notes.open(1);
  // The race is over from here on, but the open editor must go on holding the notice back.
  await control('result', '4');
  await page.getByText('Race 4, finished').first().waitFor({ state: 'attached' });
  // Moves the clock in the running page. Doing it by a reload would close the editor that this
  // part is about.
  await page.evaluate(shiftClock, 10 * 60_000);
  await pageTime(page, 500);
  expect(await notice.count()).toBe(0);
  // One that runs at the foot waits below the dialog.
  await control('notice', 'Race 5 starts late');
  // Until an animation exists this gives undefined, and the poll simply asks again.
  const pace = () => page.locator('.marquee-text').evaluate((text) => text.getAnimations()[0]?.playState);
  await expect.poll(pace).toBe('paused');
  await notes.dialog.getByRole('button', { name: 'Close' }).click();
  await notice.getByText('Closed tonight').waitFor();
});
