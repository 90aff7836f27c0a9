/*
 * Tests the chooser of past races against a small made-up database of three days, with the test
 * playing the parent page: what the chooser emits comes back as its raceID. The cases are a failed
 * read and its repetition, an answer that comes too late, and a day whose results are hidden.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { PastRaceChooserComponent } from './race-chooser.component';

const day = (RaceDate: string, RaceID: number) => ({
  RaceDate,
  RaceID,
  RaceCourse: 0,
  RaceTrack: 1,
  isNightRace: false,
});
/**
 * Sorted by date and ten IDs apart, so that the three races of a day, such as 20 to 22, do not
 * reach into the next one.
 */
const days = [day('2025-12-28', 10), day('2026-01-07', 20), day('2026-01-14', 30)];

/** At the second race of 7 January, each day with three races. */
async function render({ hiddenDay = '' } = {}) {
  const races = vi.fn(async (date: string) => {
    const first = days.find(({ RaceDate }) => RaceDate === date)!.RaceID;
    return [0, 1, 2].map((i) => ({ RaceID: first + i, RaceNum: i + 1, raceCourseDisplayed: {} }));
  });
  const db = {
    getRaceHistoryDays: async () => days,
    // Takes the last day whose first ID is not above the one asked for: 21 and 22 both lead to 7
    // January.
    getRaceDateByRaceID: async (id: number) => days.findLast(({ RaceID }) => RaceID <= id)!.RaceDate,
    getRaceHistoryRaceDateRacesDropDown: races,
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: ShownResults, useValue: { areShown: (date: string) => date !== hiddenDay } },
    ],
  });
  const fixture = TestBed.createComponent(PastRaceChooserComponent);
  const host = fixture.nativeElement as HTMLElement;
  // The first pass hands over the inputs and starts the reading, the second draws what it brought.
  const settle = async () => {
    fixture.detectChanges();
    await fixture.whenStable();
    fixture.detectChanges();
  };
  const show = (raceID: number) => fixture.componentRef.setInput('raceID', raceID);
  fixture.componentInstance.changeRace.subscribe(show);
  fixture.componentInstance.changeRaceDate.subscribe(show);
  show(21);
  await settle();
  // No translations are provided, so the labels are the translation keys themselves.
  const button = (name: string) => host.querySelector<HTMLButtonElement>(`[aria-label=${name}]`)!;
  const chosen = () => host.querySelector('.races:not(.former) [aria-selected=true] b')?.textContent;
  return { host, races, settle, button, chosen };
}

it('says that the races of a day could not be read, and reads them again', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { host, races, settle, button, chosen } = await render();
  expect(chosen()).toBe('2');
  // Fails once only: the button in the alert then reads again and gets the usual answer.
  races.mockRejectedValueOnce(new Error('no such file'));
  button('dayBefore').click();
  await settle();
  expect(chosen()).toBeUndefined();
  host.querySelector<HTMLElement>('[role=alert] button')!.click();
  await settle();
  expect(chosen()).toBe('1');
  expect(host.querySelector('[role=alert]')).toBeNull();
});

it('stays with the day that is chosen while the races of another one arrive', async () => {
  const { races, settle, button, chosen } = await render();
  let arrive!: (races: never[]) => void;
  races.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  button('dayBefore').click();
  await settle();
  // This resolves the late answer, but its continuation cannot run before the click on the next
  // line, which chooses another day. Had the answer been applied, the empty list would leave no
  // race chosen.
  arrive([]);
  button('dayAfter').click();
  await new Promise((resolve) => setTimeout(resolve));
  await settle();
  // This is race 20, the first of 7 January, whose races are still held from the start.
  expect(chosen()).toBe('1');
});

it('does not lead whoever hides the results of tonight to them', async () => {
  const { button } = await render({ hiddenDay: '2026-01-14' });
  expect(button('dayAfter').disabled).toBe(true);
});
