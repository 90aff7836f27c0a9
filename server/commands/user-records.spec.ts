/*
 * Tests how users' change records are uploaded, numbered, paged and kept, by sending commands as a
 * signed-in client. The tests up to the last share one server and the records of account 1, so
 * numbers go on rising from test to test. The first counts on an account without records; later
 * ones upload nothing at first, just to learn the current maxLogId. The last test runs servers of
 * its own in child processes, since it has to kill one.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type UserRecordPage, type UserRecordsStored } from '#protocol/sync';
import { type LogonReply } from '#protocol/accounts';
import { LIMITS } from '../limits';
import { type RunningServer } from '../start-server';
import { command, signIn, startTestServer } from '../testing/test-client';

let running: RunningServer;
beforeAll(async () => (running = await startTestServer()));
afterAll(() => running.close());

/**
 * The words stand in the only single quotes of the statement, which lets read cut them out again.
 * A quote within them must come doubled, and read gives it back doubled.
 */
const change = (words: string) =>
  `INSERT OR REPLACE INTO \`GeneralNotes\` (\`ID\`, \`Notes\`) VALUES (1, '${words}')`;
/**
 * The userid must be that of the signed-in account, or the whole upload is refused. The date is
 * fixed, so records with equal words have equal content and differ by number alone.
 */
const record = (id: number, words: string) => ({
  id,
  userid: '1',
  query: change(words),
  date: '2026-12-23 12:00:00',
  rollbackaction: null,
});
const upload = (user: LogonReply, ...DbLog: object[]) =>
  command<UserRecordsStored>(user, 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { DbLog });
