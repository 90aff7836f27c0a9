/*
 * Tests the commands from outside, against one server started for all tests and one signed-in
 * user. The tests share that server's database and clock, so what one writes or how far it moves
 * the time remains for those after it. Most send a request through command and compare the reply;
 * the last one speaks over a socket to see how replies are addressed.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { CODES, replyCodeOf, SERVER_ERRORS, type CodeName } from '#protocol/commands';
import { type LogonReply } from '#protocol/accounts';
import { type RunningServer } from '../start-server';
import { NOON } from '../testing/least-season';
import { command, connect, signIn, startTestServer } from '../testing/test-client';

let running: RunningServer;
let user: LogonReply;
/**
 * The server asks for the time through a closure over this variable, so assigning to it moves the
 * server's clock.
 */
let now = NOON;

beforeAll(async () => {
  running = await startTestServer({ now: () => now });
  user = await signIn(running.url);
});
afterAll(() => running.close());

/** Those of the odds player, which brings its own answers. */
const ODDS = /ODDS(?!_TREND|_SETTING)|OVERSEAS_SCORE|BROADCAST/;

it('answers every command of the table', () => {
  // Codes without a reply code are no requests and need no handler.
  const requests = Object.entries(CODES).filter(([, code]) => replyCodeOf(code) !== undefined);
  const missing = requests.filter(([, code]) => !running.server.commands.has(code)).map(([name]) => name);
  // The pattern excuses names with ODDS except before _TREND or _SETTING, so
  // WS_CODE_GET_ODDS_SETTING_REQUEST, for one, must still have a handler.
  expect(missing.filter((name) => !ODDS.test(name))).toEqual([]);
});

it('lets the day run: the result joins the change log three minutes after the start, the next card later', async () => {
  const log = (startId: number, version = '7') =>
    command(user, 'WS_GET_DB_TRANSACTION_LOGS_REQUEST2', { startId, version, device: 'web' });
  const day = () => command(user, 'WS_CODE_GET_RACE_DAY_INFO_REQUEST', { langName: 'EN', skipDetail: true });
  const isNewer = () => command(user, 'WS_CODE_GET_NEW_RACE_CARD_BOOL', { raceDate: '2026-12-23' });

  // startId is the last entry the device already has: 1 brings entry 2. Entry 3 exists but is held
  // back until the result is due.
  expect(await log(1)).toMatchObject({ DbLog: [{ id: 2, mode: 1, ordinal: 3 }], hasNext: false });
  expect(await day()).toMatchObject({
    RaceCards: [{ raceId: 71, raceName: 'Winter Cup', horses: [{ scratched: false }, { scratched: true }] }],
    lastStartedRaceId: 71,
    lastEndedRaceId: -1,
  });

  // Moves the clock and publishes at once what is due by then, so nothing has to wait in real
  // time. The steps add up: after both calls it is 63 minutes past NOON.
  const later = (time: number) => running.server.season.publishDue((now += time));
  later(180_000);
  expect(await log(2)).toMatchObject({ DbLog: [{ id: 3, query: 'SELECT 2' }], maxLogId: 3 });
  expect(await day()).toMatchObject({ lastEndedRaceId: 71 });
  // Three minutes are enough for the result but not for the next card, which shows only after the
  // further hour.
  expect(await isNewer()).toMatchObject({ returnInfo: 'N' });
  later(3_600_000);
  expect(await isNewer()).toMatchObject({ returnInfo: 'Y' });

  // A file of another season, or one ahead of the log, must be fetched whole.
  expect(await log(2, '6')).toMatchObject({ fullUpdate: true, DbLog: [] });
  expect(await log(99)).toMatchObject({ fullUpdate: true });
});

it("adds and withdraws a reader's reaction once", async () => {
  const react = (likeCount: number) =>
    command(user, 'WS_CODE_SET_ARTICLE_REACTION_REQUEST', {
      likeCount,
      dislikeCount: 0,
      raceHorseID: 501,
      tipsterID: 7,
    });
  // The season's data holds 10 likes and 1 dislike. The first like makes 11, the repeated one
  // leaves 11, and withdrawing it returns to 10. The dislikes stay at 1 throughout because
  // dislikeCount is 0.
  expect(await react(1)).toMatchObject({ like: true, likeCount: 11, dislike: false, dislikeCount: 1 });
  expect(await react(1)).toMatchObject({ likeCount: 11 });
  expect(await react(-1)).toMatchObject({ like: false, likeCount: 10 });
});

