/*
 * Drives the link to the server through a `FakeSocket`, while the test plays server and network on
 * a fake clock. Typically a test connects, asks for final odds, then answers, drops or silences
 * the socket. The outcome is read from the replies, the alerts, the event bus and the list of
 * opened sockets. That list and the stored sign-in outlive a single test, so the setup empties the
 * one and whoever changes the other must restore it.
 */
import { NgZone } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic, type Topic } from '#app/providers/base/event-bus/topics';
import { Constants } from '#app/util/constants';
import { RestServiceV2 } from './commands-over-rest.service';
import { FakeSocket } from './testing/fake-socket';
import { WebSocketService } from './web-socket.service';

const { CLIENT_ERROR_CODE_ACCESS_DENIED, CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY } = Constants;
/**
 * Read at each `connectWS`, so a test can sign in someone else by changing an entry. The secret
 * holds `/` and `?` to show that it is escaped in the address.
 */
const stored: Record<string, unknown> = {
  [Constants.STORAGE_KEY_WEB_SOCKET_URL]: 'ws://localhost:8100',
  [Constants.STORAGE_KEY_USER_ID]: 42,
  [Constants.STORAGE_KEY_WEB_SECRET]: 'a/b?',
};

let service: WebSocketService;
let events: TempCustomEventService;
let rest: RestServiceV2;
let alerts: { subHeader?: string; dismiss: () => void }[];

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Has to come before the service is injected, whose `readyStateSubject` reads `WebSocket.CLOSED`
  // while it is built.
  FakeSocket.install();
  alerts = [];
  // An alert stays open until the test calls its `dismiss`: nothing else resolves the promise that
  // `onDidDismiss` returns.
  const create = async (options: object) => {
    let dismiss = () => {};
    const dismissed = new Promise<void>((resolve) => (dismiss = resolve));
    alerts.push({ ...options, dismiss });
    return { present: async () => undefined, onDidDismiss: () => dismissed };
  };
  const loading = { createCmdLoading: async () => true, dismissCmdLoading: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomStorageProvider, useValue: { get: (key: string) => stored[key] ?? null } },
      { provide: LoadingCtrlProvider, useValue: loading },
      { provide: AlertController, useValue: { create, getTop: async () => undefined } },
    ],
  });
  service = TestBed.inject(WebSocketService);
  events = TestBed.inject(TempCustomEventService);
  rest = TestBed.inject(RestServiceV2);
});

