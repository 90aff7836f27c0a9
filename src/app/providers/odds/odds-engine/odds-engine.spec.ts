/*
 * Drives the odds provider as the running app would: frames are encoded to bytes, published on the
 * event bus or handed back as server replies, and the tests then read the lists that the screens
 * use. The store, the socket and the other services are fakes around it, and the clock is a fake
 * one that moves only when a test moves it. The variables at module level are what those fakes
 * answer with. They are read at the time of each call, so a test changes them first and then
 * publishes the news that makes the provider read again. Before each test a new provider is signed
 * in and has loaded the meeting of 1 March.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { encodeOddsFrame, frameToBase64, type LiveOddsFrame, type OddsFrame } from '#protocol/odds-frames';
import { LoggingService } from '#app/services/log-file.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { EventTopic, LoginStatus, OddsChangeType, OddsHotTrendTabs, PoolType } from '#app/util/enums/index';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { type LastOddsRow, type SharpMoveRow } from '#app/providers/data/racing-data/queries/odds-storage';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { partOf } from '#app/providers/data/testing/part-of';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { type OddsRow } from './display-odds';
import { emptyTenMinuteTable } from './live-odds';
import { OddsChangeProvider } from './odds-engine';
import { OddsStore } from './odds-on-device';

/**
 * The offset is written out, so this is the same instant whatever time zone the machine is in.
 */
const NOW = Date.parse('2026-03-01T12:30:00+08:00');
/**
 * The ids are 900 plus the race number. The helpers below count on that when they derive one from
 * the other, so a race added here has to keep to it.
 */
const RACES = [
  { RaceID: 901, RaceNum: 1, RaceDateTime: '2026-03-01 13:00:00', IsOver: 0 },
  { RaceID: 902, RaceNum: 2, RaceDateTime: '2026-03-01 13:30:00', IsOver: 0 },
  { RaceID: 903, RaceNum: 3, RaceDateTime: '2026-03-01 14:00:00', IsOver: 0 },
];
/**
 * Its race has number 1 as well, but another id. That lets a test tell whether odds are assigned
 * by id or merely by number.
 */
const NEXT_MEETING = [{ RaceID: 911, RaceNum: 1, RaceDateTime: '2026-03-04 13:00:00', IsOver: 0 }];

let odds: OddsChangeProvider;
let events: TempCustomEventService;
let language: string;
let races: typeof RACES;
/** What is new of a runner, by its number. */
let news: Record<number, Partial<Runner>>;
/**
 * What the device holds. The fake store reads from it and also writes to it, so a test can plant
 * rows here before a start and look here afterwards for what was saved.
 */
let rows: { lastOdds: LastOddsRow[]; settings: OddSettings[]; moves: SharpMoveRow[] };
/**
 * Passing false and then true plays a reconnect. It changes nothing else in the fake socket:
 * isConnectedToWebSocket and the two functions beside it keep their values.
 */
let isOpen: BehaviorSubject<boolean>;
const saveLastOdds = vi.fn<OddsStore['saveLastOdds']>();
const getLastOddsChange = vi.fn();
const send = vi.fn();
const Log = vi.fn();
const set = vi.fn();
const offerForOdds = vi.fn();

beforeEach(async () => {
  // Comes before the provider is built, so that the timers it starts and the times it reads are
  // the fake ones.
  vi.useFakeTimers({ now: NOW });
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  language = 'Fast';
  races = RACES;
  news = {};
  rows = { lastOdds: [], settings: [], moves: [] };
  // A reset drops the behaviour along with the recorded calls, so the behaviour is given again.
  // Each save replaces all the rows, which means that only those of the race saved last can be
  // read back.
  saveLastOdds.mockReset().mockImplementation(async (id, kept) => {
    rows.lastOdds = kept.filter(({ RaceID }) => RaceID === id);
  });
  set.mockReset();
  send.mockReset().mockResolvedValue(null);
  // By default the server answers well but has nothing to tell, so the odds in a test are those
  // that the test itself brings.
  getLastOddsChange.mockReset().mockResolvedValue({ result: true, frames: [] });
  Log.mockReset().mockResolvedValue(undefined);
  // A new subject for each test: whoever subscribed to the former one hears nothing of this test's
  // connection.
  isOpen = new BehaviorSubject(true);
  const store: Partial<OddsStore> = {
    getRaceNum: async (day) => (day === '2026-03-04' ? NEXT_MEETING : races),
    // Every race gets the same fourteen runners. Their ids start at 0 and their numbers at 1, so
    // number 7 is horse 6. The news is spread last and therefore wins, even over the id, which is
    // how a reserve takes over a number.
    getHorsesByRaceId: async () =>
      Array.from({ length: 14 }, (_, i) =>
        partOf<Runner>({ HorseID: i, HorseNum: i + 1, HorseName: `${language} ${i + 1}`, ...news[i + 1] }),
      ),
    // The mark belongs to horse 6, the one that starts with number 7. Tests about marks and
    // reserves therefore use that number.
    getHorsePreferences: async () => [partOf<HorsePreference>({ HorseID: 6, Type: 0, Color: 2 })],
    getOddSettings: async () => rows.settings,
    getLastOdd: async () => rows.lastOdds,
    getOddHist: async () => rows.moves,
    getOverseasOddsRacerInfo: async () => [],
    getLatestOverseasScores: async () => [],
    saveLastOdds,
    saveToOddHistByRace: async () => undefined,
    clearOddHist: async () => void (rows.moves = []),
    saveOverseasOdds: async () => undefined,
  };
  const socketService = {
    connectionStatusSubject: isOpen,
    isConnectedToWebSocket: true,
    isConnected: () => true,
    isReachable: () => true,
    systemLog: async () => true,
    getLastOddsChange,
    send,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: OddsStore, useValue: store },
      { provide: WebSocketService, useValue: socketService },
      { provide: LoggingService, useValue: { Log } },
      { provide: CustomStorageProvider, useValue: { set } },
      { provide: StartAgain, useValue: { offerForOdds } },
    ],
  });
  odds = TestBed.inject(OddsChangeProvider);
  events = TestBed.inject(TempCustomEventService);
  // Without a completed sign-in the provider lets pushed frames pass by, and almost every test
  // below would find empty lists.
  odds.loginStatus = LoginStatus.Completed;
  await odds.updateRaceDate('2026-03-01');
  await settle();
});

