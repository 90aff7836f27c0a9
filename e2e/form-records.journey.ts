/*
 * Checks the list of past runs on a horse's page: that it is complete, that a filter can be set
 * and taken back without losing the place, how it looks without races, and that its replays play.
 * openRecords leads from tonight's race card to the list, and FormRecords reads it as ids,
 * finishing places and a scroll position. The expected counts come from runsOf for the same
 * runner.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { hongKongTime, runnerBy, runsOf } from './support/race-card';

/** The form records of one of tonight's runners. */
class FormRecords extends HorsePage {
  get list(): Locator {
    return this.top.locator('horse-form-records');
  }

  get runs(): Locator {
    return this.list.locator('[data-run]');
  }

  get end(): Locator {
    return this.list.getByText('That is all on record');
  }

  /** As "race-12" or "trial-3". */
  ids(): Promise<string[]> {
    return this.runs.evaluateAll((runs) => runs.map((run) => (run as HTMLElement).dataset['run']!));
  }

  /** The finishing places, or what became of the horse instead. */
  places(): Promise<string[]> {
    return this.runs.locator('.place b').allInnerTexts();
  }

  /**
   * Ionic scrolls an element inside ion-content, not ion-content itself, whose own scrollTop would
   * stay at 0. getScrollElement returns the one that moves.
   */
  scrollTop(): Promise<number> {
    return this.list.evaluate(async (list) => {
      const scroller = await list.closest('ion-content')!.getScrollElement();
      return scroller.scrollTop;
    });
  }

  async choose(list: 'Races shown' | 'View', option: string): Promise<void> {
    await this.top.locator('form-records-bar').getByLabel(list).selectOption({ label: option });
  }
}

async function openRecords({ race, runner }: { race: number; runner: number }): Promise<FormRecords> {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  const records = new FormRecords(page);
  if ((await card.shown()) !== race) await card.open(race);
  // Runners count from 1 and nth from 0, so runner 3 is in the row with index 2. This holds while
  // the rows stand in the order of their numbers.
  const row = card.rows.nth(runner - 1);
  await row.getByRole('heading').getByRole('button').click();
  await records.section('Form').click();
  await records.runs.first().waitFor();
  return records;
}

/**
 * Both counts are subqueries on one runner and need the name Tonight in the query around them.
 */
const PAST_RACES = '(SELECT COUNT(*) FROM RaceHorse Past WHERE Past.HorseID = Tonight.HorseID)';
const TRIALS = '(SELECT COUNT(*) FROM BarrierTrialHorse Past WHERE Past.HorseID = Tonight.HorseID)';

it("tells a horse's life from the newest run to the oldest, each once, and narrows it to what compares", async () => {
  const rich = runnerBy(`${PAST_RACES} DESC`);
  const records = await openRecords(rich);
  await records.choose('View', 'Simple');
  await fits(records.page);

  // More runs are added as the last one comes into sight, so it is brought there until the closing
  // line appears. ids() reads what is in the document, and would miss the rest without this loop.
  while (!(await records.end.count())) await records.runs.last().scrollIntoViewIfNeeded();
  const ids = await records.ids();
  // Counted by the start of the id, in the order of runsOf: race-12, race-9 and trial-3 would give
  // [2, 1, 0].
  const kinds = ['race', 'trial', 'abroad'].map((kind) => ids.filter((id) => id.startsWith(kind)).length);
  expect(kinds).toEqual(runsOf(rich));
  expect(new Set(ids).size).toBe(ids.length);

  // The ninth run is brought into sight to have a place to return to. The filter shortens the
  // list, and going back to All must restore the same ids and this scroll position.
  await records.runs.nth(8).scrollIntoViewIfNeeded();
  const place = await records.scrollTop();
  await records.choose('Races shown', 'Placed');
  await expect.poll(() => records.runs.count()).toBeLessThan(ids.length);
  const places = await records.places();
  // An equals sign may stand in front: 3 and =2 pass, while 4 or 12 stays in the array and shows
  // up in the failure.
  expect(places.filter((text) => !/^=?[123]$/.test(text))).toEqual([]);
  await records.choose('Races shown', 'All');
  await expect.poll(() => records.ids()).toEqual(ids);
  await expect.poll(() => records.scrollTop()).toBe(place);
});

it('has a finished look for a horse that has only had trials', async () => {
  const novice = runnerBy(`RaceDateTime < '${hongKongTime()}', ${PAST_RACES}, ${TRIALS}`);
  const [races, trials, abroad] = runsOf(novice);
  // The ranking prefers the fewest past races, which need not be none. This makes sure that the
  // data really hold such a horse.
  expect(races).toBe(0);
  const records = await openRecords(novice);
  await expect.poll(() => records.runs.count()).toBe(trials! + abroad!);
  await records.end.waitFor();
  await records.list.getByText('Unraced').waitFor();
});

it('plays the replay of a past race once the user agrees, and in the end without any question', async () => {
  const records = await openRecords(runnerBy(`${PAST_RACES} DESC`));
  const { alert, page } = records;
  const race = records.list.locator('horse-form-records-race-eng').first();
  // Waits until the alert is gone, so that the next step does not meet the old one.
  const answer = async (name: string) => {
    await alert.getByRole('button', { name }).click();
    await alert.waitFor({ state: 'detached' });
  };
  const close = async () => {
    await page.locator('app-media-player').getByRole('button', { name: 'Close' }).click();
    await page.locator('app-media-player').waitFor({ state: 'detached' });
  };
  await race.getByRole('button', { name: 'Replay' }).click();
  await answer('Cancel');
  expect(await page.locator('video').count()).toBe(0);

  // The enlarged record is there again afterwards.
  await race.locator('.record').click();
  const enlarged = page.locator('zooming-popup-eng');
  await enlarged.getByRole('button', { name: 'Replay' }).click();
  await alert.getByRole('checkbox', { name: 'Don’t ask again' }).click();
  // A further alert follows this button, so answer(), which waits until none is left, could wait
  // in vain.
  await alert.getByRole('button', { name: 'Agree' }).click();
  await alert.getByText('racing authority').waitFor();
  await answer('OK');
  await expect.poll(() => page.locator('video').getAttribute('src')).toContain('/replay-full_');
  await close();
  await enlarged.getByRole('button', { name: 'Close' }).click();

  // Nobody answers an alert this time: with the box ticked above, the video has to come by itself.
  await race.getByRole('button', { name: 'Replay' }).click();
  await page.locator('video').waitFor();
});
