/*
 * Looks at one tipster's words, pictures and text for the day while online, then cuts the network
 * and expects words and pictures again. The second tipster is opened for the first time only after
 * the cut. What was read online is the measure for what is shown offline.
 */
import { expect, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';

it("a tipster's words and pictures, seen once, are there without a network", async () => {
  const { page, context } = await openRaceCard({ expectedErrors: [CUT_OFF, /AdBanner/] });
  await page.getByRole('button', { name: 'Tips', exact: true }).click();
  const tipster = (name: string) => page.locator('tipster-side-list').getByRole('button', { name });
  const words = page.locator('horse-article-tips');
  await tipster('Jolly Kwong').click();
  await words.getByRole('heading', { name: 'Race 4: ' }).waitFor();
  const english = await words.locator('article > p').first().innerText();

  await words.getByRole('button', { name: 'Enlarge picture 2' }).click();
  const slides = page.locator('page-image-modal');
  await slides.getByText('2 / 2').waitFor();
  await page.keyboard.press('ArrowLeft');
  await slides.getByText('1 / 2').waitFor();
  await slides.getByRole('button', { name: 'Next' }).click();
  await slides.getByText('2 / 2').waitFor();
  // The browser's own Back has to close the slides, not only a button in them.
  await page.evaluate(() => history.back());
  await slides.waitFor({ state: 'detached' });

  await words.getByRole('button', { name: 'The day' }).click();
  const dayText = page.locator('page-tipster-text');
  await dayText.getByRole('heading', { name: 'The whole meeting - Jolly Kwong' }).waitFor();
  await fits(page);
  await dayText.getByRole('button').click();
  await dayText.waitFor({ state: 'detached' });

  await control('sockets', 'refuse');
  // Registered before the offline steps, so the sockets resume even if one of them fails.
  onTestFinished(() => control('sockets', 'resume'));
  await context.setOffline(true);
  await tipster('Mister Stopwatch').click();
  // Nobody has opened these: all articles of a meeting come together.
  await words.getByRole('heading', { name: 'Mister Stopwatch' }).waitFor();
  // A count doesn't wait; the heading above has to be there first.
  expect(await words.getByText('These words are in Chinese.').count()).toBe(0);
  await tipster('Jolly Kwong').click();
  await words.getByText(english).waitFor();
  const pictures = words.locator('article-pictures img');
  // An image that has failed or is still loading has a natural width of 0, so being in the
  // document is not enough.
  const areThere = (images: Element[]) => images.map((image) => (image as HTMLImageElement).naturalWidth > 0);
  await expect.poll(() => pictures.evaluateAll(areThere)).toEqual([true, true]);
});