afterEach(() => {
  // All hear of a pause of the app, but without a subscription they keep nothing.
  odds.unSubscribeOddsEvent();
  vi.useRealTimers();
});

/**
 * Moves the clock by nothing, yet runs the timers that are due and lets pending promises go on.
 * The time stays at NOW, so whatever the provider puts off for a while has not happened yet after
 * this.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

/** Win odds of the given runners; the others stand at 20.0. */
function live(
  changes: Record<number, object>,
  time = NOW,
  raceNum = 1,
  raceId = 900 + raceNum,
): LiveOddsFrame {
  const plain = { type: 1, prevOdd: 200, prev10MinOdd: 0, odd: 200, oddChange: 0, oddChange10Min: 0 };
  const money = { betMoney: 0, betMoneyCurrent: 0, betMoney10Min: 0, viraColour: 0 };
  // A single runner stands in both horse fields. The change is spread last, so { 7: { odd: 45 } }
  // gives number 7 odds of 4.5 and leaves the other thirteen as they are.
  const runners = Array.from({ length: 14 }, (_, i) => ({
    ...plain,
    ...money,
    horse1: i + 1,
    horse2: i + 1,
    ...changes[i + 1],
  }));
  // The total comes back in betMoneys under the pool's number less one, here at index 0.
  return { type: 1, raceId, raceNum, time, isFinal: false, pools: [{ pool: 1, total: 1234, odds: runners }] };
}

/**
 * A win move of a minute's choice, from 9.0 down to 4.5, which is the -50 of oddChange. The given
 * change comes last and can turn it into another pool, a pair or a smaller step.
 */
const move = (horse1: number, time: number, change: object = {}) => ({
  ...{ poolId: PoolType.Dividend_Win, id: 1, horse1, horse2: 0, odd: 45, prevOdd: 90, oddChange: -50 },
  ...{ oddChangeType: 4, time, betMoney: 51, betMoneyChange: 1, viraColour: 5 },
  ...change,
});
/**
 * Within the function, the name stands for the list of moves and not for the function itself. The
 * frame is for race 901 unless the caller spreads another id over it.
 */
const moves = (...moves: ReturnType<typeof move>[]): OddsFrame => ({
  ...{ type: 2, raceId: 901, raceNum: 1, time: NOW },
  moves,
});

/**
 * All the frames go out as one event, in the order given. Tests that need separate events call
 * this repeatedly.
 */
const push = async (...frames: OddsFrame[]) => {
  events.publish(BroadcastTopic.OddsFrame, frames.map(encodeOddsFrame));
  await settle();
};
/**
 * Looks the line up anew at each call. To find out whether a line is still the same object, a test
 * must keep the earlier result.
 */
const runner = (num: number) => odds.racesOdds[0].oddW[num - 1];

it('shows a drop with the mark of the user’s limits, in the list that the screens already hold', async () => {
  const heard = vi.fn();
  events.subscribe('odds:updated', heard);
  // Taken before the first frame. The checks on it below hold only if the provider fills this very
  // array instead of putting another in its place.
  const list = odds.racesOdds[0].oddW;
  await push(live({ 7: { odd: 60 } }));
  // Each frame is a millisecond newer than the one before, as an older one would be skipped for
  // being late.
  for (let i = 1; i <= 5; i++)
    await push(live({ 7: { odd: 45, prevOdd: 60, oddChange: -35, viraColour: 4 } }, NOW + i));
  expect(list[6]).toMatchObject({ oddFormatted: '4.5', prevOddFormatted: '6.0', horseName1: 'Fast 7' });
  expect(list[6].colour).toBe(OddsChangeType.Decreasing);
  expect(odds.racesOdds[0].sortedW.length).toBe(14);
  expect(odds.betMoneys[0][0]).toBe(1234);
  // Fields that were already in WinExtra survive beside the new colour. Place is null because the
  // frame brought the win pool alone.
  expect(odds.mapHorseOdds({ RaceID: 901, HorseNum: 7, WinExtra: { kept: 1 } })).toMatchObject({
    Win: { OddValue: 45, FormattedOdd: '4.5' },
    WinExtra: { kept: 1, ColourCode: 2 },
    Place: null,
  });
  // A race of another day.
  const former = { RaceID: 7, HorseNum: 7, WinningOdds: 100 };
  expect(odds.mapHorseOdds(former)).toMatchObject({ Win: { FormattedOdd: '10' } });
  await vi.advanceTimersByTimeAsync(2000);
  // Six frames went in while the clock stood still, and the screens were told once for all of
  // them.
  expect(heard).toHaveBeenCalledTimes(1);
});

