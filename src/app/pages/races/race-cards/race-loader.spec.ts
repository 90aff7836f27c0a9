/*
 * Runs the race loader with its own cache, sorting and loading message over a fake database whose
 * answers can be held back, changed or made to fail. A test usually loads the meeting with
 * `reload`, steers the fake, and then looks at the shared race card state for the rows and their
 * order. The fake database and the injected objects are set anew before each test, but the `odds`
 * and `loading` objects are shared by them, so a spy put on `odds` has to be taken off again.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { type Odd } from '#app/model/odd';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { partOf } from '#app/providers/data/testing/part-of';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { ReadAhead } from '#app/providers/data/read-ahead/read-ahead';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { WebSocketService } from '#app/services/web-socket.service';
import { OrderByType, StackChildrenType } from '#app/util/enums/index';
import { RaceCardCache } from './race-card-cache';
import { RaceLoadingMessage } from './race-loading-message';
import { OddsInRows } from './odds-in-rows';
import { RaceLoader } from './race-loader';
import { RunnerSorting } from './runner-sorting';
import { VisibleRowsFirst } from './visible-rows-first';

const { OrderBy_Fav, OrderBy_HorseNum, OrderBy_Odds, OrderBy_RaceResult } = OrderByType;

/** Runners as [win, place, result], scratched ones without odds. */
const RUNNERS: Record<number, [win?: number, place?: number, result?: number][]> = {
  3: [[30, 15, 2], [], [25, 12, 1], [30, 11, 24]],
  5: [[99, 20], [40, 30], [], [40, 12]],
};

/** Answers when told to, or at once. */
class FakeDb {
  /**
   * With null a card is answered at once. With an array each read of a card waits and adds its
   * resolver here, in the order of the reads, and the test lets it go by calling it.
   */
  held: (() => void)[] | null = null;
  /**
   * Laid over every horse of the cards read from now on, so a test can tell a new read from an
   * earlier one.
   */
  marks: Partial<RaceCardHorse> = {};
  isBroken = false;

  /**
   * Another date here makes the next `reload` take the meeting for a new one.
   */
  raceDate = '2026-03-01';

  getLastRaceDate = async () => this.raceDate;
  getRaceNum = async () =>
    [3, 5].map((num) => ({ RaceID: num, RaceNum: num, RaceDateTime: '2026-03-01 13:00:00' }));
  /**
   * Must stay below `getRaceNum`: class fields are set from top to bottom, and above it this would
   * be undefined.
   */
  getRacesInfo = this.getRaceNum;
  getScratchedRaceCard = async () => null;
  async getRaceCard(raceId: number) {
    if (this.isBroken) throw new Error('disk');
    if (this.held) await new Promise<void>((resolve) => this.held!.push(resolve));
    // The second runner of race 5 gets HorseID 501. Only horse 3 of race 5 is flagged as
    // scratched, and `Scratched` comes after the marks, so they cannot change it. Horse 2 of race
    // 3 merely has no odds and no finish place.
    const HorseList = RUNNERS[raceId]!.map(([, , FinishPlace = null], i) => ({
      ...{ RaceID: raceId, HorseID: raceId * 100 + i, HorseNum: i + 1, FinishPlace, ...this.marks },
      Scratched: Number(raceId === 5 && i === 2),
    }));
    return { RaceID: raceId, RaceNum: raceId, IsRaceEnded: Number(raceId === 3), HorseList };
  }
}

const odds = {
  // Looks the odds up by race and horse number and writes them into the horse itself. Missing odds
  // become null, which the sorting has to cope with.
  mapHorseOdds(horse: RaceCardHorse) {
    const [win, place] = RUNNERS[horse.RaceID]![horse.HorseNum - 1]!;
    horse.Win = win ? partOf<Odd>({ OddValue: win }) : null;
    horse.Place = place ? partOf<Odd>({ OddValue: place }) : null;
  },
};
const loading = { showCustomLoading: vi.fn(), dismissCustomLoading: vi.fn() };

let db: FakeDb;
let loader: RaceLoader;
let orders: RunnerSorting;
let state: RaceCardManagerProvider;
const numbers = () => state.raceCardList.map(({ HorseNum }) => HorseNum);
/**
 * A set shows a mixture at once: rows of two races would give two ids, and no rows give an empty
 * set.
 */
