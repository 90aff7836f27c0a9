import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { afterAll, inject } from 'vitest';
import { type SampleAccounts } from '../../server/accounts/sample-accounts';
import { seasonFolder } from '../../server/season/options';
import { startServer } from '../../server/start-server';

/** How far the clock of the journeys is from the true one: for them it is always the same race night. */
export const timeShift = inject('raceNight') - Date.now();
/** The present, for the server and for every device. */
export const now = (): number => Date.now() + timeShift;

/** Data folder of the journey file's own server, for the control command. */
export const dataDir = mkdtempSync(join(tmpdir(), 'raceday-journeys-'));
for (const part of ['season', 'server.db', 'sample-accounts.json'])
  cpSync(join(inject('prepared'), part), join(dataDir, part), { recursive: true });
cpSync(join(dataDir, 'server.db'), join(dataDir, 'prepared.db'));
/** Leads to the built app, unless a journey puts a changed copy in its place. */
export const appFolder = join(dataDir, 'app');
symlinkSync(resolve('dist/app'), appFolder);

const running = await startServer({
  port: 0,
  dataDir,
  seasonFolder: seasonFolder(dataDir),
  appFolder,
  contacts: { phone: '+852 0000 0000', email: 'help@raceday.example' },
  stickerLinks: {
    Signal: ['', '', 'https://signal.example/#pack_id=3'],
    Telegram: ['https://telegram.example/1'],
  },
  now,
  print: () => {},
});
afterAll(async () => {
  await running.close();
  rmSync(dataDir, { recursive: true, force: true });
});

export const serverUrl = running.url;
export const { server } = running;
export const { season } = server;
export const accounts = JSON.parse(
  readFileSync(join(dataDir, 'sample-accounts.json'), 'utf8'),
) as SampleAccounts;

const { db } = running.server;
db.exec(`ATTACH '${join(dataDir, 'prepared.db')}' AS Prepared`);

/** The server knows again what it knew when the prepared device was closed: who is signed in, and what they keep. */
export function forgetChanges(): void {
  for (const table of ['SignIn', 'UserRecord', 'UserFile'])
    db.exec(`DELETE FROM ${table}; INSERT INTO ${table} SELECT * FROM Prepared.${table}`);
}