it('says once that a runner was withdrawn, and lays the odds that it shortened to nobody’s account', async () => {
  const heard = vi.fn();
  events.subscribe('odds:runnerWithdrawn', heard);
  const shorter = { odd: 150, oddChange: -35, oddChange10Min: -35, prev10MinOdd: 200 };
  const withdrawn = { odd: 0, oddChange: -100, prev10MinOdd: 200 };
  // All fourteen at 0, as before betting opens. If that counted as withdrawals, the event would
  // already be out when the first check on it is made.
  const nobody = Object.fromEntries(Array.from({ length: 14 }, (_, i) => [i + 1, { odd: 0 }]));
  await push(live(nobody, NOW - 1), live({ 3: shorter }));
  expect(runner(3).upDownType).toBe(OddsChangeType.Decreasing);
  expect(heard).not.toHaveBeenCalled();
  for (let i = 1; i <= 3; i++) await push(live({ 3: shorter, 5: withdrawn }, NOW + i));
  expect(heard).toHaveBeenCalledTimes(1);
  // Number 3 has the same drop as before, but it now coincides with the withdrawal of number 5,
  // and so it is no longer marked as a drop.
  expect([runner(3).upDownType, runner(5).scratched]).toEqual([OddsChangeType.Normal, true]);
  // Two minutes later the short moves speak of money again.
  await push(live({ 3: shorter, 5: { ...withdrawn, prevOdd: 0 } }, NOW + 120_000));
  // Number 5 now has a previous value of 0, while its value of ten minutes ago is still 200. So
  // the short move counts again although the withdrawal lies within the longer span.
  expect(runner(3).upDownType).toBe(OddsChangeType.Decreasing);
  expect(heard).toHaveBeenCalledTimes(1);
});

it('skips a damaged and a late frame, and takes the next one', async () => {
  await push(live({ 1: { odd: 30 } }));
  events.publish(BroadcastTopic.OddsFrame, encodeOddsFrame(live({ 1: { odd: 31 } })).subarray(0, 90));
  events.publish(BroadcastTopic.OddsFrame, 'no frame' as never);
  // The first is a millisecond older than what is shown, and the second is for a ninth race that
  // this meeting does not have. Neither may change race 1, nor keep the provider from taking the
  // frame after them.
  await push(live({ 1: { odd: 32 } }, NOW - 1), live({ 1: { odd: 33 } }, NOW, 9));
  expect(runner(1).odd).toBe(30);
  await push(live({ 1: { odd: 34 } }, NOW + 1));
  expect(runner(1).odd).toBe(34);
});

it('offers a new start once when the server has another format', async () => {
  await push(live({ 1: { odd: 30 } }));
  const newer = encodeOddsFrame(live({ 1: { odd: 31 } }, NOW + 1));
  // The first byte tells the format. Raised by one, it makes a whole and otherwise sound frame one
  // that this app cannot read.
  newer[0]!++;
  // Two events with the same frame, since one alone could not show that the offer is made only
  // once.
  for (const frame of [newer, newer]) events.publish(BroadcastTopic.OddsFrame, frame);
  await settle();
  expect([runner(1).odd, offerForOdds.mock.calls.length]).toEqual([30, 1]);
});

it('gives a race nothing of the same race of another meeting, pushed, waiting or as a late reply', async () => {
  // The replies are held back here, so that the meeting can change between the question and the
  // answer.
  const answers: ((reply: object) => void)[] = [];
  getLastOddsChange.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const refresh = odds.refreshOddsChange('test');
  await odds.updateRaceDate('2026-03-04');
  await push(live({}));
  // These are for race 901, which is number 1 just like race 911 that is now on screen. Only the
  // id tells them apart.
  const frames = [live({}), moves(move(4, NOW))].map((frame) => frameToBase64(encodeOddsFrame(frame)));
  answers.forEach((answer) => answer({ result: true, frames }));
  await refresh;
  await settle();
  await push(live({}), moves(move(4, NOW)));
  expect([odds.racesOdds[0].oddW, odds.racesOddsKeyRecords[0].odd, odds.betMoneys[0]]).toEqual([[], [], []]);
  // The same number with the id of the new meeting is taken, so the empty lists above were due to
  // the id.
  await push(live({}, NOW, 1, 911));
  expect(odds.racesOdds[0].oddW).toHaveLength(14);
});

