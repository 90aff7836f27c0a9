import { HorsePage } from './horse-page';
import { CUT_OFF, openRaceCard } from './open-race-card';
import { type runnerBy } from './race-card';

/** One of tonight's runners on a tablet, in a section of its page. */
export async function openSection(name: string, { race, runner }: ReturnType<typeof runnerBy>) {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  if ((await card.shown()) !== race) await card.open(race);
  await card.rows
    .nth(runner - 1)
    .getByRole('heading')
    .getByRole('button')
    .click();
  const horse = new HorsePage(page);
  await horse.section(name).click();
  return { page, horse };
}