afterEach(() => {
  // Done while the clock is still fake, so that the timers to be stopped are the ones it made.
  service.destroy();
  service.stopWSConnectionCheckJob();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The socket is there as soon as `connectWS` returns, but while `FakeSocket.server` is "nothing"
 * only `accept` makes it usable.
 */
function connect(): FakeSocket {
  service.connectWS();
  FakeSocket.last.accept();
  return FakeSocket.last;
}

/** Requests whose outcome the test reads later. */
function ask(count = 1): Promise<PromiseSettledResult<unknown>[]> {
  // `allSettled` takes up rejections from the start, so a request that fails while time is
  // advanced does not count as unhandled.
  return Promise.allSettled(Array.from({ length: count }, () => service.getFinalOdds(3)));
}

const settle = () => vi.advanceTimersByTimeAsync(0);
const finalOdds = (reqId: number, payload: object) => ({
  command: Constants.WS_CODE_BROADCAST_FINAL,
  reqId,
  RaceCard: payload,
});
const count = (topic: Topic) => {
  const heard = vi.fn();
  events.subscribe(topic, heard);
  return heard;
};

it('opens the stored address for the signed-in user and numbers its requests from 0', async () => {
  const socket = connect();
  void ask(2);
  await settle();
  expect(socket.url).toBe(`ws://localhost:8100/s${Constants.VERSION}/42/a%2Fb%3F`);
  expect(JSON.stringify(socket.sent[0])).toMatch(
    /^\{"command":\d+,"seq":1,"reqId":0,"RaceCard":\{"raceNum":3\}\}$/,
  );
  expect(socket.sent[1].reqId).toBe(1);
  expect(service.createWSReq(1202, null, 5)).toEqual({ clientEvent: { command: 1202, seq: 1, reqId: 5 } });
});

it('gives each waiting request its own reply, whatever their order', async () => {
  const socket = connect();
  const replies = ask(3);
  await settle();
  // Number 9 was never given out, so its reply must reach nobody. The `result: false` of number 1
  // rejects the second request alone.
  socket.say(finalOdds(2, { result: true, name: 'third' }));
  socket.say(finalOdds(9, { result: true, name: 'nobody' }));
  socket.say(finalOdds(0, { result: true, name: 'first' }));
  socket.say(finalOdds(1, { result: false, code: 'refused' }));
  await settle();
  // `send` awaits the alert for the refused reply before it rejects, so `replies` could not settle
  // while that alert is open.
  alerts[0].dismiss();
  expect(await replies).toMatchObject([
    { value: { name: 'first' } },
    { reason: { code: 'refused' } },
    { value: { name: 'third' } },
  ]);
});

it('fails every waiting request with one notice and one sign-out when access is denied', async () => {
  const signOuts = count('ws:forceLogoutHandler');
  const socket = connect();
  const replies = ask(3);
  await settle();
  socket.say({ command: Constants.WS_CODE_ACCESS_DENIED });
  // Both messages schedule `endSignIn`. The first call sets `loggedOutPopUpShown`, at which the
  // second returns.
  socket.say({ command: Constants.WS_CODE_FORCE_LOGOUT });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await replies).toMatchObject(Array(3).fill({ reason: CLIENT_ERROR_CODE_ACCESS_DENIED }));
  expect(alerts).toHaveLength(1);
  expect(signOuts).toHaveBeenCalledTimes(1);
  expect(FakeSocket.opened).toHaveLength(1);
});

it('finds a socket whose traffic is silently dropped, and no longer hears it', async () => {
  const dead = connect();
  const replies = ask();
  await vi.advanceTimersByTimeAsync(35_000);
  expect(dead.sent.at(-1)?.command).toBe(Constants.WS_CODE_PING_REQUEST);
  expect(dead.closedWith).toBeDefined();
  expect(FakeSocket.opened).toHaveLength(2);
  expect(await replies).toMatchObject([{ reason: expect.any(String) }]);

  FakeSocket.last.accept();
  expect(service.isConnected()).toBe(true);
  expect(dead.onmessage).toBeNull();
  // It opens, but that a server answers behind it is still to be heard.
  expect(service.isReachable()).toBe(false);
  expect(FakeSocket.last.sent.at(-1)?.command).toBe(Constants.WS_CODE_PING_REQUEST);
  FakeSocket.last.say({ command: Constants.WS_CODE_PING_RESPONSE, reqId: 1, PingResult: { result: true } });
  expect(service.isReachable()).toBe(true);
});

it('keeps a quiet socket whose server answers the ping', async () => {
  const socket = connect();
  // This makes 105 seconds, three times what the silent socket above was given. With one ping a
  // round and nothing else asked, the pings take the numbers 0 to 4.
  for (let i = 0; i < 5; i++) {
    await vi.advanceTimersByTimeAsync(21_000);
    socket.say({ command: Constants.WS_CODE_PING_RESPONSE, reqId: i, PingResult: { result: true } });
  }
  expect(FakeSocket.opened).toHaveLength(1);
  expect(service.connectionStatusSubject.value).toBe(true);
});

it('works over REST while the server refuses the socket, and comes back by itself', async () => {
  const modes = vi.fn();
  events.subscribe('connectionService:change', modes);
  // Sets the status as well, since in REST mode `isConnected` is just the value of this subject.
  const send = vi.spyOn(rest, 'send').mockImplementation(async () => {
    rest.connectionStatusRestSubject.next(true);
    return { result: true, returnInfo: 'over REST' };
  });
  const lost = connect();
  // Gives the socket some traffic before it is lost. `connectFailed` starts the check at the third
  // failure for a connection that has worked, at the first for another.
  lost.say({ command: Constants.WS_CODE_BROADCAST_RADIO });
  const waiting = ask(2);
  await settle();

  FakeSocket.server = 'refuses';
  lost.drop();
  await vi.advanceTimersByTimeAsync(180_000);
  expect(await waiting).toMatchObject(Array(2).fill({ reason: CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY }));
  expect(await ask()).toMatchObject([{ value: { returnInfo: 'over REST' } }]);
  expect(send).toHaveBeenLastCalledWith({ raceNum: 3 }, expect.any(Number), expect.any(Number), true, false);
  // The first value tells of the socket alone, the second of whichever road is in use.
  expect([service.connectionStatusSubject.value, service.isConnected()]).toEqual([false, true]);

  FakeSocket.server = 'opens';
  await vi.advanceTimersByTimeAsync(21_000);
  expect([service.connectionStatusSubject.value, service.isConnected()]).toEqual([true, true]);
  expect(modes.mock.calls).toEqual([[false], [true]]);
  expect(alerts).toHaveLength(1);
});

it('cannot reach the server over REST before it has answered there', async () => {
  let answer = () => {};
  vi.spyOn(rest, 'send').mockImplementation(async () => {
    // Holds back the answer to the ping that `modeChecked` sends on entering REST mode. Until it
    // comes, the REST status stays false.
    await new Promise<void>((resolve) => (answer = resolve));
    rest.connectionStatusRestSubject.next(true);
    return { result: true };
  });
  FakeSocket.server = 'refuses';
  service.connectWS();
  await vi.advanceTimersByTimeAsync(30_000);
  expect([service.isConnectedToWebSocket, service.isReachable()]).toEqual([false, false]);
  answer();
  await settle();
  expect(service.isReachable()).toBe(true);
});

it('says that the server can be reached when that begins, and not with each answer over REST', async () => {
  FakeSocket.server = 'refuses';
  service.connectWS();
  await vi.advanceTimersByTimeAsync(30_000);
  const reachable = vi.fn();
  service.reachable$.subscribe(reachable);
  const answers = rest.connectionStatusRestSubject;
  // The server becomes reachable twice here, at the first and the fifth value.
  // `distinctUntilChanged` drops the repeats and `filter` the change to false.
  for (const isAnswered of [true, true, false, false, true, true]) answers.next(isAnswered);
  expect([service.isConnectedToWebSocket, reachable.mock.calls.length]).toEqual([false, 2]);
});

it('stays in socket mode without a network and reconnects at once when it is back', async () => {
  connect();
  // Comes before the drop, so that the connects that fail from then on find the network already
  // gone.
  window.dispatchEvent(new Event('offline'));
  FakeSocket.server = 'refuses';
  FakeSocket.last.drop();
  await vi.advanceTimersByTimeAsync(120_000);
  expect([service.isConnectedToWebSocket, service.connectionStatusSubject.value]).toEqual([true, false]);
  const tries = FakeSocket.opened.length;
  window.dispatchEvent(new Event('online'));
  // The clock is not advanced in between: the network event itself calls `open`, without waiting
  // for the next scheduled try.
  expect(FakeSocket.opened.length).toBe(tries + 1);
});

it('opens every socket outside the zone, where a frame has no page looked through', () => {
  // Entered on purpose, as test code runs outside the zone anyway and would prove nothing. The
  // drop leaves the connection reconnecting, so that `online` opens a second socket by the other
  // path.
  TestBed.inject(NgZone).run(() => {
    connect().drop();
    window.dispatchEvent(new Event('online'));
  });
  expect(FakeSocket.opened.filter(({ isInAngularZone }) => isInAngularZone)).toEqual([]);
});

it('sends what is asked during a reconnect when the socket is back', async () => {
  connect().say({ command: Constants.WS_CODE_BROADCAST_RADIO });
  FakeSocket.last.drop();
  const asked = ask();
  await vi.advanceTimersByTimeAsync(2_000);
  FakeSocket.last.accept();
  await settle();
  // `send` waits in `roadOpens` before it takes a number, so the request leaves once, as number 0.
  expect(FakeSocket.last.sent).toHaveLength(1);
  FakeSocket.last.say(finalOdds(0, { result: true }));
  expect(await asked).toMatchObject([{ status: 'fulfilled' }]);
});

it('does not send in the name of the next member what the last one asked during a reconnect', async () => {
  connect();
  FakeSocket.last.drop();
  // Must be asked before the id changes: `roadOpens` notes the user at its start and compares when
  // a road is open again.
  const asked = ask();
  service.destroy('logout');
  stored[Constants.STORAGE_KEY_USER_ID] = 43;
  // Later tests read the same entry, so it is put back even when an expectation fails.
  onTestFinished(() => void (stored[Constants.STORAGE_KEY_USER_ID] = 42));
  const { sent } = connect();
  expect(await asked).toMatchObject([{ status: 'rejected' }]);
  expect(sent).toHaveLength(0);
});

it('opens no socket while the app is in the background', async () => {
  const socket = connect();
  service.destroy('pause');
  window.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(300_000);
  expect([socket.closedWith, service.paused, FakeSocket.opened.length]).toEqual([[1000, 'pause'], true, 1]);
});

it('stays in socket mode when the app goes to the background while it looks for the server', async () => {
  connect().drop();
  await vi.advanceTimersByTimeAsync(1000);
  service.destroy('pause');
  const tries = FakeSocket.opened.length;
  await vi.advanceTimersByTimeAsync(300_000);
  expect([service.isConnectedToWebSocket, FakeSocket.opened.length]).toEqual([true, tries]);
});

it('goes on telling broadcasts after one that cannot be read, and hands on binary frames whole', () => {
  const radio = count(BroadcastTopic.Radio);
  const odds = count(BroadcastTopic.OddsFrame);
  const final = count(BroadcastTopic.Final);
  const socket = connect();
  // The error ends the stream of broadcasts and `retry` subscribes anew, so the good message
  // further down is still heard.
  socket.say({ command: Constants.WS_CODE_BROADCAST_RADIO, Error: 'no' });
  // `JSON.stringify` leaves out `undefined`, so this arrives as `{}`, a message without a
  // `clientEvent`.
  socket.say(undefined);
  socket.say({ command: Constants.WS_CODE_BROADCAST_RADIO, Radio: { result: true } });
  // Has a `reqId`, so it is a reply that nobody waits for and must not be published. The next one
  // has none and counts as a broadcast.
  socket.say(finalOdds(7, { result: true }));
  socket.say({ command: Constants.WS_CODE_BROADCAST_FINAL, RaceCard: { raceNum: 3 } });
  socket.frame(Uint8Array.of(1, 2, 3));
  expect(radio.mock.calls).toEqual([[{ result: true }]]);
  expect(odds.mock.calls).toEqual([[Uint8Array.of(1, 2, 3)]]);
  expect(final.mock.calls).toEqual([[{ raceNum: 3 }]]);
});