// The place of an id in the list gives its new race number: in the second case race 902 goes from
// number 2 to number 3, in the other two to number 1.
it.each([
  ['two races change numbers', [902, 901, 903]],
  ['one is added before them', [904, 901, 902, 903]],
  ['one is taken away', [902, 903]],
])('keeps what is known of each race when %s, also for a start without a network', async (_, ids) => {
  const rating = { num: 7, secondsBefore: 5400, w: 3, p: 2, version: 1 };
  await push(
    { ...live({ 7: { odd: 45 } }), isFinal: true },
    // The server knows the new numbers first.
    live({ 7: { odd: 60 } }, NOW, ids.indexOf(902) + 1, 902),
    { ...moves(move(4, NOW - 60_000)), raceId: 902, raceNum: ids.indexOf(902) + 1 },
    { type: 4, raceId: 902, raceNum: 2, time: NOW, items: [rating] },
  );
  // Race 902 is still number 2 here. Both objects are kept to see whether they move along with the
  // race instead of being built again.
  const [{ oddW }, history] = [odds.racesOdds[1]!, odds.racesOddsKeyRecords[1]!];
  // Set after the push, so that it records only what is stored again because of the new numbers.
  const storedMoves = vi.spyOn(TestBed.inject(OddsStore), 'saveToOddHistByRace');
  races = ids.map((RaceID, i) => ({ ...RACES[0]!, RaceID, RaceNum: i + 1 }));
  events.publish('db:updated');
  await settle();

  const raceNum = odds.getRaceNumFromID(902);
  const win = (RaceID: number) => odds.mapHorseOdds<OddsRow>({ RaceID, HorseNum: 7 }).Win?.OddValue;
  // Asked for by id, each race still has its own odds. Race 904 was not known before and has none,
  // so undefined is expected of it.
  expect(ids.map(win)).toEqual(ids.map((id) => ({ 901: 45, 902: 60 })[id]));
  await push(live({ 7: { odd: 62 } }, NOW + 1, raceNum, 902));
  expect(ids.map(win)).toEqual(ids.map((id) => ({ 901: 45, 902: 62 })[id]));
  expect(odds.racesOdds[raceNum - 1]!.oddW).toBe(oddW);
  expect(odds.racesOddsKeyRecords[raceNum - 1]).toBe(history);
  expect(history.odd).toHaveLength(1);
  expect(storedMoves.mock.calls.map(([, , num]) => num)).toContain(raceNum);
  expect(odds.overseasOddsAll.map(({ raceId, horses }) => [raceId, horses.length])).toEqual(
    ids.map((id) => [id, id === 902 ? 1 : 0]),
  );
  // The final odds were those of race 901, and the flag must follow it to its new number. Where
  // that race is gone, no other may inherit the flag.
  expect(odds.racesFinalOddsTracker.map(({ IsFinalOdds }) => IsFinalOdds)).toEqual(
    ids.map((id) => id === 901),
  );

  // Losing the connection makes the provider copy its odds to the device. That copy has to carry
  // the new number too, or a start without a network would put the odds under the wrong race.
  isOpen.next(false);
  await settle();
  const copies = saveLastOdds.mock.calls.map(([id, kept]) => [id, kept.find(({ Horse }) => Horse === '7')]);
  expect(copies).toContainEqual([902, expect.objectContaining({ RaceID: 902, RaceNum: raceNum, Odd: 62 })]);
});

it('asks for the odds of a meeting that lacks a number, after a reconnect and for new limits', async () => {
  // Numbers 1 and 3 remain, which leaves a gap in lists that are indexed by number. The gap must
  // not lead to a request without an id.
  races = [RACES[0]!, RACES[2]!];
  events.publish('db:updated');
  await settle();
  getLastOddsChange.mockClear();
  isOpen.next(false);
  isOpen.next(true);
  await settle();
  rows.settings = [partOf<OddSettings>({ Type: 0, OddDec: 15 })];
  await odds.applyOddSettings();
  // The first two requests are due to the reconnect, the other two to the new limits.
  expect(getLastOddsChange.mock.calls).toEqual([[901], [903], [901], [903]]);
});

it('asks for the sharp moves that came before the sign-in was complete, and for nothing else', async () => {
  getLastOddsChange.mockClear();
  odds.loginStatus = LoginStatus.Inprogress;
  await push(live({}));
  // Only plain odds were missed so far, and those are no reason to ask.
  odds.takeMissedMoves();
  expect(getLastOddsChange).not.toHaveBeenCalled();
  await push(moves(move(4, NOW)));
  odds.takeMissedMoves();
  // The first call has dealt with what was missed, so this one finds nothing left to ask for.
  odds.takeMissedMoves();
  expect(getLastOddsChange.mock.calls).toEqual([[901]]);
});

it('hears nothing before the sign-in is complete or while it is not subscribed', async () => {
  odds.loginStatus = LoginStatus.Inprogress;
  await push(live({}));
  odds.loginStatus = LoginStatus.Completed;
  odds.unSubscribeOddsEvent();
  await push(live({}));
  expect(odds.racesOdds[0].oddW).toEqual([]);
  odds.subscribeOddsEvent('test');
  await push(live({}));
  expect(odds.racesOdds[0].oddW).toHaveLength(14);
});

it('takes the whole odds after a reconnect before the frames that came meanwhile', async () => {
  // Becomes the function that answers for race 901. Until the test calls it, that race's request
  // stays open while the others are answered at once.
  let answer = (_: object) => {};
  getLastOddsChange.mockImplementation((id: number) =>
    id === 901 ? new Promise((resolve) => (answer = resolve)) : Promise.resolve({ result: true, frames: [] }),
  );
  isOpen.next(false);
  isOpen.next(true);
  // Arrives while the request is open and has to wait: the list stays empty and the odds do not
  // count as the newest yet.
  await push(live({ 1: { odd: 50 } }, NOW + 10));
  expect([odds.racesOdds[0].oddW, odds.areNewest]).toEqual([[], false]);
  const snapshot = encodeOddsFrame(live({ 1: { odd: 40 }, 2: { odd: 70 } }, NOW + 5));
  answer({ result: true, frames: [frameToBase64(snapshot)] });
  await settle();
  // The snapshot has number 1 at 40, and the frame that waited is five milliseconds newer and has
  // it at 50, which is what remains.
  expect([runner(1).odd, odds.areNewest]).toEqual([50, true]);
});

