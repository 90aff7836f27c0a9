/*
 * Tests the strip by what a user would see: popups, scrolling notices and the status line.
 * `render` builds it on the real event bus, with fakes for the link, the storage, the database and
 * the dialogs. A test then publishes topics or moves the subjects of the link, advances the fake
 * clock and reads the text on screen. The set of popups and the stored values are shared by the
 * whole file and emptied before each test.
 */
import { TestBed } from '@angular/core/testing';
import { LoadingController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  ClientDbOperationProvider,
  HANDLING_USER_PROFILE_STATUS,
} from '#app/providers/data/user-data/user-file/preparation-steps';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic, type Topic } from '#app/providers/base/event-bus/topics';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DayOnScreen } from '#app/providers/races/day-on-screen/day-on-screen';
import { TrackworkFileProvider } from '#app/providers/data/racing-data/trackwork/older-trackwork-file';
import { LoggingService } from '#app/services/log-file.service';
import { RestServiceV2 } from '#app/services/commands-over-rest.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { FloatingBarComponent } from './status-strip.component';

/** What the popups on screen say. */
let popups: Set<{ message: string; backdropDismiss: boolean }>;
/**
 * The fake storage looks in here at each `get` and answers null for a missing key.
 */
const stored = new Map<string, unknown>();
const download = vi.fn();
/**
 * The usual answer names no race, which stands for a day without changes. A test that wants some
 * queues an answer with `mockResolvedValueOnce`, which serves a single call.
 */
const changes = vi.fn(async () => 'Changes in race ');

function render() {
  const create = async ({ message, backdropDismiss }: { message: string; backdropDismiss: boolean }) => {
    // The set holds this very object. A popup that is given a new message in place therefore shows
    // it here without a second entry.
    const popup = {
      message,
      backdropDismiss,
      // Only a presented popup counts as on screen; one that was merely created doesn't.
      present: async () => void popups.add(popup),
      dismiss: async () => popups.delete(popup),
    };
    return popup;
  };
  const link = {
    isOffline: new BehaviorSubject(false),
    isSilent: new BehaviorSubject(false),
    connectionStatusSubject: new BehaviorSubject(true),
  };
  const connectionStatusRestSubject = new BehaviorSubject(false);
  // Worked out anew at each call: with the network there, either the socket or the REST connection
  // is enough.
  const isReachable = () =>
    !link.isOffline.value && (link.connectionStatusSubject.value || connectionStatusRestSubject.value);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      {
        provide: DbAtStart,
        useValue: { getRaceChangeRecords: changes, getLatestRaceDate: async () => '2026-01-14' },
      },
      { provide: LoadingController, useValue: { create } },
      { provide: WebSocketService, useValue: { ...link, isReachable } },
      { provide: RestServiceV2, useValue: { connectionStatusRestSubject } },
      { provide: LoggingService, useValue: { enableLogging: true } },
      { provide: CustomStorageProvider, useValue: { get: (key: string) => stored.get(key) ?? null } },
      { provide: TrackworkFileProvider, useValue: { downloadTrackwork: download, downloadMissing: vi.fn() } },
    ],
  });
  const bar = TestBed.createComponent(FloatingBarComponent);
  const read = (part: string) => {
    // Without this the text would be that of the last rendering. Null means that there is no such
    // element.
    bar.detectChanges();
    return bar.nativeElement.querySelector(part)?.textContent.trim() ?? null;
  };
  const events = TestBed.inject(TempCustomEventService);
  // The payload's type hangs on the topic. The cast lets a test send only the fields it needs.
  const publish = (topic: Topic, payload?: unknown) => events.publish<Topic>(topic, payload as never);
  return { bar, link, rest: connectionStatusRestSubject, read, publish };
}

const shown = async (milliseconds = 0) => {
  // The async variant also lets promises settle, so even 0 ms has a use: a popup opens only after
  // several of them. Two popups would come out joined by a comma, so a match with one text also
  // proves that there is just one.
  await vi.advanceTimersByTimeAsync(milliseconds);
  return [...popups].map(({ message }) => message).join();
};

beforeEach(() => {
  // Must come before `render`, so that the timers of the strip are fake from the start.
  vi.useFakeTimers();
  popups = new Set();
  stored.clear();
});
afterEach(async () => {
  vi.useRealTimers();
  // After new data the strip fetches the code for the trackwork.
  await vi.dynamicImportSettled();
  // A static setting, which resetting the test bed doesn't undo; the next test would start signed
  // in.
  Constants.setIsLoggedIn(false);
});

