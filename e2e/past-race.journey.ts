/*
 * Goes from a horse's form record to the page of that race, from there to other races, runners and
 * sections, and back. `PastRace` finds things on the result page, and `ranLastYear` picks a runner
 * of tonight whose form suits the journey. For the test against mixed races, `tapThrough` runs
 * inside the page and returns a `Frame` for each frame it waited for; the test groups their texts
 * by race. The other tests check the way back and where a horse's page places the run one came
 * from.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { HorsePage } from './support/horse-page';
import { NotesEditor } from './support/notes-editor';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { hongKongTime, runnerBy } from './support/race-card';

/** The page of a race that was run. */
class PastRace {
  readonly top: Locator;

  constructor(readonly page: Page) {
    // Ionic leaves earlier pages in the document while another lies over them; without the
    // exclusion a locator could match a result page that isn't in sight.
    this.top = page.locator('page-race-history-n-dividend:not(.ion-page-hidden, .ion-page-invisible)');
  }

  race(number: number): Locator {
    // The space after the number matters: without it, 1 would also find races 10 and 11.
    return this.top.locator('past-race-chooser').getByRole('tab', { name: new RegExp(`^${number} `) });
  }

  get horses(): Locator {
    return this.top.locator('runner-name button');
  }

  /** The horse that one came from. */
  get marked(): Locator {
    return this.top.locator('[aria-current] runner-name button');
  }

  /** What the chooser says: "2026 January 11 ST 10 1650". */
  async chosen(): Promise<string> {
    return (await this.top.locator(CHOSEN).allInnerTexts()).join(' ');
  }
}

/**
 * Used by `PastRace` through Playwright and by `tapThrough` through `querySelectorAll`, so it has
 * to stay plain CSS.
 */
const CHOSEN = 'day-chooser label > span, past-race-chooser [aria-selected=true] > *';

/** What the page says of the race that it names, part by part; a part that shows nothing is left out. */
interface Frame {
  chosen: string;
  parts: Record<string, string>;
}

/**
 * Runs in the page: goes through races and years, a tap with every other frame, and then slowly through the same races,
 * so that each of them has been shown whole.
 */
async function tapThrough(top: Element, chosen: string): Promise<Frame[]> {
  // Stands inside the function because Playwright sends only the function's text to the page; that
  // is also why the selector for the chosen race comes in as an argument.
  const PARTS = {
    name: 'past-race-summary h2',
    facts: 'past-race-summary dl',
    winner: 'race-history-result runner-name',
    dividend: 'dividend tbody',
  };
  const frames: Frame[] = [];
  const textOf = (selector: string) =>
    [...top.querySelectorAll(selector)]
      .filter((part) => part.checkVisibility({ visibilityProperty: true }))
      .map((part) => part.textContent.trim());
  const nextFrame = async () => {
    await new Promise(requestAnimationFrame);
    // The first visible match stands for the part; an empty text means that the part shows nothing
    // in this frame.
    const parts = Object.entries(PARTS).map(([part, selector]) => [part, textOf(selector)[0] ?? '']);
    frames.push({ chosen: textOf(chosen).join(' '), parts: Object.fromEntries(parts) });
  };
  const isWhole = () => Object.values(frames.at(-1)!.parts).every(Boolean);
  // Returns the tap instead of making it, so that taps can be listed first and made later. The
  // index counts from zero, and a hidden tab is not tapped.
  const race = (index: number) => () => {
    const tab = top.querySelectorAll<HTMLElement>('past-race-chooser [role=tab]')[index]!;
    if (tab.checkVisibility({ visibilityProperty: true })) tab.click();
  };
  const year = (index: number) => () => {
    const select = top.querySelector('select')!;
    // Setting the index by script fires no event, so the change has to be announced by hand.
    select.selectedIndex = index;
    select.dispatchEvent(new Event('change'));
  };
  // Years and races alternate and return to ones already visited, so late data can meet a race
  // that was chosen again. The list is gone through twice, which makes 20 taps and 40 frames.
  const taps = [year(1), race(1), race(2), race(0), year(2), race(1), year(1), year(2), race(2), race(1)];
  for (const tap of [...taps, ...taps]) {
    tap();
    await nextFrame();
    await nextFrame();
  }
  for (const tap of [year(1), race(1), race(2), year(2), race(1), race(2)]) {
    tap();
    // Takes a frame before it asks: the last one recorded is from before the tap, and may well be
    // whole.
    do await nextFrame();
    while (!isWhole());
  }
  return frames;
}