it('fetches the odds of a meeting once, and again after it may have missed some, however often there is other news', async () => {
  send.mockResolvedValue({ result: true, frames: [] });
  // Gives two counts: requests for odds and requests sent for the ratings from abroad. The
  // counters are cleared first, so earlier requests do not show up in them.
  const fetched = async () => {
    getLastOddsChange.mockClear();
    send.mockClear();
    await odds.updateRaceDate('2026-03-01', true);
    await odds.setAllOverseasOdds();
    await settle();
    return [getLastOddsChange.mock.calls.length, send.mock.calls.length];
  };
  expect([await fetched(), await fetched()]).toEqual([
    [0, 1],
    [0, 0],
  ]);
  // While nobody listens, odds may be missed, so the next update asks for all three races. One of
  // those requests fails, and therefore the update after it asks for all three again. Only the
  // third can do without.
  odds.unSubscribeOddsEvent();
  getLastOddsChange.mockRejectedValueOnce('lost');
  expect([await fetched(), await fetched(), await fetched()]).toEqual([
    [3, 1],
    [3, 0],
    [0, 0],
  ]);
  isOpen.next(false);
  isOpen.next(true);
  await settle();
  // The reconnect has already fetched the odds by itself, before the counters were cleared. The
  // ratings from abroad are fetched again once.
  expect(await fetched()).toEqual([0, 1]);
});

it.each([
  [
    'the odds were fetched while nobody listened',
    async () => {
      odds.unSubscribeOddsEvent();
      await odds.refreshOddsChange('test');
      odds.subscribeOddsEvent();
    },
  ],
  [
    'they were fetched without a socket, and one race in vain with it',
    async () => {
      isOpen.next(false);
      await odds.refreshOddsChange('test');
      getLastOddsChange.mockRejectedValueOnce('lost');
      isOpen.next(true);
    },
  ],
  [
    'those of a reserve were asked for in vain',
    async () => {
      getLastOddsChange.mockRejectedValueOnce('lost');
      news = { 7: { HorseID: 77 } };
      events.publish('db:updated');
    },
  ],
  [
    'a race has become another one',
    async () => {
      races = RACES.map((race) => ({ ...race, RaceID: race.RaceID === 902 ? 942 : race.RaceID }));
      events.publish('db:updated');
    },
  ],
])('fetches all with the next news after %s', async (_, miss) => {
  await miss();
  await settle();
  // Only what the next update asks for is to count, not the requests made while things went wrong.
  getLastOddsChange.mockClear();
  await odds.updateRaceDate('2026-03-01', true);
  expect(getLastOddsChange).toHaveBeenCalledTimes(3);
});

it('asks for every race at once and logs the one that fails', async () => {
  getLastOddsChange.mockImplementation(async (id: number) => (id === 902 ? Promise.reject('lost') : { id }));
  // The failed race leaves a null in its place, so the replies still line up with the races.
  expect(await odds.requestLastMinuteOddsInParallel()).toEqual([{ id: 901 }, null, { id: 903 }]);
  expect(Log.mock.calls).toEqual([
    ['[odds-change] requestLastMinuteOddsInParallel error: raceId: 902, error: lost'],
  ]);
});

it('asks no more for a race with its final odds, and says how old the others are', async () => {
  const reply = (frame: OddsFrame) => ({ result: true, frames: [frameToBase64(encodeOddsFrame(frame))] });
  getLastOddsChange.mockRejectedValue('lost');
  await odds.refreshOddsChange('test');
  // Nothing was received, so no time may be stored: it would make old odds look fresh.
  expect(set).not.toHaveBeenCalled();
  getLastOddsChange.mockImplementation(async (id: number) =>
    reply({ ...live({}, NOW, id - 900), isFinal: id === 901 } as OddsFrame),
  );
  await odds.refreshOddsChange('test');
  expect(set).toHaveBeenLastCalledWith(Constants.STORAGE_KEY_LAST_ODDS_UPDATE, '01/03/26 12:30:00');
  getLastOddsChange.mockClear();
  // Reading the ids again must not make the provider forget that race 901 already has its final
  // odds.
  odds.setRaceIDs();
  await odds.refreshOddsChange('test');
  expect(getLastOddsChange.mock.calls).toEqual([[902], [903]]);
});

it('takes up the sharp moves that the device kept, but none of the former meeting', async () => {
  // Stored moves count races from 0, so these two belong to race 1.
  const move = partOf<SharpMoveRow>({
    ...{ RaceNum: 0, Horse: '4', Odd: 45, OddChange: -50, PrevOdd: 90, PoolType: 1, BetMoney: 51 },
    Time: NOW - 60_000,
  });
  const former = { ...move, Horse: '9', Time: NOW - 3 * 24 * 3_600_000 };
  rows.moves = [former, move];
  // The same day was already loaded before the test. With the date emptied it counts as a new one,
  // and the stored moves are read.
  odds.raceDate = '';
  await odds.updateRaceDate('2026-03-01');
  expect(odds.racesOddsKeyRecords[0].oddW.map(({ horse }) => horse)).toEqual(['4']);
});

it.each([
  ['it is taken in', () => events.publish('db:raceDateChanged')],
  ['it comes on screen', () => odds.updateRaceDate('2026-03-04')],
])('forgets the stored sharp moves with their meeting: the next one has none when %s', async (_, comes) => {
  rows.moves = [partOf<SharpMoveRow>({ RaceNum: 0 })];
  await comes();
  expect(rows.moves).toEqual([]);
});

