/*
 * Follows a member through the statistics of tonight's races to the table of fastest last sections
 * at the distance. It checks the order of the times, the way from a row to the past result and
 * back, and the row of a runner without a time. Both races are found by ranking tonight's runners
 * with an SQL expression, so the data decide which race and runner are looked at.
 */
import { expect, it } from 'vitest';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { runnerBy } from './support/race-card';
import { StatisticsPage } from './support/statistics-page';

/** The race of which most runners have run the distance before. */
const raceOfOldHands = () =>
  runnerBy(`(SELECT COUNT(DISTINCT Past.HorseID) FROM RaceHorse One JOIN RaceHorse Past ON Past.HorseID = One.HorseID
    JOIN Race Old ON Old.ID = Past.RaceID WHERE One.RaceID = Race.ID AND Old.RaceDistance = Race.RaceDistance
    AND Old.RaceDateTime < Race.RaceDateTime AND Past.SelfSectionTime1 > 0) DESC`).race;

/**
 * Needs a surrounding query that knows the names Tonight and Race. Earlier runs over exactly the
 * same distance count, and a FinishPlace of 15 or more is left out.
 */
const RUNS_AT_DISTANCE = `FROM RaceHorse Past JOIN Race Old ON Old.ID = Past.RaceID
  WHERE Past.HorseID = Tonight.HorseID AND Old.RaceDistance = Race.RaceDistance
  AND Old.RaceDateTime < Race.RaceDateTime AND Past.FinishPlace < 15`;

/** A runner that has run the distance, and never with times of its own. */
const runnerWithoutTimes = () =>
  runnerBy(`(SELECT MAX(Past.SelfSectionTime1) <= 0 ${RUNS_AT_DISTANCE}) DESC`);

it('tells in which race a runner was fastest at the distance, and opens its result', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const statistics = new StatisticsPage(page);
  await statistics.open();
  await statistics.race(raceOfOldHands()).click();
  const table = statistics.table('Fastest last section at the distance');
  const runs = table.locator('past-run');
  await runs.first().waitFor();
  // Whoever has no time stands below those who have one.
  const times = (await table.locator('td.main').allInnerTexts()).slice(0, await runs.count());
  // Compared as text, which agrees with the order of the times while they have equally many
  // digits: 22.95 comes before 23.10, but 9.80 would come after both.
  expect(times).toEqual([...times].sort());
  expect(times).not.toContain('--');

  const runner = await table.locator('tbody .name').first().innerText();
  await runs.first().getByRole('button').click();
  const result = page.locator('page-race-history-n-dividend');
  await result.locator('[aria-current] runner-name').getByText(runner).waitFor();
  await statistics.back();
  await result.waitFor({ state: 'detached' });
  await runs.first().waitFor();

  // The ranking expression is 1 if no run has a time, 0 if one has, and NULL without any run at
  // the distance. Descending order puts the 1 first.
  const { race, runner: number } = runnerWithoutTimes();
  // The header has made room for the table.
  await statistics.race(race).dispatchEvent('click');
  await table.getByRole('button', { name: 'Show all horses' }).click();
  // Anchored at both ends, or runner 1 would also match the cloths 10 to 14.
  const cloth = page.locator('.ui-cloth', { hasText: new RegExp(`^${number}$`) });
  await table.getByRole('row').filter({ has: cloth }).getByText('No time at the distance').waitFor();
});
