import { median, type Figure } from './figure';
import { choose, openHorse } from './horse-with-a-past';
import { onRaceCard } from './on-race-card';
import { timeInsertion } from './openings';

const ROUNDS = 20;
const EDITOR = 'page-edit-racing-notes';

/** The user's note on a past race, over the form records of a horse with many of them. */
export const notesEditor = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder) => {
    await openHorse(page, seasonFolder);
    await choose(page, 1);
    // The notice of the first time.
    await page.locator('ion-alert button').click();
    const [openings, insertions]: number[][] = [[], []];
    for (let round = 0; round < ROUNDS; round++) {
      await page.waitForTimeout(300);
      openings!.push(await page.evaluate(timeLongPress, { race: round % 4, editor: EDITOR }));
      await page.waitForTimeout(700);
      insertions!.push(await page.evaluate(timeInsertion, EDITOR));
      await page.keyboard.press('Escape');
      await page.locator(EDITOR).waitFor({ state: 'detached' });
    }
    return [
      {
        name: 'the editor of notes, from long press to paint / inserting the finished markup',
        value: median(openings!) / median(insertions!),
        limit: 4,
      },
    ];
  });

/** Runs in the page: from when the finger has rested long enough until record and checklists are there. */
async function timeLongPress(what: { race: number; editor: string }): Promise<number> {
  const race = document.querySelectorAll('horse-form-records .run')[what.race]!;
  const parts = ['horse-form-record-bar', 'reasons-to-tick', 'footer'];
  const isOpen = () =>
    parts.every((part) => document.querySelector(`.show-modal ${what.editor} ${part}`)?.textContent?.trim());
  const finger = { bubbles: true, isPrimary: true, pointerType: 'touch' };
  await window.painted();
  // Asked for first, it rings just before the press counts.
  const start = new Promise<number>((resolve) => setTimeout(() => resolve(performance.now()), 500));
  race.dispatchEvent(new PointerEvent('pointerdown', finger));
  await start;
  do await window.painted();
  while (!isOpen());
  const time = performance.now() - (await start);
  race.dispatchEvent(new PointerEvent('pointerup', finger));
  return time;
}
