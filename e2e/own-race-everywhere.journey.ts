/*
 * Walks from a page through the sections of its header and back, and checks that each of them
 * names the same day and place and no horse that belongs to another day. `onlyTonight` finds the
 * names that would give a mix-up away, and `speakOfOneRace` makes the round and looks for them. It
 * is made once from a horse of a past race and once from the next card while tonight's races still
 * go on.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { inSql } from '#protocol/placing';
import { control } from './support/control';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { NotesEditor } from './support/notes-editor';
import { pageTime } from './support/page-time';
import { fromSeason, hongKongTime } from './support/race-card';

/** What the header's sections lead to. */
const PAGES = {
  Odds: 'page-odds-hot-trend',
  Tips: 'page-horse-article',
  Stats: 'page-stats',
  'J/T': 'page-jockey-trainer',
};

/** English names of those who still run tonight and not in what `others` finds. Who was ever placed may stand in old results. */
function onlyTonight(others: string, ...values: string[]): string[] {
  // `others` goes into the query as text and has to be a SELECT of horse IDs. Its own parameters
  // begin at ?2, since ?1 is the present time in Hong Kong. It must yield no NULL: NOT IN would
  // then be true for nobody, and the list would come out empty. The time range ends where the next
  // day begins, so races already started are left out.
  const horses = fromSeason(
    `SELECT Message.EN AS Name FROM RaceHorse Tonight JOIN Race ON Race.ID = RaceID
     JOIN Horse ON Horse.ID = HorseID JOIN Message ON Message.ID = HorseNameMsgID
     WHERE RaceDateTime BETWEEN ?1 AND date(?1, '+1 day') AND HorseID NOT IN (${others})
       AND HorseID NOT IN (SELECT HorseID FROM RaceHorse WHERE ${inSql.isPlaced('FinishPlace')})`,
    hongKongTime(),
    ...values,
  );
  return horses.map(({ Name }) => String(Name));
}

/** Goes from a page through the header's sections and back: all name the same race, and nobody who isn't of its day. */
async function speakOfOneRace(page: Page, from: Locator, strangers: readonly string[]): Promise<void> {
  // With an empty list the search for strangers would pass whatever the pages say.
  expect(strangers.length).toBeGreaterThan(9);
  // Takes the header's text up to and including its first date, as in "11/01", and drops the rest,
  // which may differ from page to page.
  const placeIn = async (top: Locator) =>
    /^[^]*?\d\d\/\d\d/.exec(await top.locator('header-course-and-going').innerText())?.[0];
  await from.locator('header-course-and-going strong').waitFor();
  const place = await placeIn(from);
  for (const [section, name] of Object.entries(PAGES)) {
    await from.locator('header-section-buttons').getByRole('button', { name: section }).click();
    // Ionic keeps pages that one has left in the document, so the hidden ones are excluded.
    const top = page.locator(`${name}:not(.ion-page-hidden, .ion-page-invisible)`);
    await expect.poll(() => placeIn(top)).toBe(place);
    // What belongs to another day would come with the next odds or data.
    await pageTime(page, 2500);
    const text = await top.innerText();
    // The section is in both values only so that a failure tells where the strangers stood.
    expect([section, strangers.filter((horse) => text.includes(horse))]).toEqual([section, []]);
    await page.evaluate(() => history.back());
    await from.locator('header-course-and-going').waitFor();
    expect(await placeIn(from)).toBe(place);
  }
}

it('speaks of one race on all pages: of a past day, and of the next card while tonight goes on', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  const records = new NotesEditor(page);
  await records.openRecords();
  await records.pastRace(1).locator('.record').click();
  await page.getByRole('button', { name: 'Full result' }).click();
  const result = page.locator('page-race-history-n-dividend');
  await result.locator('runner-name button').last().click();
  const horse = records.top.last();
  await horse.locator('header-course-and-going strong').waitFor();
  const [day, month] = /(\d\d)\/(\d\d)/
    .exec(await horse.locator('header-course-and-going').innerText())!
    .slice(1);
  // The header gives day and month without a year. The limit of 300 days keeps the same date of an
  // earlier year from counting as this day.
  const ofDay = `SELECT HorseID FROM RaceHorse WHERE RaceID IN (SELECT ID FROM Race
    WHERE strftime('%d/%m', RaceDateTime) = ?2 AND RaceDateTime > date(?1, '-300 days'))`;
  await speakOfOneRace(page, horse, onlyTonight(ofDay, `${day}/${month}`));

  await control('race-card');
  await page.goto('/');
  await card.rows.first().waitFor();
  const strangers = onlyTonight('SELECT HorseID FROM EntryHorse');
  // Waits until the first runner on the card is no longer one of those who run tonight but have no
  // entry for later.
  await expect.poll(async () => strangers.includes((await card.names())[0]!)).toBe(false);
  await card.open(6);
  await speakOfOneRace(page, card.top, strangers);
});
