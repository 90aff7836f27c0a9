/*
 * Checks against a running test server that clearing a closed account takes the leaving member's
 * files, folders and settings from the phone and spares those of the other. The setup gives both
 * of them a mark there: the other's file waits aside while the leaving member is signed in. The
 * account is noted as closed first, then the session ends in one of two ways, then the clearing is
 * awaited.
 */
import { FAST, SLOW, UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type LogonReply } from '#protocol/accounts';
import { createAccount } from '#server/accounts/accounts';
import { type RunningServer } from '#server/start-server';
import { signIn, startTestServer } from '#server/testing/test-client';
import { SignedInData } from '#app/providers/lifecycle/login/signed-in-data';
import { Constants } from '#app/util/constants';
import { ClosedAccount } from './closed-account';

let running: RunningServer;
let leaving: LogonReply;
let other: LogonReply;
let phone: UserDevice;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  running = await startTestServer();
  await createAccount(running.server.db, '85255500002', 'secret_2');
  leaving = await signIn(running.url);
  other = await signIn(running.url, '85255500002', 'secret_2');
  phone = await UserDevice.open(running, other);
  await phone.mark(SLOW, 5);
  await phone.changeTo(leaving);
  await phone.mark(FAST, 1);
});
afterEach(async () => {
  await phone.dispose();
  await running.close();
  vi.restoreAllMocks();
});

const ways: Record<string, () => Promise<unknown>> = {
  'with the sign-out': () => phone.signOut(),
  'when the app was killed before it': async () => {
    // The note lies in storage, so the restarted app still knows whose things have to go.
    phone.app.restart();
    phone.app.get(SignedInData).finishClosing();
  },
};

it.each(Object.keys(ways))('takes away all of the member %s, and nothing of another', async (way) => {
  const { app } = phone;
  app.files.set(`memos/${leaving.id}/1`, new Blob());
  app.files.set(`memos/${other.id}/1`, new Blob());
  app.stored.set(Constants.STORAGE_KEY_PAUSE_DB_SYNC, true);
  // Has to come before the sign-out, as it copies the id of the signed-in member from storage.
  app.get(ClosedAccount).note();
  await ways[way]!();
  // Joins a clearing still under way; after a finished one userId is null and nothing is left to
  // do.
  await app.get(ClosedAccount).clear();
  expect(await app.bridge.list()).toEqual(
    expect.arrayContaining([`waiting/${other.id}.db`, `waiting-local/${other.id}.db`]),
  );
  // The capital L in the pattern keeps the other member's waiting-local file out of the match.
  expect((await app.bridge.list()).filter((name) => /ClientDb|Local|\/1\./.test(name))).toEqual([]);
  expect([...app.files.keys()]).toEqual([`memos/${other.id}/1`]);
  expect(app.get(ClosedAccount).userId).toBeNull();
  expect(app.stored.has(Constants.STORAGE_KEY_PAUSE_DB_SYNC)).toBe(false);

  await phone.signIn(other);
  expect(await phone.marks()).toEqual({ [SLOW]: 5 });
  await phone.changeTo(leaving);
  expect(await phone.marks()).toEqual({});
});