it('fetches the ten-minute table for who looks at it, and fills it also before it knows the runners', async () => {
  // A table without rows, as it is before the runners are known. The frame speaks of two runners,
  // so the table is replaced by one with two rows before anything is filled in.
  odds.racesOddsTenMinBefore[0] = emptyTenMinuteTable(0);
  const entry = { odd: 45, prevOdd: 60, poolSize: 0, prevPoolSize: 0 };
  const pools = [{ pool: 1, entries: [entry, entry] }];
  const frame: OddsFrame = {
    type: 3,
    raceId: 901,
    raceNum: 1,
    time: NOW,
    column: 1,
    dividend: 1000,
    runners: 2,
    pools,
  };
  send.mockResolvedValue({ result: true, frames: [frameToBase64(encodeOddsFrame(frame))] });
  odds.setOddChangePage(OddsHotTrendTabs.immediateOdds, true, 901, 1);
  expect(send).not.toHaveBeenCalled();
  odds.setOddChangePage(OddsHotTrendTabs.lastTenMinSummary, true, 901, 1);
  await settle();
  expect(send.mock.calls).toEqual([[{ raceId: 901 }, expect.any(Number), expect.any(Number), false, false]]);
  // Each row is an array indexed by column. The frame was for column 1, so the odds of the first
  // runner are found at oddW[0][1].
  expect(odds.racesOddsTenMinBefore[0]).toMatchObject({ hasData: true, oddW: [{ 1: { odd: 45 } }, {}] });
});

it('fetches what has come from abroad while the link was down, for who looks at it', async () => {
  const rating = { num: 7, secondsBefore: 5400, w: 3, p: 2, version: 1 };
  const frame: OddsFrame = { type: 4, raceId: 902, raceNum: 2, time: NOW, items: [rating] };
  send.mockResolvedValue({ result: true, frames: [frameToBase64(encodeOddsFrame(frame))] });
  const reconnect = async () => {
    isOpen.next(false);
    isOpen.next(true);
    await settle();
  };
  // Nobody has the page open yet, so this reconnect is no reason to fetch.
  await reconnect();
  expect(send).not.toHaveBeenCalled();
  odds.setOddChangePage(OddsHotTrendTabs.overseasOdds, true, 902, 2);
  const seen = odds.overseasRevision;
  await reconnect();
  expect(send.mock.calls.map(([param]) => param)).toEqual([{ raceTime: '2026-03-01 13:30:00' }]);
  // The frame counts the seconds before the start, the list counts them from the start: 5400
  // becomes -5400.
  expect(odds.overseasOddsAll[1]!.horses).toMatchObject([{ num: 7, data: [{ timeInSeconds: -5400, w: 3 }] }]);
  expect(odds.overseasRevision).toBeGreaterThan(seen);
});

it.each([
  ['its odds', { 5: { odd: 0, prevOdd: 0 } }, {}],
  ['the race card', {}, { 5: { Scratched: 1 } }],
])('takes no bets on pairs with a scratched runner as soon as %s say so', async (_, changes, card) => {
  news = card;
  events.publish('db:updated');
  await settle();
  const frame = live(changes);
  const { odds: singles } = frame.pools[0];
  const pair = (horse2: number) => ({ ...singles[0], horse2, odd: 90, viraColour: 5 });
  // The win pool stands first because the pairs depend on it twice: their places in the list are
  // worked out from the number of runners, and a withdrawal may be known from the win odds alone.
  // The pair 1-5 comes in at 90 and marked, yet it ends at 0 and scratched, and is sorted behind
  // 1-2.
  await push({ ...frame, pools: [...frame.pools, { pool: 3, total: 1, odds: [pair(2), pair(5)] }] });
  const pairs = odds.racesOdds[0].sortedQ;
  expect(pairs.map(({ horse, odd, colour }) => [horse, odd, colour])).toEqual([
    ['1-2', 90, OddsChangeType.Hot],
    ['1-5', 0, OddsChangeType.Scratched],
  ]);
});

it('renames the odds in place when the language changes, and keeps the marks of the user', async () => {
  await push(live({ 7: { odd: 45 } }));
  const line = runner(7);
  language = '快';
  events.publish('userSettings:changeLanguage');
  await settle();
  // The line from before the change is still in the list and has the new name, so a screen that
  // holds it need not look it up again.
  expect([runner(7), line.horseName1, line.odd]).toEqual([line, '快 7', 45]);
  expect(odds.raceHorseNames[0][6]).toMatchObject({ FavType: 0, favColor: 2 });
});

it('follows the news of the runners by itself: a reserve gets the number of a horse, but not its colour', async () => {
  await push(live({ 7: { odd: 45 } }));
  const [line, heard] = [runner(7), vi.fn()];
  events.subscribe('odds:updated', heard);
  news = { 3: { Scratched: 1 }, 7: { HorseID: 99, HorseName: 'Reserve' } };
  events.publish('db:updated');
  await vi.advanceTimersByTimeAsync(1000);
  expect([odds.raceHorseNames[0][2].Scratched, runner(7), line.horseName1]).toEqual([1, line, 'Reserve']);
  // The mark belongs to a horse and not to a number. Horse 6 had it, and horse 99 under the same
  // number gets none.
  expect(odds.raceHorseNames[0][6]).toMatchObject({ HorseID: 99, FavType: undefined, favColor: undefined });
  expect(heard).toHaveBeenCalled();
});

