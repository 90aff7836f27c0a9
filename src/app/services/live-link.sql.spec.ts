/*
 * Runs the app's socket service and odds engine against a real server in the same process, with
 * stubs for the rest of the app. The setup prepares the season, starts the server, signs in and
 * hands the result to the app through its storage. Both tests share that one link, and their order
 * counts: the second signs out the connection that the first has opened.
 */
import '@angular/compiler';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Injector, NgZone } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { NEVER, Subject } from 'rxjs';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { WebSocket as NodeSocket } from 'ws';
import { closeAccount } from '#server/accounts/accounts';
import { SEASON_FILES } from '#server/season/server-tables';
import { type RunningServer } from '#server/start-server';
import { Database } from '#server/store/database';
import { makeLeastSeason, NOON } from '#server/testing/least-season';
import { signIn, startTestServer } from '#server/testing/test-client';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { NetworkStatus } from '#app/platform/device/network-status';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { OddsStore } from '#app/providers/odds/odds-engine/odds-on-device';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { LoginStatus } from '#app/util/enums/index';
import { LoggingService } from './log-file.service';
import { RestServiceV2 } from './commands-over-rest.service';
import { WebSocketService } from './web-socket.service';

let running: RunningServer;
let app: Injector;
let seasonFolder: string;

/** The link and the odds engine of the app against a real server that plays the last minutes before a race. */
beforeAll(async () => {
  seasonFolder = makeLeastSeason(mkdtempSync(join(tmpdir(), 'raceday-odds-')));
  const season = new Database(join(seasonFolder, SEASON_FILES.server));
  // Without a WHERE clause, each race gets the same pools, whatever the season was made with.
  season.exec(`UPDATE OddsRace SET WinPool = 1e7, PlacePool = 1e7, QuinellaPool = 1e7, QuinellaPlacePool = 1e7,
    ForecastPool = 1e6`);
  // Every runner's win odds go from 30 to 20 and the place odds from 15 to 12, so there is
  // something to move. Clearing ScratchedTime keeps all runners in the race.
  season.exec(`UPDATE OddsRunner SET WinChance = 0.5, OpenWin = 30, FinalWin = 20, OpenPlace = 15, FinalPlace = 12,
    WinRanking = 1, PlaceRanking = 1, ScratchedTime = NULL`);
  season.close();
  const began = Date.now();
  // The server's clock starts 120 seconds before NOON and runs at normal speed: three seconds into
  // the test it stands at 117 seconds before.
  const now = () => NOON - 120_000 + Date.now() - began;
  running = await startTestServer({ seasonFolder, now });
  const user = await signIn(running.url);
  const stored: Record<string, string> = {
    [Constants.STORAGE_KEY_USER_ID]: user.id,
    [Constants.STORAGE_KEY_WEB_SECRET]: user.webSecret,
    [Constants.STORAGE_KEY_WEB_SOCKET_URL]: user.webSocketUrl,
  };
  // `SocketConnection` takes WebSocket from the global scope, so the stub must stand before the
  // first connect.
  vi.stubGlobal('WebSocket', NodeSocket);
  const run = (work: () => unknown) => work();
  // The dismissal never comes: once `ServerAlerts` has shown this alert, its `showing` stays true
  // and later ones are dropped.
  const alert = { present: async () => {}, onDidDismiss: () => new Promise(() => {}) };
  // The Proxy answers whatever method the engine calls on its store with an empty list, so no odds
  // come from the device.
  app = Injector.create({
    providers: [
      WebSocketService,
      OddsChangeProvider,
      TempCustomEventService,
      { provide: StartAgain, useValue: {} },
      { provide: CustomPlatformService, useValue: { pause: NEVER } },
      { provide: OddsStore, useValue: new Proxy({}, { get: () => async () => [] }) },
      { provide: NgZone, useValue: { run, runOutsideAngular: run } },
      { provide: CustomStorageProvider, useValue: { get: (key: string) => stored[key] ?? null, set() {} } },
      {
        provide: LoadingCtrlProvider,
        useValue: { createCmdLoading: async () => true, dismissCmdLoading() {} },
      },
      { provide: LoggingService, useValue: { Log: async () => {} } },
      { provide: RestServiceV2, useValue: { signedOut$: NEVER, connectionStatusRestSubject: new Subject() } },
      { provide: NetworkStatus, useValue: { changes: NEVER, isOnline: true } },
      { provide: DeviceFacts, useValue: { platform: 'browser' } },
      { provide: AlertController, useValue: { create: async () => alert } },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
    ],
  });
});

afterAll(async () => {
  // The link ends before its server does, and the folder goes last because the server's database
  // lies in it.
  app.get(WebSocketService).destroy();
  await running.close();
  rmSync(seasonFolder, { recursive: true });
});

it('shows moving odds, also after every connection was cut', async () => {
  const [link, odds] = [app.get(WebSocketService), app.get(OddsChangeProvider)];
  // The race is set by hand, and before `setRaceIDs`, since no race card is loaded here.
  odds.races = [{ RaceID: 71, RaceNum: 1, RaceDateTime: '2026-12-23 12:00:00', IsOver: 0 }];
  odds.setRaceIDs();
  odds.loginStatus = LoginStatus.Completed;
  odds.subscribeOddsEvent();
  link.connectWS();
  // The bound is fixed when `hasNewOdds` is called, while the returned function reads the time
  // afresh at each retry of `waitFor`.
  const hasNewOdds = (since: number) => () => expect(odds.oddsTimes[0]).toBeGreaterThan(since);
  await vi.waitFor(hasNewOdds(0));
  expect(odds.racesOdds[0].oddW.map(({ odd }) => odd > 0)).toEqual([true, true]);
  expect(odds.racesOdds[0].oddFCT).toHaveLength(2);

  running.server.sockets.breakAll();
  // The closed state is brief: after a working socket `failures` is 0, so the next attempt follows
  // within 250 to 500 milliseconds. `waitFor` looks every 50 by default.
  await vi.waitFor(() => expect(link.isConnected()).toBe(false));
  // No `connectWS` here: the link has to come back by itself, and odds later than the last ones
  // before this wait prove that it did.
  await vi.waitFor(hasNewOdds(odds.oddsTimes[0]));
  // Requests must work on the new socket too, not just broadcasts.
  expect(await link.getFinalOdds(1)).toMatchObject({ result: true, raceNum: 1 });
});

it('ends when the account is signed in elsewhere, and hears later that it was closed', async () => {
  const signOut = vi.fn();
  const link = app.get(WebSocketService);
  // Subscribed before the second sign-in, or the event could pass unheard.
  app.get(TempCustomEventService).subscribe('ws:forceLogoutHandler', signOut);
  const { id } = await signIn(running.url);
  await vi.waitFor(() => expect(signOut.mock.calls).toEqual([[{ isAccountClosed: false }]]));
  // Signing out must also stop the reconnecting, unlike the cut in the test above.
  expect(link.isConnected()).toBe(false);

  // Closed in the database while the link is down, so the app can learn of it only by connecting
  // again.
  closeAccount(running.server.db, Number(id));
  link.connectWS();
  // The first sign-out is still among the recorded calls, so only the last one is compared.
  await vi.waitFor(() => expect(signOut).toHaveBeenLastCalledWith({ isAccountClosed: true }));
});
