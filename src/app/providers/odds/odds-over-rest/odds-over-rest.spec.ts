/*
 * Checks when the odds are polled over REST: how often, beside a socket, during a data update and
 * for an outdated meeting. The race card manager is real, while the database, socket and odds
 * provider are plain objects that the tests change as they go. Fake timers drive the polling, and
 * the count of refreshOddsChange calls is the measure.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';

const refreshOddsChange = vi.fn();
const db = { newRaceCardUpdate: false };
const server = { isConnectedToWebSocket: false };
/**
 * The starts are out of order on purpose: at 17:45 the race listed third has started, but the
 * second, at 18:00, is still ahead. The race at 21:00 is marked as over and must not prolong race
 * time.
 */
const races = ['13:00', '18:00', '17:30', '21:00'].map((time, i) => ({
  RaceDateTime: `2026-10-04 ${time}:00`,
  IsOver: Number(i === 3),
}));
let raceCards: RaceCardManagerProvider;

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  refreshOddsChange.mockResolvedValue(undefined);
  db.newRaceCardUpdate = false;
  server.isConnectedToWebSocket = false;
  TestBed.configureTestingModule({
    providers: [
      { provide: DbAtStart, useValue: db },
      { provide: OddsChangeProvider, useValue: { refreshOddsChange, races } },
      { provide: WebSocketService, useValue: server },
    ],
  });
  raceCards = TestBed.inject(RaceCardManagerProvider);
});
afterEach(() => {
  // Stopped while the fake timers are still in place, so that no poll runs on into the next test.
  raceCards.stopUpdateOddsJob();
  Util.setRaceNow();
  vi.useRealTimers();
});

it.each([
  ['in race time', '2026-10-04 14:00:00', false, 4],
  ['before the last start, of a race that was delayed', '2026-10-04 17:45:00', false, 4],
  ['when only a void race would be left', '2026-10-04 20:00:00', false, 1],
  ['beside the socket', '2026-10-04 14:00:00', true, 0],
])('polls the odds over REST %s', async (_when, now, hasSocket, times) => {
  Util.setRaceNow(now);
  server.isConnectedToWebSocket = hasSocket;
  raceCards.startUpdateOddsJob();
  // A second start must leave a running job as it is, without extra fetches.
  raceCards.startUpdateOddsJob();
  // In race time the polls fall at 0, 15, 30 and 45 seconds, which makes 4; otherwise the next one
  // after 0 is due at 60, which makes 1.
  await vi.advanceTimersByTimeAsync(59_000);
  expect(refreshOddsChange).toHaveBeenCalledTimes(times);
});

it('fetches the odds as soon as the socket is given up', async () => {
  server.isConnectedToWebSocket = true;
  raceCards.startUpdateOddsJob();
  await vi.advanceTimersByTimeAsync(1000);
  server.isConnectedToWebSocket = false;
  TestBed.inject(TempCustomEventService).publish('connectionService:change', false);
  // No time passes here: the change of connection must make a fetch due at once, not at the end of
  // the minute set while the socket was up.
  await vi.advanceTimersByTimeAsync(0);
  expect(refreshOddsChange).toHaveBeenCalledTimes(1);
});

it('leaves the odds alone while the racing data changes', async () => {
  raceCards.startUpdateOddsJob();
  await vi.advanceTimersByTimeAsync(1000);
  const events = TestBed.inject(TempCustomEventService);
  events.publish('db:updating');
  // The job ticks on during the update but skips its fetch, so the count stays at 1. The end of
  // the update fetches nothing by itself; the next tick does.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(refreshOddsChange).toHaveBeenCalledTimes(1);
  events.publish('db:completed');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(refreshOddsChange).toHaveBeenCalledTimes(2);
});

it('fetches no odds for an old meeting whose successor waits to be loaded', () => {
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_PAUSE_DB_SYNC, true);
  raceCards.hasNewRaceCard = true;
  raceCards.startUpdateOddsJob();
  expect(raceCards.isStarted).toBe(false);
  // Once the new race card is in the database, the odds belong to the meeting on screen and
  // polling may start, even with the sync still paused.
  db.newRaceCardUpdate = true;
  raceCards.startUpdateOddsJob();
  expect(raceCards.isStarted).toBe(true);
});
