/*
 * Checks through a running server that uploads are refused at a member's limit or on a full disk,
 * and accepted again after room is made. Neither state is really filled up: one test raises the
 * stored count, the other fakes the disk's figures.
 */
import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { SERVER_ERRORS } from '#protocol/commands';
import { type LogonReply } from '#protocol/accounts';
import { LIMITS } from '../limits';
import { type RunningServer } from '../start-server';
import { command, signIn, startTestServer } from '../testing/test-client';

let running: RunningServer;
beforeEach(async () => (running = await startTestServer()));
afterEach(() => running.close());

const upload = (user: LogonReply, nickname: string, bytes: number) =>
  command(user, 'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST', {
    nickname,
    name: Buffer.alloc(bytes).toString('base64'),
  });
const comment = (user: LogonReply) =>
  command(user, 'WS_CODE_ADD_RACE_COMMENT_REQUEST', { topicId: 71, message: 'x'.repeat(2000) });

it('keeps what a member sends up to their limit, and goes on once they have made room', async () => {
  const user = await signIn(running.url);
  expect(await upload(user, '1', 1000)).toMatchObject({ result: true });
  // With the first 1000 bytes this leaves about 500 below the limit, too few for another 1000.
  running.server.db.run('UPDATE Stored SET Bytes = Bytes + ?', LIMITS.stored - 1500);
  expect(await upload(user, '2', 1000)).toMatchObject({ result: false, code: SERVER_ERRORS.failed });
  expect(await comment(user)).toMatchObject({ result: false });
  // Replaces the first recording, so about 1400 are free: enough for the second, not for a third.
  expect(await upload(user, '1', 100)).toMatchObject({ result: true });
  expect(await upload(user, '2', 1000)).toMatchObject({ result: true });
  expect(await upload(user, '3', 1000)).toMatchObject({ result: false });
});

it('takes the place of what was deleted when the disk is full', async () => {
  const user = await signIn(running.url);
  expect(await upload(user, 'old', 2_000_000)).toMatchObject({ result: true });
  const disk = vi.spyOn(fs, 'statfsSync');
  disk.mockReturnValue({ bavail: LIMITS.spare - 1_000_000, bsize: 1 } as fs.StatsFs);
  // `room.ts` imports `statfsSync` by name and sees the spy only after this call.
  syncBuiltinESMExports();
  onTestFinished(() => {
    disk.mockRestore();
    syncBuiltinESMExports();
  });
  expect(await upload(user, 'new', 500_000)).toMatchObject({ result: false });
  await command(user, 'WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST', { nickname: 'old' });
  // The deleted 2,000,000 bytes outweigh the missing 1,000,000; after this upload about 500,000
  // remain, too few for the last.
  expect(await upload(user, 'new', 500_000)).toMatchObject({ result: true });
  expect(await upload(user, 'more', 1_000_000)).toMatchObject({ result: false });
});
