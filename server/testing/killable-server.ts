import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { createAccount } from '../accounts/accounts';
import { startServer } from '../start-server';
import { makeLeastSeason } from './least-season';
import { PASSWORD, PHONE } from './test-client';

/** A server in a process of its own, for tests that kill it; prints its address when it is ready. */
const dataDir = process.argv[2];
const seasonFolder = join(dataDir, 'season');
if (!existsSync(seasonFolder)) makeLeastSeason(seasonFolder);
const { url, server } = await startServer({ port: 0, dataDir, seasonFolder });
await createAccount(server.db, PHONE, PASSWORD);
console.log(url);