const racesOnScreen = () => new Set(state.raceCardList.map(({ RaceID }) => RaceID));

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  db = new FakeDb();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      ...[
        RaceCardCache,
        RaceLoadingMessage,
        OddsInRows,
        RaceLoader,
        ReadAhead,
        RunnerSorting,
        VisibleRowsFirst,
      ],
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: DbProvider, useValue: db },
      { provide: DbAtStart, useValue: db },
      { provide: OddsChangeProvider, useValue: odds },
      { provide: WebSocketService, useValue: {} },
      { provide: LoadingCtrlProvider, useValue: loading },
    ],
  });
  loader = TestBed.inject(RaceLoader);
  orders = TestBed.inject(RunnerSorting);
  state = TestBed.inject(RaceCardManagerProvider);
});

it('shows the race that was asked for last, whichever answer comes last', async () => {
  await loader.reload();
  loader.forgetTexts();
  db.held = [];
  void loader.open(3);
  const fifth = loader.open(5);
  // Checked before any answer has come: the rows of the former race go as soon as another one is
  // chosen.
  expect(racesOnScreen()).toEqual(new Set());
  const third = loader.open(3);
  // Three calls of `open` leave two reads waiting, first 3 and then 5: the second call for race 3
  // is served by the read that the first one began.
  await vi.waitFor(() => expect(db.held).toHaveLength(2));
  const [answerThird, answerFifth] = db.held;
  answerThird!();
  expect(await third).toBe(true);
  // The late answer for race 5 must settle its promise with false and leave the rows of race 3
  // alone.
  answerFifth!();
  expect(await fifth).toBe(false);
  expect(racesOnScreen()).toEqual(new Set([3]));
  expect(state.selectedRaceNum).toBe(3);
});

it('reads the race that the page is opened with once, and nothing of the former one comes after it', async () => {
  db.held = [];
  void loader.reload();
  await vi.waitFor(() => expect(db.held).toHaveLength(1));
  // Spied on only after the first read has begun, so the calls compared at the end are those from
  // here on: a single one, for race 3.
  const getRaceCard = vi.spyOn(db, 'getRaceCard');
  loader.choose(3);
  const third = loader.reload();
  // Lets the read of the first load go. `choose` has dropped that request, so its rows must not
  // appear while race 3 is still waiting.
  db.held.shift()!();
  await vi.waitFor(() => expect(db.held).toHaveLength(1));
  expect(racesOnScreen()).toEqual(new Set());
  db.held.shift()!();
  expect(await third).toBe(true);
  expect(racesOnScreen()).toEqual(new Set([3]));
  expect(getRaceCard.mock.calls).toEqual([[3]]);
});

it('changes at once to a race that was read ahead', async () => {
  await loader.reload();
  loader.readAhead();
  await vi.waitFor(() => expect(TestBed.inject(RaceCardCache).find(5)).toBeDefined());
  // Not awaited on purpose of the check below: `choose` shows a known card before `open` comes to
  // its first await.
  void loader.open(5);
  expect(racesOnScreen()).toEqual(new Set([5]));
});

it('shows the old card of a race at once, and then the new one', async () => {
  await loader.reload();
  loader.readAhead();
  await vi.waitFor(() => expect(TestBed.inject(RaceCardCache).find(3)).toBeDefined());
  // Expires the cache and puts race 5 on screen, so the card of race 3 is still known but no
  // longer current. The mark set next can only come with a new read.
  await loader.reloadCard(5);
  db.marks = { JockeyName: 'H K Lam' };
  const third = loader.open(3);
  expect(state.raceCardList[0]).toMatchObject({ RaceID: 3 });
  await third;
  expect(state.raceCardList[0]!.JockeyName).toBe('H K Lam');
});

it('takes news into the rows that are on screen', async () => {
  await loader.reload();
  const [row] = state.raceCardList;
  db.marks = { favColor: 4 };
  await loader.reloadCard();
  // The same object, not just an equal one: whoever holds a row sees the news in it.
  expect(state.raceCardList[0]).toBe(row);
  expect(row!.favColor).toBe(4);
});