it('forgets what was said of a horse whose number a reserve has taken over, and asks what is known of the reserve', async () => {
  const rating = { secondsBefore: 5400, w: 3, p: 2, version: 1 };
  const abroad = (...nums: number[]): OddsFrame => ({
    ...{ type: 4, raceId: 901, raceNum: 1, time: NOW },
    items: nums.map((num) => ({ num, ...rating })),
  });
  // Number 7 is the second horse of this pair, so a search by the first horse alone would leave it
  // behind.
  const pair = move(2, NOW - 60_000, { poolId: PoolType.Dividend_Quinella, horse2: 7 });
  await push(live({}), moves(move(4, NOW - 60_000), move(7, NOW - 60_000), pair), abroad(4, 7));
  const former = { RaceID: 901, HorseID: 6, HorseNum: 7 };
  expect(odds.mapHorseOdds(former)).toMatchObject({ Win: { OddValue: 200 } });
  // The reply repeats the move of number 4, which must not appear twice, and brings one at 70 for
  // the reserve. The 70 tells it from the 45 of the former horse.
  const known = moves(move(4, NOW - 60_000), move(7, NOW - 1000, { odd: 70 }));
  getLastOddsChange.mockResolvedValue({ result: true, frames: [frameToBase64(encodeOddsFrame(known))] });

  news = { 7: { HorseID: 99, HorseName: 'Reserve' } };
  events.publish('db:updated');
  await settle();
  const { odd, oddQ } = odds.racesOddsKeyRecords[0];
  expect(odd.map(({ horse, oddFormatted }) => [horse, oddFormatted])).toEqual([
    ['7', '7.0'],
    ['4', '4.5'],
  ]);
  expect(oddQ).toEqual([]);
  expect(odds.overseasOddsAll[0].horses.map(({ num }) => num)).toEqual([4]);
  // The row still says number 7, but its horse no longer has that number, so it must not get the
  // reserve's odds.
  expect(odds.mapHorseOdds(former)).toMatchObject({ Win: null });
});

it('keeps a copy of the odds with their time, and starts from it without a network', async () => {
  await push(live({ 7: { odd: 45, prevOdd: 60, oddChange: -25, viraColour: 3 } }));
  await vi.advanceTimersByTimeAsync(1000);
  expect(set).toHaveBeenCalledWith(Constants.STORAGE_KEY_LAST_ODDS_UPDATE, '01/03/26 12:30:00');
  const [shown, kept] = [runner(7), rows.lastOdds];
  // Empties the list and the known times, as at a new start. With the times left in place, the
  // copy would be no newer than what is already known.
  odds.racesOdds[0].oddW.length = odds.oddsTimes.length = 0;
  rows.lastOdds = kept;
  await odds.setRacesOdds(901);
  expect(runner(7)).toEqual(shown);
});

it.each([
  ['the connection goes', () => isOpen.next(false)],
  ['the app pauses', () => window.dispatchEvent(new Event('pagehide'))],
  [
    'the app pauses and lets go of the connection',
    () => {
      isOpen.next(false);
      window.dispatchEvent(new Event('pagehide'));
    },
  ],
])('copies the newest odds once when %s, however fresh the last copy is', async (_, end) => {
  await push(live({ 7: { odd: 45 } }));
  await vi.advanceTimersByTimeAsync(1000);
  await push(live({ 7: { odd: 40 } }, NOW + 1000));
  await vi.advanceTimersByTimeAsync(1000);
  const copied = () => rows.lastOdds.find(({ Horse, PoolType }) => Horse === '7' && PoolType === 1)?.Odd;
  // Number 7 already stands at 40 on the screen, but the copy of a moment ago still holds 45. This
  // shows that the next value comes from the ending itself and not from a regular copy.
  expect(copied()).toBe(45);
  // From here on only the ending counts. In the third case two signals come together, and they
  // must still lead to one save.
  saveLastOdds.mockClear();
  end();
  await settle();
  expect(copied()).toBe(40);
  expect(saveLastOdds).toHaveBeenCalledTimes(1);
});

it('makes up for a copy that failed, also when the odds are final', async () => {
  saveLastOdds.mockRejectedValueOnce(new Error('disk full'));
  await push(live({ 7: { odd: 45 } }));
  await vi.advanceTimersByTimeAsync(1000);
  expect(rows.lastOdds).toEqual([]);
  isOpen.next(false);
  await settle();
  expect(rows.lastOdds).not.toEqual([]);
});

it('starts with the odds that the device kept, until newer ones come', async () => {
  const row = partOf<LastOddsRow>({
    ...{ RaceID: 902, RaceNum: 2, PoolType: 1, Horse: '1', Odd: 88, PrevOdd: 90 },
    Time: NOW - 60_000,
  });
  rows.lastOdds = [row];
  await odds.setRacesOdds(902);
  expect(odds.racesOdds[1].oddW[0].oddFormatted).toBe('8.8');
  expect(odds.isRaceOddsComplete()).toBe(true);
  await push(live({ 1: { odd: 77 } }, NOW, 2));
  // The stored row is a minute older than the pushed frame, so its 99 must not replace the 77.
  rows.lastOdds = [{ ...row, Odd: 99 }];
  TestBed.inject(WebSocketService).isConnectedToWebSocket = false;
  await odds.setRacesOdds(902);
  expect(odds.racesOdds[1].oddW[0].odd).toBe(77);
});

