/*
 * Runs the strip of runners as on a phone, against mocked data, odds and navigation. `render`
 * creates the component, sets its inputs and returns the strip, the horse ids it has announced, a
 * setter that waits for runners and a reader of the numbers on the visible tabs. Each race gets
 * twelve runners, so in number order the pages hold 1-7 and 6-12.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { handleMissedHorsePreferences } from '#app/providers/data/user-data/queries/horse-preferences';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { ArrowKeys, HORSE_FAV_TYPE, HorseOrder, StackChildrenType } from '#app/util/enums/index';
import { InRaceHorsesTabsComponent } from './strip-of-runners.component';

/** Runner 1 of race 5 is horse 501, and so on. */
const runnersOf = (RaceID: number, count = 12) =>
  Array.from({ length: count }, (_, i) => ({
    RaceID,
    HorseID: RaceID * 100 + i + 1,
    HorseNum: i + 1,
    HorseName: `Horse ${i + 1}`,
    Draw: count - i,
  }));

/**
 * Also stands in for `getHorsesByEntryId`, so an entry card gets the same runners.
 */
const getHorsesOnCard = vi.fn(async (raceId: number) => runnersOf(raceId));
const steps = vi.fn();
/** The user likes runner 9 best. */
const marksOf = (RaceID: number) => [{ RaceID, HorseID: RaceID * 100 + 9, Type: 0, Color: 6, Seq: 0 }];
const getEntryHorsePreferences = vi.fn(async (raceId: number) => marksOf(raceId));

beforeEach(() => {
  // Besides the call counts, this empties the mocked stack, which is built from the calls of
  // `steps`: a Horses step left from an earlier test would keep the strip from adding its default
  // one.
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      {
        provide: DbProvider,
        useValue: {
          getHorsesOnCard,
          getHorsesByEntryId: getHorsesOnCard,
          getEntryHorsePreferences,
          handleMissedHorsePreferences,
        },
      },
      { provide: OddsChangeProvider, useValue: { renewHorseOdds: () => {} } },
      {
        provide: CustomNavParamService,
        useValue: {
          currentStack: () => ({ children: steps.mock.calls.map(([type]) => ({ type })) }),
          setStackChildren: steps,
        },
      },
    ],
  });
  // Without this the strip may show all twelve runners on one page. The injector is created here,
  // so the providers must be configured before.
  vi.spyOn(TestBed.inject(ResponsiveProvider), 'isMobile').mockReturnValue(true);
});

async function render(inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(InRaceHorsesTabsComponent);
  const strip = fixture.componentInstance;
  const replaced: number[] = [];
  // Subscribed before the first inputs are set, so that the first load is recorded too.
  strip.dataChanged.subscribe(({ horseId }) => replaced.push(horseId));
  const set = async (values: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    // Another race empties `horses` during change detection, so this waits for the new runners;
    // with the same race it passes at once.
    await vi.waitFor(() => expect(strip.horses.length).toBeGreaterThan(0));
    fixture.detectChanges();
  };
  await set(inputs);
  const numbers = () => {
    fixture.detectChanges();
    const cells = (fixture.nativeElement as HTMLElement).querySelectorAll('.tab b');
    return [...cells].map((cell) => cell.textContent).join(' ');
  };
  return { strip, replaced, set, numbers };
}

// Runner 8 stands at place 7, past the first page's end at 6, hence page two. Horse 508 is not in
// race 6, so 601 takes over. Setting the same race again reads nothing, which leaves two reads.
it('shows the page of the selected runner, and the first runner for one that is not in the race', async () => {
  const { strip, replaced, set, numbers } = await render({ raceId: 5, selectedHorseId: 508 });
  expect([numbers(), replaced]).toEqual(['6 7 8 9 10 11 12', [508]]);
  await set({ raceId: 6 });
  expect([numbers(), replaced]).toEqual(['1 2 3 4 5 6 7', [508, 601]]);
  expect(strip.selectedHorseId).toBe(601);
  await set({ raceId: 6 });
  expect(getHorsesOnCard).toHaveBeenCalledTimes(2);
});

// With no horse given, the load selects 501. Draws run from 12 down to 1, so by draw this runner
// is last and the strip turns to page two.
it('follows the order that the user has chosen', async () => {
  const { numbers } = await render({ raceId: 5 });
  const shown = [HorseOrder.Fav, HorseOrder.Draw, HorseOrder.Number].map((order) => {
    TestBed.inject(TempCustomEventService).publish('sortHorse', order);
    return numbers();
  });
  // Runner 1, who is selected, has the last draw.
  expect(shown).toEqual(['9 1 2 3 4 5 6', '7 6 5 4 3 2 1', '1 2 3 4 5 6 7']);
});

// Runner 3 stands at place 3 in the favourites' order until hiding sends it to the end. The strip
// keeps that former place: without runner 3 the list is 9 1 2 4 and so on, where place 3 holds
// runner 4.
it('follows the runner in view that is hidden, and steps on from where it stood', async () => {
  const { strip, numbers } = await render({ raceId: 5, selectedHorseId: 503 });
  TestBed.inject(TempCustomEventService).publish('sortHorse', HorseOrder.Fav);
  expect(numbers()).toBe('9 1 2 3 4 5 6');
  const hidden = { RaceID: 5, HorseID: 503, Type: HORSE_FAV_TYPE.HIDE, Color: -1, Seq: 1 };
  getEntryHorsePreferences.mockResolvedValueOnce([...marksOf(5), hidden]);
  await strip.loadData();
  expect(numbers()).toBe('6 7 8 10 11 12 3');
  strip.step(ArrowKeys.Right);
  expect(strip.selectedHorseId).toBe(504);
});

// The empty stack first gets the runner on view, then the tapped one. On an entry card the strip
// leaves its own selection alone, so it stays at 501.
it.each([
  [false, 503],
  [true, 501],
])('makes the runner before and the chosen one steps for Back; entry card: %s', async (isEntryCard, now) => {
  const { strip } = await render({ raceId: 5, selectedHorseId: 501, isEntryCard });
  strip.selectHorse(strip.tabs.get(2)!);
  const { Horses } = StackChildrenType;
  expect(steps.mock.calls.map(([type, { payload }]) => [type, payload.HorseID])).toEqual([
    [Horses, 501],
    [Horses, 503],
  ]);
  expect(strip.selectedHorseId).toBe(now);
});

// `render` would not do here: it waits for runners, and the first read fails. `find` renders
// before it looks, so each retry of `waitFor` sees the present state.
it('says that the runners could not be read, and reads them when asked to', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  getHorsesOnCard.mockRejectedValueOnce(new Error('disk I/O error'));
  const fixture = TestBed.createComponent(InRaceHorsesTabsComponent);
  fixture.componentRef.setInput('raceId', 5);
  const find = (selector: string) => {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector);
  };
  await vi.waitFor(() => expect(find('[role=alert] button')).not.toBeNull());
  find('[role=alert] button')!.click();
  await vi.waitFor(() => expect(find('.tab')).not.toBeNull());
  expect(find('[role=alert]')).toBeNull();
  log.mockRestore();
});
