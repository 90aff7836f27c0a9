/*
 * Follows a reader on a horse's page: reacting to comments, reading them without a network, and
 * coming from a score to the alerts behind it. The first two tests reach the page through
 * openRunner, which returns only once comments are there; the third comes by way of the
 * comparison. What the app sends is recorded inside the page, and the network is cut both in the
 * browser and at the server. The helpers at the end are used by the tests above them, which run
 * only after the whole module has been loaded.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';

/** The finesse section of a horse's page, below the standings. */
class Finesse extends HorsePage {
  get comments(): Locator {
    return this.top.locator('runner-comments li');
  }

  /** What speaks against the horse in a category. */
  against(category: string): Locator {
    // The heading has to begin the text of the block, so a block that mentions the category
    // further down is not taken.
    const heading = new RegExp(`^\\s*${category}\\s*against`, 'i');
    return this.top.locator('[id^="finesseTab-"]').filter({ hasText: heading });
  }
}

async function openRunner(number: number) {
  const { page, card, context } = await openRaceCard({ expectedErrors: [CUT_OFF, /AdBanner/] });
  // Rows count from 0, so runner 1 is row 0. This relies on the card listing its runners by
  // number.
  await card.rows
    .nth(number - 1)
    .getByRole('heading')
    .getByRole('button')
    .click();
  const horse = new Finesse(page);
  await horse.comments.first().waitFor();
  return { page, context, horse };
}

it('counts a like once, takes it back, and sends of a dislike the dislike alone', async () => {
  const { page, horse } = await openRunner(1);
  // Has to come before the first click, since only what is sent afterwards is recorded.
  const sent = await reactionsSent(page);
  const comment = horse.comments.filter({ hasText: 'Grandstand Chan' });
  const [like, dislike] = [/^Like/, /^Dislike/].map((name) => comment.getByRole('button', { name }));
  // Takes the first run of digits: "Like 12" gives 12. A button without a number makes this throw.
  const count = async (button: Locator) => parseInt((await button.innerText()).match(/\d+/)![0]);
  const [likes, dislikes] = [await count(like!), await count(dislike!)];

  // Two quick clicks have to count as one like, so 12 becomes 13 and not 14, nor 12 again.
  await like!.dblclick();
  await comment.locator('.like[aria-pressed="true"]').waitFor();
  await expect.poll(() => count(like!)).toBe(likes + 1);
  await dislike!.click();
  await comment.locator('.dislike[aria-pressed="true"]').waitFor();
  await expect.poll(() => count(dislike!)).toBe(dislikes + 1);
  await like!.click();
  await comment.locator('.like[aria-pressed="false"]').waitFor();
  await expect.poll(() => count(like!)).toBe(likes);
  // One entry for each change, as [likes, dislikes]. The double click has sent a single [1, 0],
  // the dislike does not repeat the like, and taking the like back leaves the dislike alone.
  expect(await sent()).toEqual([[1, 0], [0, 1], [-1, 0]]); // prettier-ignore
});

it('has the comments that were seen without a network, and fetches the others when it is back', async () => {
  const { context, horse } = await openRunner(1);
  const words = await horse.comments.allInnerTexts();
  await control('sockets', 'refuse');
  // Runs even if an expectation fails, so the refusal does not outlast this test. When all goes
  // well, resume is sent twice.
  onTestFinished(() => control('sockets', 'resume'));
  await context.setOffline(true);
  // Runner 2 has not been opened before, so there is nothing stored to show; runner 1 has been,
  // and must show the same words as before.
  await horse.runner(2).click();
  await horse.top.getByText("The tipsters' comments could not be read.").waitFor();
  await horse.runner(1).click();
  await expect.poll(() => horse.comments.allInnerTexts()).toEqual(words);
  // Runner 2 is opened while the network is still away. Its comments then have to arrive by
  // themselves, with no further click.
  await horse.runner(2).click();
  await context.setOffline(false);
  await control('sockets', 'resume');
  await horse.comments.first().waitFor();
});

it('leads from a score of the comparison, and from a card, to the alerts behind it', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await page.getByRole('button', { name: /^View/ }).click();
  await page.getByRole('menuitemradio', { name: 'Compare' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  // The last score of a line is the one against the horse. Lines whose last score is marked `none`
  // are passed over, and the hidden label beside the score names the category to look for.
  const against = page.locator('finesse-line .scores > :last-child:not(.none)').first();
  const category = await against.locator('..').locator('.ui-hidden').innerText();
  await against.click();
  const horse = new Finesse(page);
  const block = horse.against(category);
  await expect.poll(() => isInView(block)).toBe(true);
  await horse.comments.first().waitFor();
  // The comments have arrived by now and may change the height of the page. The second look makes
  // sure that the block has not been pushed out of view.
  await pageTime(page, 500);
  expect(await isInView(block)).toBe(true);
  const header = horse.top.locator('ion-header');
  const isAway = () => header.evaluate((it) => it.getBoundingClientRect().bottom < 1);
  expect(await isAway()).toBe(true);

  const cards = horse.top.locator('in-race-horse-details-finesse-tabs .ui-card');
  const card = cards.filter({ has: page.locator('h3 button') }).first();
  // The corner of the card is clicked so that the card itself answers, not the button in its
  // heading.
  await card.click({ position: { x: 5, y: 5 } });
  await expect.poll(() => isInView(horse.top.locator('[id^="finesseTab-"]').first())).toBe(true);
  await expect.poll(isAway).toBe(true);
  await fits(page);
});

/** Neither above or below the screen, nor under the header or the foot of the page. */
const isInView = async (block: Locator) =>
  (await block.count()) > 0 &&
  (await block.evaluate((element) => {
    // Runs only if the block exists, because evaluate would wait for it where a poll needs a
    // prompt false. The whole block must fit: with the header ending at 60 and the content at 700,
    // a block from 100 to 300 is in view, one from 50 to 300 is not.
    const { top, bottom } = element.getBoundingClientRect();
    const page = element.closest('.ion-page')!;
    const header = page.querySelector('ion-header')!.getBoundingClientRect();
    return (
      top >= header.bottom && bottom <= page.querySelector('ion-content')!.getBoundingClientRect().bottom
    );
  }));

/** The changes of likes and dislikes that the app has sent from now on. */
async function reactionsSent(page: Page): Promise<() => Promise<number[][]>> {
  await page.evaluate(() => {
    const { send } = WebSocket.prototype;
    const requests: string[] = [];
    Object.assign(window, { requests });
    // Replacing the method on the prototype also catches sockets that are already open. It has to
    // be a `function`, since `this` is the socket on which the real send is called. A reload of
    // the page would undo all this.
    WebSocket.prototype.send = function (data) {
      requests.push(String(data));
      return send.call(this, data);
    };
  });
  return async () => {
    const requests = await page.evaluate(() => (window as unknown as { requests: string[] }).requests);
    // Each message is expected to be JSON with a clientEvent; those without an ArticleReaction are
    // dropped. The whole list is read at each call, not just what is new.
    return requests
      .map((request) => JSON.parse(request).clientEvent.ArticleReaction)
      .filter(Boolean)
      .map(({ likeCount, dislikeCount }) => [likeCount, dislikeCount]);
  };
}
