/*
 * Starts a server with configured lists and checks whose entries the notices call shows to whom.
 */
import { expect, it, onTestFinished } from 'vitest';
import { APP_NOTICES_PATH, type AppNotices } from '#protocol/notices';
import { PHONE, signIn, signInHeaders, startTestServer } from '../testing/test-client';

it("names the installation's chosen users only to themselves", async () => {
  // One list goes by phone number, the other by account id as text. The second entry of each
  // belongs to nobody who asks here.
  const lists = { frequentUsers: [PHONE, '85290000000'], reportingUsers: ['1', '77'] };
  const { url, close } = await startTestServer({ lists });
  onTestFinished(close);
  const listsFor = async (headers?: Record<string, string>) =>
    ((await (await fetch(url + APP_NOTICES_PATH, { headers })).json()) as AppNotices).lists;

  expect(await listsFor()).toEqual({ frequentUsers: [], reportingUsers: [] });
  const user = await signIn(url);
  expect(await listsFor(signInHeaders(user))).toEqual({ frequentUsers: [PHONE], reportingUsers: [user.id] });
  // The right id with a wrong secret gets the same empty lists as nobody signed in, not an error.
  expect(await listsFor(signInHeaders({ ...user, webSecret: 'guessed' }))).toEqual({
    frequentUsers: [],
    reportingUsers: [],
  });
});
