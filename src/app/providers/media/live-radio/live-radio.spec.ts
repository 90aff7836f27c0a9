/*
 * Runs the radio against a fake player, a fake address request and a hand-driven connection, all
 * on fake timers. `heard` stands for the one open stream: opening sets it and releasing clears it,
 * so undefined means silence. Tests move the stream through its states by hand, push new addresses
 * over the event bus and advance the clock to reach the retries. The count of `log` calls shows
 * how often playing was newly reported.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, defer, Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AudioPlayer, type AudioState } from '#app/platform/media/audio-player';
import { WebSocketService } from '#app/services/web-socket.service';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { LiveRadioProvider, STREAMING_STATUS } from './live-radio';

const { LOADING_PLAY, PLAYING, PAUSED, DISABLED, READY } = STREAMING_STATUS;

/** What is heard: the last opened address and its states. */
let heard: { address: string; states: Subject<AudioState> } | undefined;
let answers: (string | Error)[];
let radio: LiveRadioProvider;
const connection = new BehaviorSubject(true);
const log = vi.fn(async () => {});
const server = { connectionStatusSubject: connection, logLiveStreaming: log, paused: false };
/**
 * Answers are used up in order and the last one stays, so a single entry serves any number of
 * requests. An `Error` makes the request fail.
 */
const fetched = vi.fn(async () => {
  const answer = answers.length > 1 ? answers.shift()! : answers[0]!;
  if (answer instanceof Error) throw answer;
  return { url: answer };
});
/**
 * The address travels as JSON inside the message; an undefined one drops out and leaves `{}`.
 */
const push = (url?: string) =>
  TestBed.inject(TempCustomEventService).publish(BroadcastTopic.Radio, {
    result: true,
    returnInfoJson: JSON.stringify({ url }),
  });
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

beforeEach(async () => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
  answers = ['https://radio.example/1'];
  const openStream = (address: string) => {
    const states = new Subject<AudioState>();
    heard = { address, states };
    // The provider releases the old stream before it opens the next. The other way round, this
    // would wipe out the new one.
    return { states, play: async () => {}, release: () => (heard = undefined) };
  };
  // `defer` calls `fetched` anew for each subscription, so every request takes its own answer.
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpClient, useValue: { get: () => defer(fetched) } },
      { provide: AudioPlayer, useValue: { openStream } },
      { provide: FirstPaint, useValue: { done: Promise.resolve() } },
      { provide: WebSocketService, useValue: server },
    ],
  });
  radio = TestBed.inject(LiveRadioProvider);
  // No time passes, but pending promises run: the first address is known before a test begins.
  await seconds(0);
});
afterEach(() => void vi.useRealTimers());

it('plays, says so once when sound comes, and moves with the stream', () => {
  expect([radio.status, heard]).toEqual([READY, undefined]);
  push('https://radio.example/2');
  expect(heard).toBeUndefined();
  radio.playerPlay();
  expect([radio.status, heard?.address]).toEqual([LOADING_PLAY, 'https://radio.example/2']);
  // The second "playing" follows a gap in the stream, not a new start, so it is not logged.
  for (const state of ['loading', 'playing', 'loading', 'playing'] as const) heard!.states.next(state);
  expect([radio.status, log.mock.calls.length]).toEqual([PLAYING, 1]);
  push('https://radio.example/3');
  expect(heard?.address).toBe('https://radio.example/3');
  heard!.states.next('playing');
  expect([radio.status, log.mock.calls.length]).toEqual([PLAYING, 2]);
});

// Losing the address also ends the wish to listen, so the next one makes the radio ready but does
// not start it.
it.each([undefined, '', 'javascript:alert(1)'])(
  'is off when the address is %o, until there is one',
  (url) => {
    radio.playerPlay();
    push(url);
    expect([radio.status, heard]).toEqual([DISABLED, undefined]);
    push('https://radio.example/2');
    expect([radio.status, heard]).toEqual([READY, undefined]);
  },
);

// Tries are timed from the last one, not from the failure. The first failure at 0 s leads to tries
// at 10 s, which fails, and at 20 s, which opens the stream. That stream breaks at 24 s, so the
// next try is due after 20 + 10 - 24 = 6 s.
it('tries a broken stream again every ten seconds, wherever it is by then', async () => {
  radio.playerPlay();
  heard!.states.next('playing');
  answers = [new Error('no network'), 'https://radio.example/1', 'https://radio.example/2'];
  heard!.states.next('failed');
  expect(radio.status).toBe(PAUSED);
  // While a retry is pending, pushed addresses are ignored; the retry asks for itself.
  push('https://radio.example/9');
  fetched.mockClear();
  await seconds(9);
  expect(fetched).toHaveBeenCalledTimes(0);
  await seconds(1);
  expect([fetched.mock.calls.length, heard]).toEqual([1, undefined]);
  await seconds(10);
  expect(heard?.address).toBe('https://radio.example/1');
  await seconds(4);
  heard!.states.next('failed');
  await seconds(6);
  expect(heard?.address).toBe('https://radio.example/2');
  heard!.states.next('playing');
  // The stream opened at 20 s never played, so only the first and the last one are logged.
  expect([radio.status, log.mock.calls.length]).toEqual([PLAYING, 2]);
  radio.playerPause();
  await seconds(60);
  expect([radio.status, heard, fetched.mock.calls.length]).toEqual([PAUSED, undefined, 3]);
});

it('falls silent when the link breaks, not when the app in the background lets go of it', () => {
  radio.playerPlay();
  heard!.states.next('playing');
  // A link that closes while the server is marked as paused does not stop the sound.
  server.paused = true;
  connection.next(false);
  expect(radio.status).toBe(PLAYING);
  server.paused = false;
  connection.next(true);
  connection.next(false);
  expect([radio.status, heard]).toEqual([PAUSED, undefined]);
  // The break counted as a pause, so a returning link does not start the radio again.
  connection.next(true);
  expect(heard).toBeUndefined();
});