const read = async (user: LogonReply, startId: number) =>
  (
    await command<UserRecordPage>(user, 'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { startId })
  ).DbLog.map(({ id, query }) => [id, /'(.*)'/.exec(query)![1]]);

it('keeps a record once however often it comes, and gives two devices one order', async () => {
  const user = await signIn(running.url);
  expect(await upload(user, record(1, 'a'), record(2, 'b'))).toMatchObject({ ids: [1, 2], maxLogId: 2 });
  // The reply was lost: the first device sends again, with one more.
  expect((await upload(user, record(1, 'a'), record(2, 'b'), record(3, 'c'))).ids).toEqual([1, 2, 3]);
  // The second device had seen record 2 only, and numbered its own change 3 as well.
  expect((await upload(user, record(3, "it''s; DROP TABLE Account"))).ids).toEqual([4]);
  // Sent again, it is found by the number the device gave it, 3, together with its content, and
  // gets the same 4.
  expect((await upload(user, record(3, "it''s; DROP TABLE Account"))).ids).toEqual([4]);

  expect(await read(user, 2)).toEqual([
    [3, 'c'],
    [4, "it''s; DROP TABLE Account"],
  ]);
});

it('keeps the good records of an upload with a bad one, and none of another account', async () => {
  const user = await signIn(running.url);
  const { maxLogId } = await upload(user);
  // No statement at all, one of a kind that isn't accepted, and a good one with a second statement
  // behind it.
  const bad = [null, 'DELETE FROM `GeneralNotes`', `${change('f')}; ATTACH 'waiting' AS other`];
  const refused = [
    ...bad.map((query) => ({ ...record(8, 'f'), query })),
    { ...record(8, 'f'), rollbackaction: bad[1] },
  ];
  // Each refused record leaves a null in its place, so the ids still line up with what was sent.
  const { ids } = await upload(user, record(7, 'e'), ...refused, record(9, 'g'));
  expect(ids).toEqual([7, null, null, null, null, 9]);
  // A foreign userid is found before anything is stored, so record 10 must not turn up below
  // either.
  expect(await upload(user, record(10, 'h'), { ...record(11, 'i'), userid: '2' })).toMatchObject({
    result: false,
  });
  expect(await read(user, maxLogId)).toEqual([
    [7, 'e'],
    [9, 'g'],
  ]);
});

it('takes no record that is too long or numbered too high, and pages by size as well', async () => {
  const user = await signIn(running.url);
  const { maxLogId } = await upload(user);
  // One such record fits the limit, two together don't.
  const long = 'x'.repeat(0.9 * LIMITS.record);
  const next = maxLogId + 1;
  expect((await upload(user, record(next, long + long), record(Number.MAX_SAFE_INTEGER, 'a'))).ids).toEqual([
    null,
    null,
  ]);
  await upload(user, ...[0, 1, 2].map((i) => record(next + i, long + i)));
  const page = (startId: number) =>
    command<UserRecordPage>(user, 'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { startId });
  const first = await page(maxLogId);
  // The third record would take the page over its size limit, so it waits for the next one
  // although the page is far from full by count.
  expect([first.DbLog.map(({ id }) => id), first.hasNext]).toEqual([[next, next + 1], true]);
  const second = await page(next + 1);
  expect([second.DbLog.map(({ id }) => id), second.hasNext]).toEqual([[next + 2], false]);
});

it('keeps all changes of a setting that is off, on and off again within a second', async () => {
  const user = await signIn(running.url);
  const { maxLogId } = await upload(user);
  // Another device has sent two that this one does not know yet.
  const [first, second, third] = ['off', 'on', 'off'].map((words, i) => record(maxLogId - 1 + i, words));
  // If maxLogId is 12, the device sends 11, 12 and 13 and gets 13, 14 and 15. Its own 13 is by
  // then the server's number for the first "off", which must not pass for the third record.
  const numbers = [1, 2, 3].map((i) => maxLogId + i);
  expect((await upload(user, first, second, third)).ids).toEqual(numbers);
  expect((await upload(user, first, second, third)).ids).toEqual(numbers);
  // The same from a device that takes them for lost here.
  const known = [first, second, third].map((sent, i) => ({ ...sent, id: numbers[i], hasServerId: true }));
  expect((await upload(user, ...known)).ids).toEqual(numbers);

  // They are lost here, and two of another device have taken the first numbers.
  running.server.db.run('DELETE FROM UserRecord WHERE ID > ?', maxLogId);
  await upload(user, record(maxLogId + 1, 'x'), record(maxLogId + 2, 'y'));
  // With 13 and 14 taken by x and y, the three move to 15, 16 and 17. The third comes in as 15,
  // where the first "off" has just been stored; only because that number is already answered in
  // this upload does the third get a row of its own.
  const moved = numbers.map((number) => number + 2);
  expect((await upload(user, ...known)).ids).toEqual(moved);
  expect((await upload(user, ...known)).ids).toEqual(moved);
});

it('takes as long for thousands of equal changes as for different ones', async () => {
  const user = await signIn(running.url);
  const time = async (words: (i: number) => string) => {
    const { maxLogId } = await upload(user);
    const records = Array.from({ length: 4000 }, (_, i) => record(maxLogId + 1 + i, words(i)));
    const start = performance.now();
    // Equal content under different numbers must not collapse into one record.
    expect(new Set((await upload(user, ...records)).ids).size).toBe(records.length);
    return performance.now() - start;
  };
  const different = await time((i) => `change ${i}`);
  // Measured against the other run and not in seconds, so the speed of the machine matters little.
  expect(await time(() => 'equal')).toBeLessThan(5 * different);
});

it('has every record that it acknowledged after being killed', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'raceday-'));
  const start = async () => {
    const child = spawn(process.execPath, ['--import', 'tsx', 'server/testing/killable-server.ts', dataDir], {
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    // The first thing the child prints is taken for its address.
    const [line] = (await once(child.stdout, 'data')) as [Buffer];
    return { child, url: String(line).trim() };
  };

  const first = await start();
  const user = await signIn(first.url);
  const acknowledged: number[] = [];
  const writing = (async () => {
    // The loop has no end of its own: it stops when an upload fails because the server is gone.
    for (let id = 1; ; id++) {
      acknowledged.push(...((await upload(user, record(id, `change ${id}`))).ids as number[]));
      // The next ones are on their way when it hits.
      if (id === 10) first.child.kill('SIGKILL');
    }
  })().catch(() => 'killed');
  expect(await writing).toBe('killed');

  const second = await start();
  // The second server works on the same directory, and the sign-in from the first is used again
  // with only the address replaced.
  const kept = await read({ ...user, restServiceUrl: second.url }, 0);
  // A record stored just before the kill may have had no reply, so there can be more rows than
  // acknowledged numbers, but not fewer.
  expect(kept.slice(0, acknowledged.length).map(([id]) => id)).toEqual(acknowledged);
  second.child.kill('SIGKILL');
  // The directory is removed only once the process that uses it has ended.
  await once(second.child, 'exit');
  rmSync(dataDir, { recursive: true });
});
