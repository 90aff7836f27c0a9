/*
 * Saves odds, odds moves and a user threshold to the local database, restarts the app without a
 * network and expects them all back. The setup starts a test app with an offline socket and
 * imports the racing and user files. The test writes through the database of the first run and,
 * after the restart, reads through a newly fetched odds provider, which fills itself when it is
 * given the race date.
 */
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { createReadStream } from 'node:fs';
import { NgZone } from '@angular/core';
import { BehaviorSubject, NEVER } from 'rxjs';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { RACING_FILE, USER_FILE } from '#protocol/schema/index';
import { smallSeason } from '#server/season/small-season';
import { LastOdds } from '#app/model/last-odds';
import { LoggingService } from '#app/services/log-file.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { placeUserFile } from '#app/providers/data/user-data/user-file/whose-file';
import { Constants } from '#app/util/constants';
import { OddsChangeProvider } from './odds-engine';
import { OddsStore } from './odds-on-device';

let app: TestApp;
const season = smallSeason();

beforeAll(async () => {
  // Asking this server for the last odds rejects, so the odds that the test finds cannot have come
  // over the network.
  const offline = {
    connectionStatusSubject: new BehaviorSubject(false),
    reachable$: NEVER,
    isConnected: () => false,
    isReachable: () => false,
    systemLog: async () => true,
    getLastOddsChange: () => Promise.reject(new Error('offline')),
  };
  app = await startTestApp(
    OddsChangeProvider,
    { provide: OddsStore, useExisting: DbAtStart },
    { provide: WebSocketService, useValue: offline },
    {
      provide: NgZone,
      useValue: { run: (work: () => unknown) => work(), runOutsideAngular: (work: () => unknown) => work() },
    },
    { provide: LoggingService, useValue: { Log: async () => {} } },
    { provide: StartAgain, useValue: {} },
    { provide: CustomPlatformService, useValue: { pause: NEVER } },
  );
  await app.bridge.import(RACING_FILE, createReadStream(season.racing));
  await app.bridge.import(USER_FILE, createReadStream(season.user));
  await placeUserFile(app.bridge, String(app.stored.get(Constants.STORAGE_KEY_USER_ID)));
  // Silenced only once the imports are done, so that messages from a failing setup still show.
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {});
});
afterAll(async () => {
  vi.restoreAllMocks();
  await app.dispose();
});

it("finds the odds again after a restart, with the runners' names and the user's thresholds", async () => {
  const { db } = app;
  const races = await db.getRaceNum(season.today);
  // Times fall by one with the index, so the list is already newest first, the order expected
  // after the restart. Only the pair '1-4' gets 3 as its last argument.
  const moves = ['7', '3', '1-4'].map(
    (horse, i) => new LastOdds(horse, 40, -35, 62, 3, 200, season.now - i, i === 2 ? 3 : 1),
  );
  // Index 0 stays empty and index 1 is the second race, the one that racesOddsKeyRecords[1] is
  // checked for below.
  await db.saveToOddHistByRace([undefined, { odd: moves }], [[], [900, 0, 500]], 2);
  await db.saveLastOdds(races[1]!['RaceID'], [
    {
      RaceID: races[1]!['RaceID'],
      RaceNum: 2,
      Time: season.now,
      PoolType: 1,
      Horse: '1',
      Odd: 55,
      PrevOdd: 60,
      OddChange: -8,
      Colour: 0,
      BetMoney: 10,
      BetMoney10Min: 0,
      Prev10MinOdd: 0,
      OddChange10Min: 0,
      ColourPrev: 0,
      ColourPrev10Min: 0,
    },
  ]);
  // Saved as a positive 45 but read back as -45, since a drop is compared as a negative
  // percentage.
  await db.updateOddSettings({ OddDec: 45 }, 0);

  app.restart();
  const odds = app.get(OddsChangeProvider);
  await odds.updateRaceDate(season.today);
  expect(odds.raceIds).toEqual(races.map((race) => race['RaceID']));
  expect(odds.oddSettingDownLastMin).toBe(-45);
  expect(odds.racesOddsKeyRecords[1]!.odd.map(({ horse }) => horse)).toEqual(['7', '3', '1-4']);
  const [runner] = odds.racesOdds[1]!.oddW;
  // The saved row holds just the number '1', so the name must have been looked up among the race's
  // horses.
  expect(runner).toMatchObject({
    odd: 55,
    horseName1: (await app.db.getHorsesByRaceId(races[1]!['RaceID']))[0]!['HorseName'],
  });
});