/** Runs taken from tonight's `Tonight`: its last race this year, and the first race on the last day of the year before. */
function ranLastYear(): { race: number; runner: number } {
  const year = hongKongTime().slice(0, 4);
  // Counts the runs of one horse of tonight. The bracket stays open so that each use below can add
  // its own condition and close it.
  const runs = `SELECT COUNT(*) FROM RaceHorse Past JOIN Race Old ON Old.ID = Past.RaceID
    WHERE Past.HorseID = Tonight.HorseID`;
  // Two sort keys. The first is 1 for a horse that ran in race 1 of the last day before this year,
  // else 0; the second is the number of its runs this year up to now. So a horse with 1 and 2
  // comes before one with 0 and 9.
  return runnerBy(`
    (${runs} AND Old.ID = (SELECT ID FROM Race WHERE RaceDateTime < '${year}' AND RaceNum = 1
      ORDER BY RaceDateTime DESC LIMIT 1)) DESC,
    (${runs} AND Old.RaceDateTime BETWEEN '${year}' AND '${hongKongTime()}') DESC`);
}

it('goes from a form record to its race and to any other, and back to the same place', async () => {
  const { race, runner } = ranLastYear();
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  await card.open(race);
  const name = card.rows
    .nth(runner - 1)
    .getByRole('heading')
    .getByRole('button');
  // Read while the card is still open; the result page is later searched for this name.
  const ownName = (await name.getAttribute('aria-label'))!;
  await name.click();
  const horse = new HorsePage(page);
  await horse.section('Form').click();
  const record = horse.top.locator('horse-form-records-race-eng .record').first();
  await record.click();
  const enlarged = page.locator('zooming-popup-eng');
  // The heading begins with the day and ends with the race number: from "11 January 2026 Race 10"
  // it takes 11 and 10.
  const [, day, number] = /^(\d+).* Race (\d+)$/.exec(await enlarged.getByRole('heading').innerText())!;
  await enlarged.getByRole('button', { name: 'Full result' }).click();

  // The race of the record, on its day.
  const result = new PastRace(page);
  await result.marked.getByText(ownName).waitFor();
  // Compares the end of the chooser's text, as in " 11 ST 10 1650": day, course, race and
  // distance. `Number` drops a leading zero, so "08" is looked for as 8.
  await expect.poll(() => result.chosen()).toMatch(new RegExp(` ${Number(day)} \\w+ ${number} \\d+$`));
  expect(await enlarged.count()).toBe(0);

  // Last year: the first race of its last day, in which the horse ran, too.
  const thisYear = Number(hongKongTime().slice(0, 4));
  await result.top.getByLabel('Year').selectOption({ label: String(thisYear - 1) });
  await result.marked.getByText(ownName).waitFor();
  await expect.poll(() => result.chosen()).toMatch(new RegExp(`^${thisYear - 1} December .* 1 \\d+$`));
  await fits(page);

  // A runner's page lies over the result, which is found as it was left.
  await result.top.getByRole('tab', { name: 'Sectionals' }).click();
  // Away to race 2 and back, so that the mark has to return with race 1 and the page has been used
  // before it is left.
  await result.race(2).click();
  await result.race(1).click();
  await result.marked.getByText(ownName).waitFor();
  const before = await result.chosen();
  const other = result.horses.last();
  // The button may begin with the runner's number, which the heading of the horse's page need not
  // repeat.
  const otherName = (await other.innerText()).replace(/^\d+ /, '');
  await other.click();
  await horse.head.getByText(otherName).first().waitFor();
  await page.evaluate(() => history.back());
  await other.waitFor();
  // Asked once and not polled: the choice must be right as soon as the runners are there again.
  expect(await result.chosen()).toBe(before);
  await expect.poll(() => result.marked.innerText()).toContain(ownName);

  // Whoever picks another day by itself follows nobody.
  await result.top.getByRole('button', { name: 'Next day' }).click();
  await expect.poll(() => result.chosen()).not.toBe(before);
  await result.horses.first().waitFor();
  expect(await result.marked.count()).toBe(0);
  // One step back has to reach the form record: the years, races and days chosen meanwhile must
  // not have become steps of their own.
  await page.evaluate(() => history.back());
  await record.waitFor();
});

it('never shows a part of one race under the name of another', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  const { race, runner } = ranLastYear();
  await card.open(race);
  await card.rows
    .nth(runner - 1)
    .getByRole('heading')
    .getByRole('button')
    .click();
  const horse = new HorsePage(page);
  await horse.section('Form').click();
  await horse.top.locator('horse-form-records-race-eng .record').first().click();
  await page.getByRole('button', { name: 'Full result' }).click();
  const result = new PastRace(page);
  await result.horses.first().waitFor();

  const devTools = await page.context().newCDPSession(page);
  // A processor six times slower stretches the moments between a tap and its result, so that more
  // frames fall into them.
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  const frames = await result.top.evaluate(tapThrough, CHOSEN);
  // For each part of each race, the different texts that were seen. A part that always belonged to
  // its race has one; if the winner of another race stood there for a frame, it has two.
  const said = new Map<string, Set<string>>();
  for (const { chosen, parts } of frames) {
    // Empty parts are allowed: a part may be missing while it loads, but it must not be wrong.
    for (const [part, text] of Object.entries(parts).filter(([, text]) => text)) {
      const texts = said.get(`${part} of ${chosen}`) ?? new Set();
      said.set(`${part} of ${chosen}`, texts.add(text));
    }
  }
  const torn = [...said].filter(([, texts]) => texts.size > 1);
  expect(torn.map(([part, texts]) => [part, ...texts])).toEqual([]);
  // Six races with four parts each, 24 in all. With fewer, some race was never seen whole, and the
  // check above would have passed for lack of material.
  expect(said.size).toBeGreaterThanOrEqual(6 * 4);
});