it('has one popup for all work, and closes it a second after the work when the user data is ready', async () => {
  const { publish } = render();
  // Progress that is already complete must not open a popup.
  publish('finesse:updateProgress', { percentage: '100' });
  expect(await shown()).toBe('');
  publish('db:changeDb', { percentage: 0 });
  expect(await shown()).toBe('changingDb 0%');
  const mayBeLeft = () => [...popups].some(({ backdropDismiss }) => backdropDismiss);
  expect(mayBeLeft()).toBe(false);
  // One kind of work ends while another stands at 30%. The 2000 ms that follow are twice the last
  // look, so a popup closed by mistake would be gone by then.
  publish('finesse:updateProgress', { percentage: '30' });
  publish('db:completed');
  expect(await shown(2000)).toBe('updatingFinesse: 30%');
  expect(mayBeLeft()).toBe(true);
  const ready = TestBed.inject(ClientDbOperationProvider);
  ready.setHandlingUSerProfileStatus(HANDLING_USER_PROFILE_STATUS.COMPLETED, '');
  publish('finesse:completed');
  // 900 ms and then 100 more take the last look of 1000 ms from both sides.
  expect(await shown(900)).not.toBe('');
  expect(await shown(100)).toBe('');
});

// The number is the time until the popup must be gone: 1000 ms after an end that was announced,
// 20,000 ms after the last word of work that says nothing more, and none at all when the sign-in
// ends.
it.each<[string, Topic, Topic, number]>([
  ['a failed change of data', 'db:changeDb', 'db:changeDbCompleted', 1000],
  ['work that fell silent', 'recoverFromLocalDb:updateProgress', 'db:updating', 20_000],
  ['the end of the sign-in', 'clientDbRepair:repairClientDb', 'ws:forceLogoutHandler', 0],
])('does not lock the app after %s', async (_, begin, end, wait) => {
  const { publish } = render();
  publish(begin, { percentage: 40 });
  // Otherwise a popup that never opened would pass the test, too.
  expect(await shown()).not.toBe('');
  publish(end);
  expect(await shown(wait)).toBe('');
});

// The reader's own language comes first, and the plain `text` steps in where a notice has none for
// it.
it.each([
  ['ZH_TW', { text: 'Hello', text_ZH_TW: '你好', text_ZH_CN: '你好吗' }, '你好'],
  ['ZH_CN', { text: 'Hello', text_ZH_TW: '你好', text_ZH_CN: '' }, 'Hello'],
  ['EN', { text: 'Hello', text_ZH_TW: '你好' }, 'Hello'],
])('scrolls a notice once, for a reader of %s %o as %s', async (language, notice, text) => {
  stored.set(Constants.STORAGE_KEY_LANG, language);
  const { bar, read, publish } = render();
  publish(BroadcastTopic.Notice, notice);
  expect(read('.marquee-text')).toBe(text);
  // jsdom runs no CSS animations, so the test itself reports the end of the run.
  bar.nativeElement.querySelector('.floatingBarContainer').dispatchEvent(new Event('animationend'));
  await vi.advanceTimersByTimeAsync(10);
  expect(read('.marquee-text')).toBeNull();
});

it('runs notices that come together one after the other', async () => {
  const { bar, read, publish } = render();
  for (const text of ['Late start', 'New rider', 'Scratched']) publish(BroadcastTopic.Notice, { text });
  const ran: unknown[] = [];
  // An element that has run its way does not run again.
  const elements = new Set();
  // Each round ends one run and reads the next text, until no strip is left.
  for (let text = read('.marquee-text'); text; text = read('.marquee-text')) {
    ran.push(text);
    const strip = bar.nativeElement.querySelector('.floatingBarContainer');
    elements.add(strip);
    strip.dispatchEvent(new Event('animationend'));
    // The next notice comes with a timer, not at once, so the clock has to move.
    await vi.advanceTimersByTimeAsync(1);
  }
  expect(ran).toEqual(['Late start', 'New rider', 'Scratched']);
  // A set counts an element once, so a strip used twice would give less than three.
  expect(elements.size).toBe(3);
});

it('takes all notices away with one that has no text, and runs the next', () => {
  const { read, publish } = render();
  // When the last one comes, the first notice is on screen and the second still waits: both have
  // to go.
  for (const text of ['Late start', 'New rider', '']) publish(BroadcastTopic.Notice, { text });
  expect(read('.marquee-text')).toBeNull();
  publish(BroadcastTopic.Notice, { text: 'Scratched' });
  expect(read('.marquee-text')).toBe('Scratched');
});

