import { afterAll, beforeAll, expect, it } from 'vitest';
import { SERVER_ERRORS } from '#protocol/commands';
import { LIMITS } from '../limits';
import { type RunningServer } from '../start-server';
import { command, signIn, startTestServer } from '../testing/test-client';

let running: RunningServer;
beforeAll(async () => (running = await startTestServer()));
afterAll(() => running.close());

it('keeps what a member sends up to their limit, and goes on once they have made room', async () => {
  const user = await signIn(running.url);
  const upload = (nickname: string, bytes: number) =>
    command(user, 'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST', {
      nickname,
      name: Buffer.alloc(bytes).toString('base64'),
    });
  expect(await upload('1', 1000)).toMatchObject({ result: true });
  running.server.db.run('UPDATE Stored SET Bytes = Bytes + ?', LIMITS.stored - 1500);
  expect(await upload('2', 1000)).toMatchObject({ result: false, code: SERVER_ERRORS.failed });
  expect(await upload('1', 100)).toMatchObject({ result: true });
  expect(await upload('2', 1000)).toMatchObject({ result: true });
  expect(await upload('3', 1000)).toMatchObject({ result: false });
});
