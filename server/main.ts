import { existsSync } from 'node:fs';
import { seedSampleAccounts } from './accounts/sample-accounts';
import { askServer } from './control/control-door';
import { seasonOfToday } from './racing/today';
import { startServer } from './start-server';

const { DATA_DIR: dataDir = '.data', PORT: port = '8100', PUBLIC_URL: publicUrl } = process.env;
const APP = 'dist/app';

try {
  if (await askServer(dataDir, 'hello')) throw new Error(`A server runs on ${dataDir} already.`);
  const running = await startServer({
    port: Number(port),
    dataDir,
    publicUrl,
    seasonFolder: await seasonOfToday(dataDir, Date.now()),
    appFolder: existsSync(APP) ? APP : undefined,
  });
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void running.close().then(() => process.exit(0)));
  }
  const { main } = await seedSampleAccounts(running.server.db, dataDir);
  console.log(`Open ${running.url}`);
  console.log(`Sign in: ${main.countryCode} ${main.phoneNumber} ${main.password}`);
} catch (error) {
  // The message alone: the stack of the SQLite library is one line of sixty thousand characters.
  console.error((error as Error).message);
  process.exit(1);
}