it('keeps a sharp move once, newest first, in the list of its pool', async () => {
  const heard = vi.fn();
  events.subscribe('oddsChange:keyRecords', heard);
  await push(moves(move(4, NOW - 60_000)));
  // Repeats the move of number 4 and puts an older one before it. The list is ordered by time and
  // not by arrival, so number 4 stays on top and is there once.
  await push(moves(move(9, NOW - 300_000), move(4, NOW - 60_000)));
  const { odd, oddW, oddQ, hasPopHist } = odds.racesOddsKeyRecords[0];
  expect(odd.map(({ horse, colour }) => [horse, colour])).toEqual([
    ['4', OddsChangeType.Hot],
    ['9', OddsChangeType.Hot],
  ]);
  expect([oddW.length, oddQ.length, hasPopHist]).toEqual([2, 0, true]);
  expect(heard).toHaveBeenCalledTimes(2);
});

it.each([
  ['one after the other', [[0], [1], [2], [3]]],
  ['all at once', [[0, 1, 2, 3]]],
  ['the older ones after an outage', [[0], [3], [0, 1, 2, 3]]],
])('keeps the same sharp moves, whether they come %s', async (_, frames) => {
  // Three that repeat each other, and one that doesn't.
  const fall = [
    [0, 50, 100],
    [1, 48, 90],
    [4, 49, 98],
    [6, 30, 49],
  ] as const;
  // Places them nine, eight, five and three minutes ago. The first three are much the same fall,
  // from about 10.0 or 9.0 to about 5.0, and only the first is kept. The last goes on from 4.9 to
  // 3.0 and counts as a move of its own. The result must be 30 and 50 even when the middle two
  // arrive after the last.
  const ofFall = fall.map(([minute, odd, prevOdd]) => move(4, NOW + (minute - 9) * 60_000, { odd, prevOdd }));
  for (const frame of frames) await push(moves(...frame.map((i) => ofFall[i]!)));
  expect(odds.racesOddsKeyRecords[0].oddW.map(({ odd }) => odd)).toEqual([30, 50]);
});

it('has the sharp moves fetched for the first view of them, unless the socket brings them', async () => {
  getLastOddsChange.mockClear();
  const server = TestBed.inject(WebSocketService) as { isConnectedToWebSocket: boolean };
  const open = (isSocketInUse: boolean) => {
    server.isConnectedToWebSocket = isSocketInUse;
    return odds.followSharpMoves();
  };
  // Opens a view and closes it again at once: the returned function ends the view.
  open(true)();
  expect(getLastOddsChange).not.toHaveBeenCalled();
  // Two views at the same time share one fetch, which is one request for each race.
  const close = [open(false), open(false)];
  expect(getLastOddsChange).toHaveBeenCalledTimes(RACES.length);
  for (const one of close) one();
  open(false);
  // Both views were closed, so this is a first view again and fetches a second time.
  expect(getLastOddsChange).toHaveBeenCalledTimes(2 * RACES.length);
});

it('judges the known moves by new limits, and asks for those that did not count before', async () => {
  // Falls of 35 and 25 per cent, without a mark from the server, so that the user's limits alone
  // decide what becomes of them.
  const known = moves(
    move(4, NOW - 60_000, { oddChange: -35, viraColour: 0 }),
    move(5, NOW - 60_000, { oddChange: -25, viraColour: 0 }),
  );
  const limit = async (OddDec: number) => {
    rows.settings = [partOf<OddSettings>({ Type: 0, OddDec, OddInc: 30 })];
    await odds.applyOddSettings();
    return odds.racesOddsKeyRecords[0].oddW.map(({ horse, colour }) => [horse, colour]);
  };
  const { Decreasing, DecreasingDouble } = OddsChangeType;
  await push(known);
  getLastOddsChange.mockRejectedValue('no network');
  // 35 is beyond twice the limit of 15, hence the double mark. The fall of 25 would count now as
  // well, but it was not kept under the earlier limits, and without a network it cannot be
  // fetched.
  expect(await limit(15)).toEqual([['4', DecreasingDouble]]);
  getLastOddsChange.mockResolvedValue({ result: true, frames: [frameToBase64(encodeOddsFrame(known))] });
  // 35 is less than twice 20, so the mark goes back to the single one. The server answers this
  // time and brings the fall of 25 with it.
  expect(await limit(20)).toEqual([
    ['4', Decreasing],
    ['5', Decreasing],
  ]);
  getLastOddsChange.mockRejectedValue('no network');
  expect(await limit(40)).toEqual([]);
});

it('tells once that a race has started, also after a delay, and not of one that is over or started long ago', async () => {
  const heard = vi.fn();
  events.subscribe(EventTopic.AllUpHotMoneyAlertChecker, heard);
  const start = (raceNum: number, isOver = false) =>
    events.publish(BroadcastTopic.Final, {
      result: true,
      raceId: 900 + raceNum,
      raceNum,
      isOver,
      finalOdds: [],
    } as never);
  // The result came before the racing data that hold it.
  start(1, true);
  expect(heard).not.toHaveBeenCalled();
  start(1);
  start(1);
  const delayed = { RaceDateTime: '2026-03-01 14:30:00' };
  races = [RACES[0], { ...RACES[1], ...delayed }, { ...RACES[2], ...delayed, IsOver: 1 }];
  events.publish('db:updated');
  await settle();
  // Two hours after 12:30 is 14:30, the delayed start of races 2 and 3. By its former time, race 2
  // would have started an hour ago.
  vi.setSystemTime(NOW + 2 * 3_600_000);
  start(2);
  start(3);
  // Race 1 is there once in spite of two signals, race 2 by its new time. Race 3 has the same new
  // time but is over by the racing data.
  expect(heard.mock.calls.map(([{ raceId }]) => raceId)).toEqual([901, 902]);
});
