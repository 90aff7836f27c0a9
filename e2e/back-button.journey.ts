/*
 * Tries the back button against the app's own history of pages, steps inside a page, dialogs and
 * questions. The journeys share one gallery, and each opens a new `WalkPage` in it, so none begins
 * with the history of another. They tap through the walk's pages and then read title, race, given
 * parameters and heard events. These are mostly polled, because a press is answered after a delay.
 */
import { beforeEach, expect, it } from 'vitest';
import { openGallery } from './support/gallery';
import { WalkPage } from './support/walk';

const gallery = openGallery();
let walk: WalkPage;

beforeEach(async () => {
  walk = await WalkPage.open(gallery);
});

it('undoes three steps inside a page in order, and leaves the page with the fourth press', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  for (const race of ['Race 2', 'Race 3', 'Race 4']) await walk.tap(race);
  // Three steps were taken from Race 1, so the presses lead through 3 and 2 back to 1, and page 2
  // itself must still be there.
  for (const race of ['Race 3', 'Race 2', 'Race 1']) {
    await walk.back();
    await expect.poll(() => walk.race()).toBe(race);
  }
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await walk.back();
  await expect.poll(() => walk.title()).toBe('Walk, page 1');
});

it('undoes as many steps as there are presses, though a busy phone answers none of them in time', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  for (const race of ['Race 2', 'Race 3', 'Race 4']) await walk.tap(race);
  // The three presses come without a wait for an answer, and none may be lost or counted twice:
  // Race 1 is reached, and page 2 is not left.
  await walk.backInOneGo(3);
  await expect.poll(() => walk.race()).toBe('Race 1');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
});

it('keeps the state of a page that is opened on top of itself', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await walk.tap('Race 3');
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 3');
  // Page 3 is the same component as page 2 but starts afresh, while the one below has to keep Race
  // 3.
  await expect.poll(() => walk.race()).toBe('Race 1');
  await walk.back();
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  expect([await walk.race(), await walk.given()]).toEqual(['Race 3', '2']);
  await walk.back();
  await expect.poll(() => walk.race()).toBe('Race 1');
});

it('returns from a page that took the place of another to the one below, with its own parameters', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 3');
  await walk.tap('Race 2');
  await walk.tap('Next in place');
  await expect.poll(() => walk.title()).toBe('Walk, page 4');
  // One press is enough: neither page 3 nor the step to Race 2 taken on it may remain in the
  // history after page 4 took its place.
  await walk.back();
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await expect.poll(() => walk.given()).toBe('2');
  await walk.back();
  await expect.poll(() => walk.title()).toBe('Walk, page 1');
});

