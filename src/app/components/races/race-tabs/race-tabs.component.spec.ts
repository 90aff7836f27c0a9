/*
 * Drives the race tabs through real taps, with the database and the page stack replaced by small
 * fakes. Each test calls `render`, which sets the inputs, answers the first request with five
 * races and returns helpers. `told` collects the outputs in the order they fire, while `steps`
 * holds what was put on the stack. Lists arrive only when a test answers for their day, so the
 * order of answers is under its control.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { type EntryTab } from '#app/providers/data/racing-data/queries/races';
import { partOf } from '#app/providers/data/testing/part-of';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DbProvider } from '#app/providers/data/db';
import { RaceTabsComponent } from './race-tabs.component';

const raceCourseDisplayed = partOf<RaceCourseDisplayed>({ raceCourseShortForm: 'ShatinShortForm' });
/**
 * Ids and numbers both run from 1, so `racesOf(5)` ends with race 5.
 */
const racesOf = (count: number) =>
  Array.from({ length: count }, (_, i) =>
    partOf<EntryTab>({ RaceID: i + 1, RaceNum: i + 1, raceCourseDisplayed }),
  );

let steps: { payload: EntryTab }[];
let answers: Record<string, (races: EntryTab[]) => void>;

beforeEach(() => {
  steps = [];
  answers = {};
  const navParams = {
    // Hands out the very array that `setStackChildren` fills, so the component's test for an empty
    // stack sees earlier steps.
    currentStack: () => ({ children: steps }),
    // The push happens during the call itself, before any await, so tests can check `steps` right
    // after a tap.
    setStackChildren: async (_: string, state: { payload: EntryTab }) => void steps.push(state),
  };
  // Stays pending until the test calls the resolver stored under its day.
  const list = (day: string) => new Promise<EntryTab[]>((resolve) => (answers[day] = resolve));
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomNavParamService, useValue: navParams },
      { provide: DbProvider, useValue: { getRaceNum: list, getEntryNum: list } },
    ],
  });
});

async function render(inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(RaceTabsComponent);
  const told: string[] = [];
  fixture.componentInstance.selectedTab.subscribe((tab) => told.push(`race ${tab.payload.RaceNum}`));
  fixture.componentInstance.setIsChangingRace.subscribe(() => told.push('busy'));
  fixture.componentInstance.popupEvent.subscribe(() => told.push('popup'));
  const set = (values: Record<string, unknown>) => {
    // `setInput` makes Angular call `ngOnChanges`, where the loading starts. Plain assignment to
    // the field would not.
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  };
  const buttons = () => [
    ...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('bramwix-tab button'),
  ];
  const answer = async (day: string, count: number) => {
    answers[day]!(racesOf(count));
    await fixture.whenStable();
    fixture.detectChanges();
  };
  // The test's inputs come last and win over the defaults. Another `raceDate` would not fit, as
  // the next line answers for this day.
  set({ raceDate: '2026-01-08', activeRaceNum: 3, ...inputs });
  await answer('2026-01-08', 5);
  return { told, set, buttons, answer, tap: (num: number) => buttons()[num - 1]!.click() };
}

it('records the race first shown and each one chosen, so that Back leads through them', async () => {
  const { told, tap } = await render();
  tap(5);
  tap(1);
  expect(told).toEqual(['busy', 'race 5', 'busy', 'race 1']);
  // The first tap finds the stack empty and records race 3 before race 5. The second finds two
  // steps and adds only race 1.
  expect(steps.map(({ payload }) => payload.RaceNum)).toEqual([3, 5, 1]);
});

it('ignores taps while the host loads, and shows the former race again when that fails', async () => {
  const { told, set, buttons, tap } = await render();
  tap(5);
  set({ isChangingRace: true });
  tap(1);
  expect(told).toEqual(['busy', 'race 5']);
  set({ isChangingRace: false });
  // Index 2 is race 3: lowering the flag runs `ngOnChanges`, which marks the tab matching
  // `activeRaceNum` again.
  expect(buttons().findIndex((button) => button.hasAttribute('aria-current'))).toBe(2);
});

it.each([
  [false, 'popup'],
  [true, 'race 3'],
])('a tap on the active tab is no change of race (entries: %s)', async (isEntryCard, expected) => {
  const { told, tap } = await render({ isEntryCard });
  tap(3);
  expect(told).toEqual([expected]);
  expect(steps).toEqual([]);
});

it('shows the races of the day asked for last, whichever list comes first', async () => {
  const { set, buttons, answer } = await render();
  set({ raceDate: '2026-01-11' });
  set({ raceDate: '2026-01-14' });
  // The later day is answered first with 9 races. The 11 of the day given up come afterwards and
  // must not replace them.
  await answer('2026-01-14', 9);
  await answer('2026-01-11', 11);
  expect(buttons()).toHaveLength(9);
});
