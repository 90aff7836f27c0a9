/*
 * Lets two members store the same things, closes one account, and checks that the clearing takes
 * all rows of the one and leaves the other's.
 */
import { expect, it, onTestFinished } from 'vitest';
import { command, signIn, startTestServer } from '../testing/test-client';
import { closeAccount, createAccount } from './accounts';
import { clearClosedAccounts } from './closed-accounts';

it('clears away what a member left behind, and nothing of another one', async () => {
  const running = await startTestServer();
  onTestFinished(() => running.close());
  const { server, url } = running;
  await createAccount(server.db, '85255500201', 'secret_2');
  const [leaver, other] = [await signIn(url), await signIn(url, '85255500201', 'secret_2')];
  for (const user of [leaver, other]) {
    const name = Buffer.alloc(100_000).toString('base64');
    for (const nickname of ['1', '2'])
      await command(user, 'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST', { nickname, name });
    // Thirty comments are more than the ten that one delete takes, so the clearing must go round
    // several times.
    for (let i = 0; i < 30; i++)
      await command(user, 'WS_CODE_ADD_RACE_COMMENT_REQUEST', { topicId: 71, message: 'Solid' });
  }
  const owners = (table: string) =>
    server.db.all<{ ID: number }>(`SELECT DISTINCT UserID ID FROM ${table}`).map(({ ID }) => String(ID));

  // As if the server had stopped right after it.
  closeAccount(server.db, Number(leaver.id));
  // Closing alone leaves the files in place; without this check, the clearing might have had
  // nothing to do.
  expect(owners('UserFile')).toContain(leaver.id);
  await clearClosedAccounts(server);
  // The other member must still turn up in each table, so emptying a table fails too.
  for (const table of ['UserFile', 'Comment', 'Stored']) expect(owners(table)).toEqual([other.id]);
});