it('puts runners without odds last and scratched ones after them, and leaves the result where there is none', async () => {
  await loader.reload();
  await loader.open(5);
  orders.setSelectedOrder(OrderBy_Odds);
  orders.arrange();
  // Horses 4 and 2 both have win odds of 40, so the place odds decide, 12 before 30. Horse 1
  // follows with 99, and the scratched horse 3 ends the list.
  expect(numbers()).toEqual([4, 2, 1, 3]);

  await loader.open(3);
  expect(numbers()).toEqual([3, 4, 1, 2]);
  orders.setSelectedOrder(OrderBy_RaceResult);
  orders.arrange();
  // Finish places 1, 2 and 24 belong to horses 3, 1 and 4; horse 2 has none and comes last.
  expect(state.raceCardResultList.map(({ HorseNum }) => HorseNum)).toEqual([3, 1, 4, 2]);

  // Race 5 has no result, so the order falls back to the odds chosen before. The wish for the
  // result is kept and holds again for race 3.
  await loader.open(5);
  expect(state.selectedOrder).toBe(OrderBy_Odds);
  await loader.open(3);
  expect(state.selectedOrder).toBe(OrderBy_RaceResult);

  // Hidden, it must not be told by the order.
  TestBed.inject(ShownResults).show(state.raceDate, false);
  orders.arrange();
  expect(state.selectedOrder).toBe(OrderBy_Odds);
});

it('puts runners with more against them than for them behind the others, the worst last', () => {
  const runners = [-2, 0, -5, 3].map((FinesseTotalScore, i) =>
    partOf<RaceCardHorse>({ HorseNum: i + 1, FinesseTotalScore }),
  );
  const order = orders.sort(runners, OrderByType.OrderBy_FinesseScore);
  // The scores in this order are 3, 0, -2 and -5: a zero still counts among the others.
  expect(order.map(({ HorseNum }) => HorseNum)).toEqual([4, 2, 1, 3]);
});

it('starts the next meeting in the usual order, with nothing for Back to undo', async () => {
  const navParams = TestBed.inject(CustomNavParamService);
  const visit = { route: 'race-cards', state: null, id: 0, children: [] };
  navParams.routeStacks = [visit];
  await loader.reload();
  await navParams.setStackChildren(StackChildrenType.Races, { payload: { RaceID: 3 } });
  orders.setSelectedOrder(OrderBy_Odds);
  // The date is the same, so both the chosen order and the step within the visit survive.
  await loader.reload();
  expect([state.selectedOrder, visit.children.length]).toEqual([OrderBy_Odds, 1]);
  db.raceDate = '2026-03-04';
  await loader.reload();
  expect([state.selectedOrder, visit.children.length]).toEqual([OrderBy_HorseNum, 0]);
});

it('leaves the rows in their places while odds move, until the user asks for the order again', async () => {
  await loader.reload();
  await loader.open(5);
  orders.setSelectedOrder(OrderBy_Odds);
  orders.arrange();
  const mapHorseOdds = vi.spyOn(odds, 'mapHorseOdds');
  // Each horse now has its own number as win odds, the scratched horse 3 included.
  mapHorseOdds.mockImplementation((horse) => (horse.Win = partOf<Odd>({ OddValue: horse.HorseNum })));
  await loader.reloadCard();
  expect(state.raceCardList[0]!.Win).toEqual({ OddValue: 4 });
  expect(numbers()).toEqual([4, 2, 1, 3]);
  orders.arrange();
  // By odds alone horse 3 would stand before horse 4; being scratched outweighs them.
  expect(numbers()).toEqual([1, 2, 4, 3]);
  mapHorseOdds.mockRestore();
});

it('leaves the rows in their places while the user marks them in the order of the favourites', async () => {
  await loader.reload();
  orders.setSelectedOrder(OrderBy_Fav);
  orders.arrange();
  const third = state.raceCardList[2]!;
  // Written straight into the rows on screen, as 0 for the third row and 1 for the rest. The lower
  // number sorts first, but only once `arrange` is called.
  state.raceCardList.forEach((horse) => (horse.UserFavOrder = horse === third ? 0 : 1));
  await loader.reloadCard();
  expect(state.raceCardList[2]).toBe(third);
  orders.arrange();
  expect(state.raceCardList[0]).toBe(third);
});

it('reads no rows before there is a race', async () => {
  // With no meeting read, the selected id matches no race, so this ends before any read and does
  // not count as a failure.
  expect(await loader.reloadCard()).toBe(false);
  expect(loader.hasFailed).toBe(false);
});

it('ends the loading, visibly, when a race cannot be read', async () => {
  db.isBroken = true;
  // The meeting itself is read; only the card fails. The promise resolves with false instead of
  // rejecting, and the next good load clears the failure.
  expect(await loader.reload()).toBe(false);
  expect([loader.isLoading, loader.hasFailed]).toEqual([false, true]);
  expect(loading.dismissCustomLoading).toHaveBeenCalled();
  db.isBroken = false;
  expect(await loader.reload()).toBe(true);
  expect(loader.hasFailed).toBe(false);
});
