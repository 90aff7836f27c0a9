/*
 * Follows the statistics through moving odds, a change of race and runner, and a reload. One table
 * is sorted and must keep its rows while the odds in them change. In the other, seasons are ticked
 * and unticked, and the database supplies a runner for whom the remaining season has nothing to
 * show.
 */
import { expect, it } from 'vitest';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { fromSeason, hongKongTime } from './support/race-card';
import { StatisticsPage } from './support/statistics-page';

const PAIRS = 'Jockeys in quinellas';
const PARTNERS = 'Jockey and trainer';

it('keeps the chosen order while odds move, and the ticked seasons where nobody has a record in them', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const statistics = new StatisticsPage(page);
  await statistics.open(PARTNERS);

  const partners = statistics.table(PARTNERS);
  const odds = () => partners.locator('runner-odds').allInnerTexts();
  await partners.getByRole('button', { name: 'Placed' }).click();
  // The header carries `aria-sort` once the table is sorted by it; rows read earlier could still
  // be in the former order.
  await partners.getByRole('columnheader', { name: 'Placed' }).and(page.locator('[aria-sort]')).waitFor();
  const rows = await partners.locator('tbody th').allInnerTexts();
  const first = await odds();
  // The odds must have moved first, or the unchanged rows below would prove nothing.
  await expect.poll(odds).not.toEqual(first);
  await expect.poll(() => partners.locator('tbody th').allInnerTexts()).toEqual(rows);

  const pairs = statistics.table(PAIRS);
  const box = (name: string) => pairs.getByRole('checkbox', { name });
  const counts = () => pairs.locator('.behind').allInnerTexts();
  const newcomer = jockeyWithoutPlaces();
  await statistics.race(newcomer.race).click();
  await expect.poll(() => statistics.shown()).toBe(newcomer.race);
  await expect.poll(async () => (await counts()).length).toBeGreaterThan(0);
  const ofBoth = await counts();
  // Both seasons start out ticked, so this click takes one away and the counts have to change.
  await box('Last season').click();
  await expect.poll(counts).not.toEqual(ofBoth);
  // The last one stays.
  await box('This season').click();
  await expect.poll(() => box('This season').getAttribute('aria-checked')).toBe('true');
  await statistics.top.locator('stat-header button').click();
  await page.getByRole('menuitemradio', { name: newcomer.horse }).click();
  await pairs.getByText('No record for this choice').waitFor();

  await page.reload();
  await card.waitForOdds();
  await statistics.open('Best draws');
  // The locator matches only an unticked box, so the click succeeds only if the choice outlived
  // the reload. It also ticks the box again.
  await box('Last season').and(page.locator('[aria-checked=false]')).click();
  await box('Last season').and(page.locator('[aria-checked=true]')).waitFor();
});

/** A runner of tonight whose jockey has not come in among the first three this season. */
function jockeyWithoutPlaces(): { race: number; horse: string } {
  // One finish among the first three in the season of tonight's race, on whatever horse, rules a
  // jockey out. Scratched runners are passed over, and of several matches one in the latest race
  // is taken. If nobody qualifies, `runner` is undefined and the return below throws.
  const [runner] = fromSeason(
    `SELECT RaceNum, Message.EN AS Name FROM Race Today
     JOIN RaceHorse Runner ON Runner.RaceID = Today.ID
     JOIN Horse ON Horse.ID = HorseID JOIN Message ON Message.ID = HorseNameMsgID
     WHERE date(RaceDateTime) = date(?) AND HorseNum > 0 AND Scratched = 0 AND NOT EXISTS (
       SELECT 1 FROM RaceHorse Past JOIN Race ON Race.ID = Past.RaceID
       WHERE Past.JockeyID = Runner.JockeyID AND Past.FinishPlace <= 3 AND Race.Season = Today.Season)
     ORDER BY RaceNum DESC LIMIT 1`,
    hongKongTime(),
  );
  return { race: Number(runner!['RaceNum']), horse: String(runner!['Name']) };
}