it('answers to taps while the page above still moves away', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  // The arrival of page 2 must have come to rest, or its animation would be taken for that of the
  // departure below.
  await expect.poll(() => walk.page.evaluate(() => document.getAnimations().length)).toBe(0);
  // Done in one call inside the browser, since several calls from here could outlast the
  // animation.
  const touched = await walk.page.evaluate(async () => {
    // In document order: the page below comes first, the one above it second.
    const [below, above] = document.querySelectorAll('app-walk');
    history.back();
    // Looks frame by frame until the upper page has begun to move.
    while (!above!.getAnimations().length) await new Promise(requestAnimationFrame);
    const { x, y, width, height } = below!.querySelector('button')!.getBoundingClientRect();
    // The element found at the middle of the button is the one a finger would hit. It must belong
    // to the lower page, not to the one moving away.
    return below!.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
  expect(touched).toBe(true);
});

it('closes the upper of two dialogs, and the lower one still finds its own parameters', async () => {
  // Counted from the bottom: 0 is the lower dialog, 1 the one above it.
  const dialog = (n: number) => walk.dialogs.nth(n);
  await walk.tap('Dialog');
  await walk.tap('Page inside', dialog(0));
  await expect.poll(() => walk.given(dialog(0))).toBe('dialog 1, inside');
  // After "Page inside" the lower dialog holds two pages of this kind, and the last is the one on
  // top.
  await walk.tap('Dialog above', dialog(0).locator('app-walk-dialog').last());
  await expect.poll(() => walk.given(dialog(1))).toBe('dialog 1, inside, above');
  await walk.back();
  await expect.poll(() => walk.dialogs.count()).toBe(1);
  // Makes the page read its parameters again, which shows that those of the closed dialog have not
  // taken their place.
  await walk.tap('Read', dialog(0).locator('app-walk-dialog').last());
  await expect.poll(() => walk.given(dialog(0))).toBe('dialog 1, inside');
  await walk.tap('Page back', dialog(0).locator('app-walk-dialog').last());
  await expect.poll(() => walk.title(dialog(0))).toBe('dialog 1');
  await walk.tap('Read', dialog(0));
  await expect.poll(() => walk.given(dialog(0))).toBe('dialog 1');
  await walk.tap('Close', dialog(0));
  await expect.poll(() => walk.heard()).toBe('closed dialog 1');
});

it('keeps a dialog that the user may not close, until all are closed', async () => {
  await walk.tap('Dialog');
  await walk.tap('Firm dialog', walk.dialogs.first());
  await expect.poll(() => walk.dialogs.count()).toBe(2);
  await walk.back();
  await walk.tap('Close', walk.dialogs.last());
  // The count of two held before the attempts as well, so it proves little by itself. That the
  // upper dialog still takes a tap shows that it stayed.
  await walk.tap('Read', walk.dialogs.last());
  await expect.poll(() => walk.dialogs.count()).toBe(2);
  await walk.tap('Close all', walk.dialogs.last());
  await expect.poll(() => walk.dialogs.count()).toBe(0);
  // Closing all gives no result: the event is a bare "closed", where a single close named "closed
  // dialog 1".
  await expect.poll(() => walk.heard()).toBe('closed');
});

it('leaves a covered page silent, which picks up the last event when it shows again', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 3');
  await walk.tap('Publish');
  await walk.tap('Publish');
  // Page 3 hears both events. Page 2 lies covered and hears one when it returns: the last, not the
  // two in a row.
  await expect.poll(() => walk.heard()).toBe('from 3 from 3');
  await walk.back();
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await expect.poll(() => walk.heard()).toBe('from 3');
});

it('hands the ticked box of a question to its handler, which keeps the question open without it', async () => {
  await walk.tap('Question');
  await walk.tap('Watch', walk.alert);
  // The handler has run without the tick, and the question must still be open for the next two
  // lines.
  await expect.poll(() => walk.heard()).toBe('not agreed');
  await walk.alert.getByRole('checkbox').click();
  await walk.tap('Watch', walk.alert);
  await walk.alert.waitFor({ state: 'detached' });
  await expect.poll(() => walk.heard()).toBe('not agreed agreed');
});

it('answers quick presses one after the other', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 3');
  for (const race of ['Race 2', 'Race 3']) await walk.tap(race);
  // Two steps and two pages make four presses, which end on page 1. A fifth would bring up the
  // alert, whose absence is checked below.
  for (let presses = 0; presses < 4; presses++) await walk.back();
  await expect.poll(() => walk.title()).toBe('Walk, page 1');
  expect(await walk.alert.count()).toBe(0);
});

it('leaves no loading overlay behind a quick reply', async () => {
  await walk.tap('Quick reply');
  await expect.poll(() => walk.heard()).toBe('loaded');
  await expect.poll(() => walk.loading.count()).toBe(0);
  // A loading overlay that came late would lie over the page and be counted after this tap.
  await walk.tap('Race 2');
  expect(await walk.loading.count()).toBe(0);
});

it('leaves the last page as it is when there is none below', async () => {
  await walk.tap('Next page');
  await expect.poll(() => walk.title()).toBe('Walk, page 2');
  // Page 3 becomes the lowest page, with neither page 2 nor page 1 beneath it.
  await walk.tap('Next as root');
  await expect.poll(() => walk.title()).toBe('Walk, page 3');
  await walk.tap('Race 2');
  // There is nowhere to go, so page and step both stay: the first press afterwards still undoes
  // Race 2, and the second brings up the alert.
  await walk.tap('Leave page');
  await expect.poll(() => walk.given()).toBe('3');
  await walk.back();
  await expect.poll(() => walk.race()).toBe('Race 1');
  await walk.back();
  await walk.alert.waitFor();
});
