/*
 * Two journeys on the tipsters' page. The first taps through tipsters on a slowed processor while
 * an observer in the page notes each mix-up in window.mixedUp, which the journey then expects to
 * be empty. The second begins without favourites, makes one, and checks the pictures, the scroll
 * place and the blink of a race. Functions handed to page.evaluate run in the page, so they see
 * nothing of this module and answer through their return value or through window.
 */
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { TipstersPage } from './support/tipsters-page';

it("never shows one tipster's words or picks under another's name", async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const tipsters = new TipstersPage(page);
  await tipsters.open();
  const first = await tipsters.author.innerText();

  const devTools = await page.context().newCDPSession(page);
  // At a sixth of the speed, redraws take longer, and taps fall into the middle of earlier work.
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  const last = await page.evaluate(runThrough);
  await expect.poll(() => tipsters.author.innerText()).toBe(last);
  // If the run ended on the tipster it began with, the wait above would prove nothing.
  expect(last).not.toBe(first);
  // Read only once the last name stands, so that mix-ups on the way there are all in the list.
  expect(await page.evaluate(() => window.mixedUp)).toEqual([]);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });

  // Another race keeps the tipster; Back undoes one after the other.
  await tipsters.race(5).click();
  await tipsters.top.getByRole('heading', { name: /^Race 5/ }).waitFor();
  await expect.poll(() => tipsters.author.innerText()).toBe(last);
  await tipsters.back();
  await expect.poll(() => tipsters.shown()).toBe(4);
  // The first Back has undone the race, 5 to 4; this one undoes the choice of tipster.
  await tipsters.back();
  await expect.poll(() => tipsters.author.innerText()).not.toBe(last);
  await fits(page);
});

it('lists whom the favourites pick in every race, once there are some', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const tipsters = new TipstersPage(page);
  await tipsters.open();
  const face = () => tipsters.tipster('Jolly Kwong').locator('.face').getAttribute('src');
  await expect.poll(face).toMatch(/^blob:/);
  const plain = await face();
  await tipsters.tipster('Jolly Kwong').click();
  // The chosen one has another picture.
  await expect.poll(face).not.toBe(plain);
  await tipsters.tipster('Favourites').click();
  // Compares addresses, not pixels: the plain picture must come back under the very blob address
  // it had before.
  await expect.poll(face).toBe(plain);
  await tipsters.top.getByText('Whom do you like?').waitFor();
  await tipsters.top.locator('favourite-tips').getByRole('button', { name: 'Mister Stopwatch' }).click();
  const profile = page.locator('page-race-card-tipster-profile');
  await profile.getByRole('button', { name: 'Favourite', exact: true }).click();
  await profile.getByRole('button', { name: 'Your favourite' }).waitFor();
  await profile.getByRole('button', { name: 'Close' }).click();
  await profile.waitFor({ state: 'detached' });
  const isInSight = (race: number) =>
    tipsters.block(race).evaluate((block) => {
      // In sight means that the block's top edge lies in the upper half: with a height of 800,
      // between 0 and 400.
      const { top } = block.getBoundingClientRect();
      return top > 0 && top < innerHeight / 2;
    });
  // From the race that one comes from.
  await expect.poll(() => isInSight(4)).toBe(true);
  // Not awaited yet: the observer has to watch before the tap, or a short blink would be over
  // unseen.
  const blinking = page.evaluate(nextToBlink);
  await tipsters.race(5).click();
  expect(await blinking).toBe('raceTipsList5');
  await expect.poll(() => isInSight(5)).toBe(true);
  await fits(page);
});

/** Runs in the page: taps tipster after tipster, and notes whenever something of another one stands below a name. */
async function runThrough(): Promise<string> {
  const page = document.querySelector('page-horse-article')!;
  const text = (selector: string) => page.querySelector(selector)?.textContent?.trim();
  // Joined in order, as in "3,7,1", so the same horses in another order count as a difference. No
  // picks give an empty text.
  const picks = (part: string) =>
    [...page.querySelectorAll(`${part} tipster-pick .num`)].map((number) => number.textContent).join();
  window.mixedUp = [];
  const look = () => {
    // An empty side is still loading and passes. Only two filled sides that differ are noted, such
    // as "3,7" read beside "3,8" listed.
    const [chosen, author] = [text('tipster-side-list [aria-current] .name'), text('horse-article-tips h2')];
    const [read, listed] = [picks('horse-article-tips'), picks('horse-article-tips-list .chosen')];
    if ((author && author !== chosen) || (read && listed && read !== listed))
      window.mixedUp.push([chosen, author, read, listed].join(' | '));
  };
  // The callback runs after a batch of changes but before the next paint, so it sees states that
  // polling from outside would miss.
  new MutationObserver(look).observe(page, { subtree: true, childList: true, attributes: true });
  const others = [...page.querySelectorAll<HTMLElement>('.tipsters .tipster:not([aria-current], .silent)')];
  // The waits go 0, 1, 2, 3 frames and then 0 again. After index 4 the next tap follows at once,
  // within the same task.
  for (const [i, other] of others.entries()) {
    other.click();
    // Some loads are overtaken, others have just ended.
    for (let frame = 0; frame < i % 4; frame++) await new Promise(requestAnimationFrame);
  }
  return others.at(-1)!.querySelector('.name')!.textContent!.trim();
}

/** Runs in the page. */
function nextToBlink(): Promise<string> {
  return new Promise((resolve) => {
    const look = () => {
      const race = document.querySelector('.tipsterTipsBlink');
      if (race) resolve(race.id);
    };
    // Only a change of class wakes it. A promise settles once, so later blinks don't alter the
    // answer.
    new MutationObserver(look).observe(document.body, { subtree: true, attributeFilter: ['class'] });
  });
}

declare global {
  interface Window {
    mixedUp: string[];
  }
}
