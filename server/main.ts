import { existsSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { seedSampleAccounts } from './accounts/sample-accounts';
import { giveSampleNotes } from './accounts/sample-notes';
import { findServer, takePlace } from './control/control-door';
import { reasonOf } from './failed-start';
import { dayOf, seasonOfToday } from './racing/today';
import { startServer, type RunningServer } from './start-server';

// What `./start` starts: the server on its port, with the sample season of today.

const { DATA_DIR: dataDir = '.data', PORT = '8100', PUBLIC_URL } = process.env;
const port = Number(PORT);
const APP = 'dist/app';
/** Nobody reads it: it stands for the address of whoever runs a real installation. */
const SAMPLE_EMAIL = 'help@raceday.example';
/** "a, b" */
const listOf = (text = ''): string[] => text.split(',').flatMap((entry) => entry.trim() || []);
/** One for each pack: "a,,c" leaves out the second. */
const linksOf = (text = ''): string[] => text.split(',').map((link) => link.trim());

async function serve(): Promise<RunningServer> {
  const publicUrl = PUBLIC_URL ? originOf(PUBLIC_URL) : undefined;
  const place = await takePlace(dataDir, port);
  return startServer({
    place,
    dataDir,
    publicUrl,
    proxyHeader: process.env['PROXY_HEADER'],
    seasonFolder: seasonOfToday(dataDir),
    appFolder: existsSync(APP) ? APP : undefined,
    hasNotices: true,
    lists: {
      frequentUsers: listOf(process.env['CLOUD_DATA_FREQUENT_USERS']),
      reportingUsers: listOf(process.env['REPORTING_USERS']),
    },
    contacts: { phone: process.env['CONTACT_PHONE'], email: process.env['CONTACT_EMAIL'] ?? SAMPLE_EMAIL },
    stickerLinks: {
      Signal: linksOf(process.env['SIGNAL_STICKERS']),
      Telegram: linksOf(process.env['TELEGRAM_STICKERS']),
    },
  });
}

/** Apps and messages put paths behind it. */
function originOf(address: string): string {
  if (/^https?:\/\//.test(address) && URL.canParse(address)) return new URL(address).origin;
  throw new Error(`PUBLIC_URL has to be a whole address, such as https://racing.example, not "${address}".`);
}

/** At midnight yesterday's sample meeting becomes the latest past one; open apps connect again by themselves. */
async function renewEachDay(running: RunningServer): Promise<void> {
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void running.close().then(() => process.exit(0)));
  }
  for (;;) {
    const raceDate = running.server.season.setting('raceDate');
    do await sleep(30_000);
    while (raceDate >= dayOf(Date.now()));
    await running.close();
    running = await serve();
    // The season may have stayed as it was, on a full disk. Each try cuts everybody off for a moment.
    await sleep(600_000);
  }
}

try {
  if (!(Number.isInteger(port) && port >= 0 && port < 65_536))
    throw new Error(`PORT has to be a number below 65536, not "${PORT}".`);
  const other = await findServer(dataDir);
  if (other) throw new Error(`A server runs on ${dataDir} already: ${other}`);
  const running = await serve();
  const { main } = await seedSampleAccounts(running.server.db, dataDir);
  giveSampleNotes(running.server, main);
  console.log(`Open ${running.url}`);
  console.log(`Sign in: ${main.countryCode} ${main.phoneNumber} ${main.password}`);
  console.log('  (country code, phone number, password)');
  const raceDate = running.server.season.setting('raceDate');
  if (raceDate > dayOf(Date.now())) console.log(`The clock was put back: the races wait for ${raceDate}.`);
  await renewEachDay(running);
} catch (error) {
  // Never the stack: that of the SQLite library is one line of sixty thousand characters.
  console.error(reasonOf(error, dataDir));
  process.exit(1);
}
