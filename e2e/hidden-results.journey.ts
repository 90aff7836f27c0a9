/*
 * Hides the results of tonight and checks that the winner of the first race gives nothing away,
 * neither on the next card nor on its own page. It then moves the page's clock on by a day and
 * compares. The same reading, known, is taken before and after, so that the difference between the
 * two is the hidden race.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { HorsePage } from './support/horse-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { shiftClock } from './support/race-night';
import { fromSeason, hongKongTime } from './support/race-card';
import { connected } from './support/sign-in';

const DAY = 24 * 3_600_000;

/** The winner of tonight's first race. */
const WINNER = `SELECT HorseID, Message.EN AS Name FROM Race JOIN RaceHorse ON RaceID = Race.ID
  JOIN Horse ON Horse.ID = HorseID JOIN Message ON Message.ID = HorseNameMsgID
  WHERE date(RaceDateTime) = date(?) AND RaceNum = 1 AND FinishPlace = 1`;

/**
 * A condition for an UPDATE: runner 1 in the first race of the latest day on record, whatever its
 * ids are.
 */
const FIRST_ON_NEXT_CARD = `HorseNum = 1 AND RaceID = (
  SELECT ID FROM Race WHERE RaceNum = 1 ORDER BY RaceDateTime DESC LIMIT 1)`;

it('tells nothing of a hidden day, not even on the next card, and all of it from midnight on', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  await card.open(1);
  await card.medals.first().waitFor();
  await card.top.getByRole('button', { name: 'Hide the result' }).click();
  await expect.poll(() => card.medals.count()).toBe(0);
  expect(await card.top.getByRole('button', { name: 'Photo finish' }).count()).toBe(0);

  const { HorseID, Name } = fromSeason(WINNER, hongKongTime())[0]!;
  const [next] = fromSeason("SELECT strftime('%d/%m', MAX(RaceDateTime)) AS Day FROM Entry");
  const nextDay = String(next!['Day']);
  await control('race-card');
  // Puts tonight's winner on the next card, where its last race is shown beside its name and could
  // betray the result.
  await control('log', `UPDATE RaceHorse SET HorseID = ${HorseID} WHERE ${FIRST_ON_NEXT_CARD}`);
  const horse = new HorsePage(page);
  /** Its last race on the card, the races that it is said to have run, and the day of the latest on its own page. */
  const known = async () => {
    const row = card.rows.filter({ has: page.getByRole('heading', { name: String(Name) }) });
    await card.top.getByText(nextDay).waitFor();
    const last = await row.locator('race-history').innerText();
    await row.getByRole('heading').getByRole('button').click();
    await horse.section('Statistics').click();
    const races = horse.top.locator('horse-stat button.race');
    await races.first().waitFor();
    const starts = await horse.top.locator('horse-stat tfoot td').first().innerText();
    return { last, starts: Number(starts), latest: await races.first().innerText() };
  };
  await connected(page, () => page.reload());
  const hidden = await known();
  expect(hidden.latest).not.toContain('14/01/26');

  // An init script runs before the page's own scripts, and from the next load on. That is why the
  // page is opened anew afterwards.
  await page.addInitScript(shiftClock, DAY);
  await page.goto('/');
  const shown = await known();
  expect(shown.latest).toContain('14/01/26');
  // Exactly one more, so no other race was held back: 12 starts while hidden would become 13.
  expect(shown.starts).toBe(hidden.starts + 1);
  expect(shown.last).not.toBe(hidden.last);
});