/** Each section of the header, and where its page tells what it is about. */
const SECTIONS = {
  Odds: 'page-odds-hot-trend',
  Tips: 'page-horse-article',
  Stats: 'page-stats',
  'J/T': 'page-jockey-trainer',
};

it.each(['phone', 'tablet'] as const)(
  'leads on a %s from a past race to the pages of its day, and back to it',
  async (size) => {
    const { page, card } = await openRaceCard({ size, expectedErrors: [CUT_OFF] });
    const records = new NotesEditor(page);
    await records.openRecords();
    await records.pastRace(1).locator('.record').click();
    await page.getByRole('button', { name: 'Full result' }).click();
    await new PastRace(page).horses.first().click();

    const horse = records.top.last();
    const place = (top: Locator) => top.locator('header-course-and-going').innerText();
    const go = async (section: string) => {
      const button = horse.locator('header-section-buttons').getByRole('button', { name: section });
      // Scrolled away on a phone, the header comes back for the keyboard.
      await page.keyboard.press('Shift');
      await button.focus();
      await button.click();
    };
    await horse.locator('header-course-and-going strong').waitFor();
    const day = await place(horse);
    // Each round begins and ends on the horse's page, whose header must still name the same day
    // after the way back.
    for (const [section, name] of Object.entries(SECTIONS)) {
      await go(section);
      const top = page.locator(`${name}:not(.ion-page-hidden, .ion-page-invisible)`);
      await expect.poll(() => place(top)).toBe(day);
      await page.evaluate(() => history.back());
      await horse.locator('header-course-and-going').waitFor();
      await expect.poll(() => place(horse)).toBe(day);
    }
    await go('Cards');
    await expect.poll(() => card.shown()).toBe(records.horse.race);
  },
);

it('has the past race of each of its runners right below the header of their pages', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const records = new NotesEditor(page);
  await records.openRecords();
  await records.pastRace(4).locator('.record').click();
  await page.getByRole('button', { name: 'Full result' }).click();
  await new PastRace(page).horses.first().click();
  const horse = records.top.last();
  const runners = horse.locator('in-race-horses-tabs span.tab');
  const run = horse.locator('[data-run].selected');
  await run.waitFor();
  // Runs in the page and returns words where the run is well placed, else the two distances, so
  // that a failed check shows how far off it was.
  const placeOf = (part: Element) => {
    const page = part.closest('.ion-page')!;
    // Without an end mark the end counts as infinitely far down, so the page can't be taken for
    // one that ends here.
    const end = page.querySelector('horse-form-records .end')?.getBoundingClientRect().bottom ?? Infinity;
    // A page that ends here can't bring its run up.
    if (end <= page.querySelector('ion-content')!.getBoundingClientRect().bottom) return 'at the end';
    const header = page.querySelector('ion-header')!.getBoundingClientRect();
    const gap = part.getBoundingClientRect().top - header.bottom;
    // One pixel either way is allowed for fractions in the layout. The header itself has to stand
    // at the very top.
    return header.top === 0 && Math.abs(gap) <= 1 ? 'below the header' : `${header.top}, ${gap}`;
  };
  for (let runner = 0; runner < 5; runner++) {
    await runners.nth(runner).dispatchEvent('click');
    await expect.poll(() => horse.locator('.former').count()).toBe(0);
    await expect.poll(() => run.evaluate(placeOf)).toMatch(/^(below the header|at the end)$/);
  }
});

it('has the newest run in sight, too, however small the screen', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  const records = new NotesEditor(page);
  await records.openRecords();
  await records.pastRace(1).locator('.record').click();
  await page.getByRole('button', { name: 'Full result' }).click();
  // A phone held sideways. The size is set before the horse's page opens, so that the page places
  // the run for this height.
  await page.setViewportSize({ width: 844, height: 390 });
  await new PastRace(page).marked.click();
  const run = records.top.last().locator('[data-run].selected');
  const end = () => run.evaluate((it) => it.getBoundingClientRect().bottom);
  // The screen is 390 pixels high; the bound leaves less than a pixel for fractions.
  await expect.poll(end).toBeLessThan(391);
});
