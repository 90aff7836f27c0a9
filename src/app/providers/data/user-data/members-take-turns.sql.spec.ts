/*
 * Lets two members use one phone in turn against a running test server, and checks that the marks
 * and unsent records of each stay their own. The tests put the change of member at awkward
 * moments: during a replay or an upload, before a late answer, with the connection cut off or with
 * a file destroyed. What the phone shows is compared with the records on the server, and in places
 * with a second device of the same member.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FAST, SLOW, UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { type LogonReply } from '#protocol/accounts';
import { USER_FILE } from '#protocol/schema/index';
import { createAccount } from '#server/accounts/accounts';
import { type RunningServer } from '#server/start-server';
import { signIn, startTestServer } from '#server/testing/test-client';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { getRows } from '#app/providers/data/connection/query';
import { applyPage } from './changes-to-server/change-records';

let running: RunningServer;
let first: LogonReply;
let second: LogonReply;
let phone: UserDevice;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  running = await startTestServer();
  await createAccount(running.server.db, '85255500002', 'secret_2');
  first = await signIn(running.url);
  second = await signIn(running.url, '85255500002', 'secret_2');
  phone = await UserDevice.open(running, first);
});
afterEach(async () => {
  await phone.dispose();
  await running.close();
  vi.restoreAllMocks();
});

const UPLOAD = 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const PAGE = 'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const onServer = ({ id }: LogonReply) =>
  running.server.db.all<{ Query: string }>('SELECT * FROM UserRecord WHERE UserID = ?', Number(id));
const heard = (topic: string) => phone.app.published.some(([published]) => published === topic);

/**
 * Appends 3000 statements in one transaction, which makes the next replay long enough for a
 * sign-out to fall into the middle of it.
 */
function lengthenChangeLog(): void {
  const query = "UPDATE Message SET EN = EN || '' WHERE ID < 300";
  const { season } = running.server;
  season.db.transaction(() =>
    season.append(Array.from({ length: 3000 }, () => ({ mode: 0, ordinal: 0, query }))),
  );
}

it('shows two members in turn their own marks, and all of them, whatever a sign-out cuts off', async () => {
  const members = [first, second];
  const marks: Record<number, number>[] = [{}, {}];
  let cutOff = 0;
  for (let turn = 0; turn < 20; turn++) {
    const me = turn % 2;
    // In turn 0 the first member is still signed in from the setup.
    if (turn) await phone.signIn(members[me]!);
    await phone.sync();
    // The turn is part of both sides only so that a failure names it.
    expect([turn, await phone.marks()]).toEqual([turn, marks[me]]);

    lengthenChangeLog();
    // Emptied so that the wait below can't be satisfied by the progress of an earlier turn.
    phone.app.published.length = 0;
    const replay = phone.app.db.loadDbLog('test', true, ({ isCurrent }) => (cutOff += Number(!isCurrent)));
    await vi.waitFor(() => expect(heard('db:updateProgress')).toBe(true), { interval: 1 });
    // Each member changes between the two horses from one of their turns to the next: turn 9
    // belongs to the second member and gives 9 % 4 = 1, so FAST, in colour 9 % 6 = 3.
    const [horse, color] = [turn % 4 < 2 ? FAST : SLOW, turn % 6];
    await phone.mark(horse, color);
    marks[me]![horse] = color;
    const upload = phone.sync();
    // A wait of 0 to 4 ms moves the sign-out to different points of the replay and the upload,
    // neither of which has been awaited.
    await new Promise((resolve) => setTimeout(resolve, turn % 5));
    await phone.signOut();
    // A replay or upload that was cut off has to end without an error, or this would reject.
    await Promise.all([replay, upload]);
  }
  // Without this the test could pass with replays that had all ended before the sign-out.
  expect(cutOff).toBeGreaterThan(10);
  for (const [i, member] of members.entries()) {
    // A newly opened device has no marks of its own, so what it shows came from the server.
    const tablet = await UserDevice.open(running, member);
    expect(await tablet.marks()).toEqual(marks[i]);
    await tablet.dispose();
    // Twenty turns with one mark each make ten records for each member.
    expect(onServer(member)).toHaveLength(10);
  }
});

it('opens nothing between a sign-out and the next sign-in, and lets in no work of the former member', async () => {
  const { db } = phone.app;
  const connection = phone.app.get(DbConnection);
  let goOn = () => {};
  const late = connection.longWork(async (own) => {
    await new Promise<void>((resolve) => (goOn = resolve));
    await own.executeSql('DELETE FROM ClientDb.HorsePreferences');
  });
  // Attached before the sign-out, so that the rejection finds a handler whenever it comes.
  const outcome = expect(late).rejects.toMatchObject({ reason: 'closed' });
  await phone.signOut();
  await vi.waitFor(() => expect(connection.userId).toBe(first.id));
  // Not awaited yet: the held work goes on while the next member is on the way in, and its DELETE
  // must not reach their file.
  const isIn = phone.signIn(second);
  goOn();
  await outcome;
  await isIn;
  await phone.signOut();
  await connection.dispose();
  for (const work of [db.getLastRaceDate(), db.fixNullDb('late'), db.openDatabase(db.sLocalDbFileName, true)])
    await expect(work).rejects.toMatchObject({ reason: 'closed' });
  expect([db.db, db.localDb]).toEqual([undefined, undefined]);
});

