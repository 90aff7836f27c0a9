import { type Page } from 'playwright-core';
import { accountOfPhone } from '../server/accounts/accounts';
import { changesFor, store } from '../server/accounts/sample-notes';
import { type AppServer } from '../server/app-server';
import { median, type Figure } from './figure';
import { choose, openHorse, PICKER } from './horse-with-a-past';
import { onRaceCard } from './on-race-card';
import { timeOpening } from './openings';

const NOTES = 500;
/** The first one only warms up. */
const TURNS = 5;
const ROUNDS = 6;
const LIST = 'horse-form-records > div';

/** The form records of one horse, in turns with hundreds of notes and without any. */
export const notesOnRecords = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder, server, { countryCode, phoneNumber }) => {
    const horseId = await openHorse(page, seasonFolder);
    await choose(page, 1);
    // The notice of the first time.
    await page.locator('ion-alert button').click();
    const { ID: member } = accountOfPhone(server.db, countryCode + phoneNumber)!;
    const changes = changesFor(server, member, notesOf(server, horseId));
    const [plain, noted]: number[][] = [[], []];
    for (let turn = 0; turn < TURNS; turn++) {
      const hasNotes = turn % 2 === 1;
      if (turn) {
        const undone = changes.map((change) => ({ ...change, query: change.rollbackaction! }));
        const news = hasNotes ? changes : undone.reverse();
        // Under its former number, the server would take a change for one that it has.
        store(server.db, member, news.map((change, i) => ({ ...change, id: turn * 100_000 + i }))); // prettier-ignore
        await fetchNotes(page, hasNotes);
      }
      for (let round = 0; round < ROUNDS; round++) {
        const time = await timeRecords(page);
        if (turn) (hasNotes ? noted : plain)!.push(time);
      }
    }
    return [
      {
        name: `form records of a horse with ${NOTES} notes / of the same horse without`,
        value: median(noted!) / median(plain!),
        limit: 1.2,
      },
    ];
  });

/** On all races of the horse, and then on those of others. */
function notesOf({ season }: AppServer, horseId: number): Parameters<typeof changesFor>[2] {
  const runs = season.racing.all<{ ID: number }>(
    'SELECT ID FROM RaceHorse ORDER BY HorseID = ? DESC, ID DESC LIMIT ?',
    horseId,
    NOTES,
  );
  return runs.map(({ ID: run }) => ({ on: 0, run, kind: 'RaceDate', colour: 1, words: 'Boxed in' }));
}

/** The choice of a view is sent, and brings along what others have sent. */
async function fetchNotes(page: Page, hasNotes: boolean): Promise<void> {
  const view = page.locator('form-records-bar select').last();
  const mark = page.locator('horse-form-records note-mark button:not(.none)').first();
  for (const index of [1, 0]) {
    await view.selectOption({ index });
    await page.waitForTimeout(1000);
  }
  // Thousands of changes, on a slow processor: beside other work they take minutes.
  await mark.waitFor({ state: hasNotes ? 'attached' : 'detached', timeout: 600_000 });
  await page.waitForTimeout(3000);
}

async function timeRecords(page: Page): Promise<number> {
  await choose(page, 0);
  await page.locator(PICKER).click();
  await page.waitForTimeout(500);
  return page.evaluate(timeOpening, { region: LIST, tap: '[role=menuitemradio]', place: 1 });
}
