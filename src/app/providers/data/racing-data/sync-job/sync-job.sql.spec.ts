/*
 * Drives the sync job against a test server and judges it by the topics on the event bus, the
 * alerts shown and the racing data afterwards. The setup downloads a racing file and completes one
 * pass, then forgets the topics so far, so a test starts from current data. From there a test
 * publishes something on the server, starts a pass directly or through the job, and waits for its
 * topics. Tests that start the job also stop it, as it would go on repeating.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { setRaceNow } from '#app/util/helpers/clock';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { SyncDbManagerProvider } from './sync-job';

let app: TestApp;
let sync: SyncDbManagerProvider;
/** Headers of the alerts shown, and what the user answers. */
let shown: string[];
let answer: string;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  [shown, answer] = [[], 'confirm'];
  const alerts = {
    create: async ({ header }: { header: string }) => ({
      present: async () => void shown.push(header),
      onDidDismiss: async () => ({ role: answer }),
    }),
  };
  app = await startTestApp(SyncDbManagerProvider, { provide: AlertController, useValue: alerts });
  sync = app.get(SyncDbManagerProvider);
  await app.db.download();
  await sync.sync('first');
  // Emptied in place, because the app goes on writing to this same array.
  app.published.length = 0;
});

afterEach(async () => {
  setRaceNow();
  vi.restoreAllMocks();
  await app.dispose();
});

const topics = () => app.published.map(([topic]) => topic).filter((topic) => topic !== 'db:updateProgress');

/** The next meeting takes the place of the entries. */
function publishRaceCard(): void {
  const { season } = app.running.server;
  const query = (text: string) => ({ mode: 0, ordinal: 0, query: text });
  season.publishNow("Kind = 'raceCard'");
  // Race 72 is dated later than the present meeting of 2026-12-23, which is how `announce` notices
  // a changed race date.
  season.append([
    query("INSERT INTO Race (ID, RaceNum, RaceDateTime) VALUES (72, 1, '2026-12-27 13:00:00')"),
    query('INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum) VALUES (601, 72, 5, 1)'),
  ]);
}

it('tells in order what a pass has brought', async () => {
  await sync.sync('test');
  expect(topics()).toEqual(['db:completed']);
  expect(app.stored.get(Constants.STORAGE_KEY_LAST_UPDATE_TIME)).toMatch(/^\d\d\/\d\d\/\d\d \d\d:\d\d:\d\d$/);
  publishRaceCard();
  // The second call gets the promise of the pass already running, so the topics come once and not
  // twice.
  await Promise.all([sync.sync('test'), sync.sync('refreshData')]);
  expect(topics().slice(1)).toEqual(['db:updating', 'db:raceDateChanged', 'db:updated', 'db:completed']);
  expect(sync).toMatchObject({ working: false, percentage: 100, currentRowId: sync.endRowId });
});

it('stays with the present meeting while the user wants it, until asked for the next one', async () => {
  // While paused, `hasToWait` asks the server about a newer card; its yes skips the replay and
  // turns on the icon instead.
  app.stored.set(Constants.STORAGE_KEY_PAUSE_DB_SYNC, true);
  publishRaceCard();
  await sync.sync('test');
  expect(await app.db.getLastRaceDate()).toBe('2026-12-23');
  expect(app.db.showNewRaceCardIcon).toBe(true);

  answer = 'cancel';
  await sync.loadNewRaceCards(false);
  // Showing the prompt stores its time even when the user cancels, so this second call ends before
  // creating an alert.
  await sync.loadNewRaceCards(false);
  expect(shown).toEqual(['newRaceCardTitle']);
  expect(await app.db.getLastRaceDate()).toBe('2026-12-23');

  // A user's request skips the prompt, and `isChangingCard` lets the pass through although syncing
  // is still paused.
  await sync.loadNewRaceCards(true);
  expect(await app.db.getLastRaceDate()).toBe('2026-12-27');
  expect(app.db.newRaceCardUpdate).toBe(true);
  expect(topics()).toEqual(expect.arrayContaining(['db:changeDb', 'db:changeDbCompleted']));
});

it('catches up once the server can be reached again, and tells whoever asked for the next meeting before', async () => {
  // Taken before the spy replaces it, so that the real function can be put back below.
  const { ask } = app.link;
  const asked = vi.spyOn(app.link, 'ask').mockRejectedValue('gone');
  await sync.startSyncDbJob('test');
  await vi.waitFor(() => expect(topics()).toEqual(['db:completed']));
  await sync.loadNewRaceCards(true);
  expect(shown).toEqual(['newRaceCardFailed']);
  asked.mockImplementation(ask);
  publishRaceCard();
  // No pass has been current, so `currentAt` is 0 and `catchUp` starts the job without waiting.
  app.get(WebSocketService).isOffline.next(false);
  await vi.waitFor(async () => expect(await app.db.getLastRaceDate()).toBe('2026-12-27'));
  sync.stopSyncDbJob();
});

it('fetches a result that came out while the line was lost for a moment', async () => {
  await sync.startSyncDbJob('test');
  await vi.waitFor(() => expect(topics()).toEqual(['db:completed']));
  app.running.server.season.publishNow('RaceNum = 1');
  // The last pass was current a moment ago, so `catchUp` sets a timer for what is left of the 30
  // seconds. `Date` is faked too, as the wait is computed from it. The wait is at most 30,000 ms,
  // so one advance by that much fires it; real timers must be back before the polling below.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  app.get(WebSocketService).isOffline.next(false);
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(topics()).toContain('db:updated'));
  sync.stopSyncDbJob();
});

it.each(['dividend:broadcastReceived', 'odds:runnerWithdrawn', BroadcastTopic.RunnersChanged] as const)(
  'fetches the news of %s at once',
  async (news) => {
    await sync.startSyncDbJob('test');
    await vi.waitFor(() => expect(topics()).toEqual(['db:completed']));
    app.running.server.season.publishNow('RaceNum = 1');
    // The handler ignores the payload and restarts the job even right after a current pass, with
    // neither the 30-second wait nor the three-minute pause.
    app.get(TempCustomEventService).publish(news, {} as never);
    await vi.waitFor(() => expect(topics()).toContain('db:updated'));
    sync.stopSyncDbJob();
  },
);

it.each([
  [`${Constants.ERR_UNZIP} after ${Constants.ERR_ENOSPC}`, [Constants.ERR_ENOSPC]],
  [Constants.ERR_UNZIP, [Constants.ERR_UNZIP]],
  ['anything else', []],
])('shows the user of a pass that ended with "%s" %j', async (text, headers) => {
  // The failure comes before any outcome is reported, so nothing is announced and 'db:completed'
  // stands alone. A text with both marks shows the alert for lack of space; one without a mark
  // shows none.
  vi.spyOn(app.db, 'loadDbLog').mockRejectedValue(new Error(text));
  await sync.sync('test');
  expect(shown).toEqual(headers);
  expect(topics()).toEqual(['db:completed']);
});

it('offers a new race card once in 24 hours', () => {
  setRaceNow('2026-12-23 20:00:00');
  // With no time stored, this call itself stores 20:00:00. The later calls store nothing, so all
  // three count from there: 60 s and 86,399 s are too early, 86,400 s is enough.
  expect(sync.canShowNewRaceCardPrompt()).toBe(true);
  const at = (time: string) => {
    setRaceNow(time);
    return sync.canShowNewRaceCardPrompt();
  };
  expect([at('2026-12-23 20:01:00'), at('2026-12-24 19:59:59'), at('2026-12-24 20:00:00')]).toEqual([
    false,
    false,
    true,
  ]);
});