it("keeps one member's unsent changes from the next, and sends them when the first is back", async () => {
  const connect = phone.cutOff();
  await phone.mark(FAST, 1);
  await phone.signOut();
  connect();
  await phone.signIn(second);
  expect(await phone.marks()).toEqual({});
  await phone.mark(SLOW, 5);
  await phone.sync();
  // The first member's mark is still unsent here and must not go up under the second one's
  // account.
  expect([onServer(first).length, onServer(second).length]).toEqual([0, 1]);
  await phone.changeTo(first);
  await phone.sync();
  expect(await phone.marks()).toEqual({ [FAST]: 1 });
  expect(onServer(first)).toHaveLength(1);
});

it.each([UPLOAD, PAGE])('lets no late answer to %s touch the file of the next member', async (name) => {
  // Puts a record of the first member on the server, so that the page asked for has something to
  // bring.
  const tablet = await UserDevice.open(running, first);
  await tablet.mark(FAST, 1);
  await tablet.sync();
  await tablet.dispose();
  if (name === UPLOAD) await phone.mark(SLOW, 2);
  const { ask } = phone.app.link;
  let changed = Promise.resolve();
  phone.app.link.ask = async (asked, payload) => {
    const reply = await ask(asked, payload);
    if (asked !== name) return reply;
    // Put back at once, so that only the first request of this name is held up and those made
    // during the change of member go straight through.
    phone.app.link.ask = ask;
    changed = phone.changeTo(second).then(() => phone.mark(FAST, 5));
    // The reply is handed on only after the second member has signed in and marked a horse, so it
    // arrives while their file is the one in use.
    await changed;
    return reply;
  };
  await phone.sync();
  await changed;
  expect(await phone.marks()).toEqual({ [FAST]: 5 });
  await phone.sync();
  // The second member's own mark still had to be sent: the late answer has not passed for its
  // confirmation.
  expect(onServer(second)).toHaveLength(1);
});

it("takes another account's changes out of a file, and brings back what they had written over", async () => {
  await phone.mark(FAST, 1);
  await phone.sync();
  const tablet = await UserDevice.open(running, second);
  await tablet.mark(FAST, 4);
  await tablet.mark(SLOW, 4);
  // Shapes the second member's records like a page from the server, with ids from 2 on and their
  // own userid.
  const foreign = (await tablet.records()).map(({ Query, Date }, i) => ({
    id: i + 2,
    userid: second.id,
    query: Query,
    date: Date,
    rollbackaction: null,
  }));
  await tablet.dispose();
  // Cut off until after the restart, so the first member's mark has to come back from what the
  // phone itself holds.
  const connect = phone.cutOff();
  await applyPage(phone.app.get(DbConnection), foreign, true);
  expect(await phone.marks()).toEqual({ [FAST]: 4, [SLOW]: 4 });

  await phone.restart();
  await phone.sync();
  expect(await phone.marks()).toEqual({ [FAST]: 1 });
  expect(heard('dataChanged:horse')).toBe(true);
  connect();
  await phone.mark(SLOW, 2);
  await phone.sync();
  expect(onServer(first)).toHaveLength(2);
  expect(phone.app.db.isSyncClientDb).toBe(true);
});

/** Writes over the bytes of a file on the disk, from a place on. */
function spoil(name: RegExp, from: number): void {
  const { folder } = phone.app.bridge;
  // With no matching file join throws, so a test can't go on without having spoiled anything.
  const path = join(
    folder,
    readdirSync(folder).find((file) => name.test(file))!,
  );
  writeFileSync(path, readFileSync(path).fill(0xa5, from));
}
/**
 * On the disk a plus stands for the slash, as in waiting+1.db.3. The plus right after "waiting"
 * keeps the second copies out.
 */
const WAITING = /^waiting\+\d+\.db\.\d+$/;
const SECOND_COPY = /^waiting-local\+\d+\.db\.\d+$/;

it.each([
  ['comes back from the second copy', [WAITING], { [FAST]: 1, [SLOW]: 2 }, []],
  ['is said to be lost without one', [WAITING, SECOND_COPY], { [FAST]: 1 }, ['unsentRecordsLost']],
])('what was unsent in a file that goes bad while it waits %s', async (_, files, marks, alerts) => {
  await phone.mark(FAST, 1);
  // FAST is on the server before the connection is cut, so it survives even when both copies are
  // spoiled; SLOW exists only on the phone.
  await phone.sync();
  const connect = phone.cutOff();
  await phone.mark(SLOW, 2);
  await phone.signOut();
  connect();
  await phone.signIn(second);
  for (const name of files) spoil(name, 0);
  await phone.changeTo(first);
  await phone.sync();
  expect(await phone.marks()).toEqual(marks);
  expect(phone.alerts).toEqual(alerts);
});

it('gives a member back what the next one found destroyed in their place', async () => {
  const connect = phone.cutOff();
  await phone.mark(SLOW, 2);
  await phone.signOut();
  // Closes the files before the bytes are written over. The first member's file is still in its
  // usual place, as nobody else has signed in.
  await phone.app.get(DbConnection).dispose();
  spoil(/^ClientDb\.db\.\d+$/, 0);
  connect();
  await phone.signIn(second);
  expect([await phone.marks(), phone.alerts]).toEqual([{}, []]);
  await phone.changeTo(first);
  expect([await phone.marks(), phone.alerts]).toEqual([{ [SLOW]: 2 }, []]);
  const records = await getRows(
    phone.app.db.db!,
    `SELECT * FROM ${USER_FILE.replace('.db', '')}.ClientDbRecord`,
  );
  // The unsent record has come back once, not doubled.
  expect(records).toHaveLength(1);
});