it.each([
  ['another one', [{ text: 'Late start' }, { text: 'New rider' }]],
  ['its next run', [{ text: 'Late start', recursive: true }]],
])('takes them away also in the moment between a notice and %s', async (_, notices) => {
  const { bar, read, publish } = render();
  for (const notice of notices) publish(BroadcastTopic.Notice, notice);
  // Called only for its change detection, which puts the strip there for the event.
  read('.marquee-text');
  bar.nativeElement.querySelector('.floatingBarContainer').dispatchEvent(new Event('animationend'));
  // No time has passed since the end of the run, so the next one is due but not yet shown. It has
  // to be called off as well.
  publish(BroadcastTopic.Notice, { text: '' });
  await vi.advanceTimersByTimeAsync(1);
  expect(read('.marquee-text')).toBeNull();
});

it('repeats a recursive notice ten times, later ones eleven times', async () => {
  const { bar, read, publish } = render();
  const runs = async () => {
    publish(BroadcastTopic.Notice, { text: 'Hello', recursive: true });
    let count = 0;
    while (read('.marquee-text')) {
      count++;
      bar.nativeElement.querySelector('.floatingBarContainer').dispatchEvent(new Event('animationend'));
      await vi.advanceTimersByTimeAsync(1);
    }
    return count;
  };
  // The items are evaluated in order, so the second series starts on the same strip after the
  // first has ended.
  expect([await runs(), await runs()]).toEqual([10, 11]);
});

it('says since when the link is lost, but not for a moment without it', async () => {
  Constants.setIsLoggedIn(true);
  const { link, rest, read } = render();
  link.connectionStatusSubject.next(false);
  // Two seconds without the link are too short to be told, even with four more after its return.
  // The four seconds in a row further down are enough.
  await vi.advanceTimersByTimeAsync(2000);
  link.connectionStatusSubject.next(true);
  await vi.advanceTimersByTimeAsync(4000);
  expect(read('.red')).toBeNull();
  link.connectionStatusSubject.next(false);
  await vi.advanceTimersByTimeAsync(4000);
  expect(read('.red')).toContain('--');
  // The socket is still down here: the REST connection alone takes the warning away.
  rest.next(true);
  await vi.advanceTimersByTimeAsync(4000);
  expect(read('.red')).toBeNull();
});

it('says at once that there is no network, and keeps that until a road is open again', async () => {
  Constants.setIsLoggedIn(true);
  const { link, read } = render();
  link.isOffline.next(true);
  // The clock has not moved since the network went, so this warning knows no delay.
  expect(read('.red')).toContain('disconnected');
  link.isOffline.next(false);
  // The fake link is reachable again at this point, yet the warning goes only after a while.
  expect(read('.red')).toContain('disconnected');
  await vi.advanceTimersByTimeAsync(4000);
  expect(read('.red')).toBeNull();
});

it('names the races with changes on pages of their day, and nothing without them', async () => {
  Constants.setIsLoggedIn(true);
  const { publish, read } = render();
  const onScreen = vi.spyOn(TestBed.inject(DayOnScreen), 'day', 'get').mockReturnValue('2026-01-14');
  const status = async () => {
    // Makes the strip ask for the changes again; the step of 0 ms lets the answer arrive.
    publish('db:completed');
    await vi.advanceTimersByTimeAsync(0);
    return read('.status');
  };
  expect(await status()).not.toContain('Changes');
  changes.mockResolvedValueOnce('Changes in race 2, 7');
  expect(await status()).toContain('Changes in race 2, 7');
  onScreen.mockReturnValue('2026-01-11');
  // Nothing was published since the races were named: the change of day alone hides them.
  expect(read('.status')).not.toContain('Changes');
  onScreen.mockReturnValue('2026-01-14');
  // The queued answer is used up, so this one names no race, and the former races must not linger.
  expect(await status()).not.toContain('Changes');
});

it('names them on a small tablet, too, that is turned on its side', async () => {
  Constants.setIsLoggedIn(true);
  const { read } = render();
  const responsive = TestBed.inject(ResponsiveProvider);
  vi.spyOn(TestBed.inject(DayOnScreen), 'day', 'get').mockReturnValue('2026-01-14');
  changes.mockResolvedValueOnce('Changes in race 2');
  // Turns the present answer round, whatever it is at the width of the test, so that the layout is
  // sure to change.
  vi.spyOn(responsive, 'isMobile').mockReturnValue(!responsive.isMobile());
  // No database event is published here: the turn alone has to bring the names.
  responsive.updateCurrentScreenWidth(1024);
  await vi.advanceTimersByTimeAsync(0);
  expect(read('.status')).toContain('Changes in race 2');
});