it.each<[CodeName, object, string]>([
  ['WS_CODE_GET_FB_COMMENT_REQUEST', { topicId: 5 }, 'topic:5'],
  ['WS_CODE_GET_FB_TIPS_COMMENT_REQUEST', { tipsId: 5 }, 'tips:5'],
  ['WS_CODE_GET_RACE_COMMENT_REQUEST', { raceId: 5 }, 'race:5'],
  ['WS_CODE_GET_GET_TIPS_COMMENT_REQUEST', { id: 5 }, 'horse-tips:5'],
])('%s finds what was written in earlier years', async (name, payload, topic) => {
  // The row is written directly, not through the command that adds comments. A prefix changed for
  // adding and reading alike would still fail here, as it would lose the comments already stored
  // under the old one.
  running.server.db.run(
    `INSERT INTO Comment (Topic, UserID, Message, Date) VALUES (?, ?, ?, '2024-02-01')`,
    topic,
    user.id,
    topic,
  );
  // The message repeats the topic, so a match also proves that the right list was read.
  expect(await command(user, name, payload)).toMatchObject({ Comments: [{ message: topic }] });
});

it("keeps the profile, and refuses to touch another user's", async () => {
  const update = (fields: object) => command(user, 'WS_CODE_UPDATE_USER_REQUEST', fields);
  await update({ id: user.id, nickname: '快馬迷', email: 'a@b.hk', receivePromotion: true });
  // This second update names neither nickname nor email, and both must survive it.
  await update({ oddAlertPrevDesc: '25' });
  // Settings are merged key by key, and null removes a key: showNavbar is set, then dropped, while
  // langEN stays.
  for (const settings of [{ langEN: true, showNavbar: true }, { showNavbar: null }])
    await command(user, 'WS_CODE_UPDATE_NOTIFICATION_PREFERENCE_REQUEST', { id: user.id, ...settings });
  const kept = await command<{ settings: object }>(user, 'WS_CODE_GET_USER_REQUEST');
  expect(kept.settings).toEqual({ langEN: true });
  expect(kept).toMatchObject({
    nickname: '快馬迷',
    email: 'a@b.hk',
    receivePromotion: true,
  });
  // The '25' sent as text in oddAlertPrevDesc comes back as the number 25, in the setting of type
  // 1.
  expect(await command(user, 'WS_CODE_GET_ODDS_SETTING_REQUEST')).toMatchObject({
    OddSettings: [{ Type: 1, OddDec: 25 }],
  });
  expect(await update({ id: '999', nickname: 'x' })).toBeUndefined();
});

// In turn: required fields left out, text where a number belongs, text where a list belongs, and
// null for a name.
it.each<[CodeName, object]>([
  ['WS_GET_DB_TRANSACTION_LOGS_REQUEST2', {}],
  ['WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { startId: '1 OR 1' }],
  ['WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { DbLog: 'no list' }],
  ['WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST', { name: null, nickname: 'memo' }],
])('refuses %s with fields of the wrong kind', async (name, payload) => {
  expect(await command(user, name, payload)).toMatchObject({
    result: false,
    code: SERVER_ERRORS.requestInvalid,
  });
});

it('answers over the socket under the reply code and the request id, also what it does not know', async () => {
  const { socket, next } = await connect(user);
  const send = (command: number, reqId: number) =>
    socket.send(JSON.stringify({ clientEvent: { command, seq: 1, reqId } }));
  send(CODES.WS_CODE_PING_REQUEST, 8);
  expect(await next()).toMatchObject({
    command: CODES.WS_CODE_PING_RESPONSE,
    reqId: 8,
    PingResult: { result: true },
  });
  // 77 has no reply code of its own, so the error comes back under the number that was sent. The
  // reqId still tells the client which request failed.
  send(77, 9);
  expect(await next()).toMatchObject({
    command: 77,
    reqId: 9,
    Error: { code: SERVER_ERRORS.commandUnknown },
  });
  socket.close();
});
