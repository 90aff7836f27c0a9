/*
 * Broadcasts the same odds frame to one client and then to a thousand on the same server, and
 * compares arrival times and memory. The clients live in a forked process that reports first that
 * all are open, then once for each broadcast when the last of them got it.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { socketUrl } from '#protocol/accounts';
import { encodeOddsFrame } from '#protocol/odds-frames';
import { startSignIn } from '../server/accounts/sign-ins';
import { type AppServer } from '../server/app-server';
import { liveFrame } from '../server/odds/frames';
import { startTestServer } from '../server/testing/test-client';
import { median, type Figure } from './figure';
import { collectGarbage, raceAt } from './odds';

const MANY = 1000;
const ROUNDS = 15;

/** The same odds to one member and to a thousand: when the last of them has them, and what they cost the server. */
export async function thousandClients(): Promise<Figure[]> {
  const { server, url, close } = await startTestServer();
  try {
    // The single client goes first, since a process may keep memory it once took, and the thousand
    // would then raise the figure for one.
    const one = await sendOdds(server, url, 1);
    const many = await sendOdds(server, url, MANY);
    return [
      {
        name: 'odds at the last of 1,000 clients / three times a single one and 100 ms',
        value: many.time / (3 * one.time + 100),
        limit: 1,
      },
      {
        name: "server's memory with 1,000 clients / with a single one",
        value: many.memory / one.memory,
        limit: 1.5,
      },
    ];
  } finally {
    await close();
  }
}

async function sendOdds(
  server: AppServer,
  url: string,
  count: number,
): Promise<{ time: number; memory: number }> {
  const { db, sockets, now } = server;
  const addresses = db.transaction(() =>
    Array.from({ length: count }, (_, i) =>
      socketUrl(url.replace('http', 'ws'), '', String(i + 1), startSignIn(db, i + 1, '')),
    ),
  );
  // They have a process of their own, as members have: here they would hold up the server.
  const clients = fork(new URL('./thousand-clients.process.ts', import.meta.url), addresses);
  // The first message says that all sockets are open; a frame sent sooner would miss some of them.
  await once(clients, 'message');
  const frame = encodeOddsFrame(liveFrame(raceAt(1, now() + 60_000), now()));
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const sent = process.hrtime.bigint();
    sockets.broadcastFrame(frame);
    // Waiting for the report before the next broadcast keeps the rounds apart.
    const [arrived] = (await once(clients, 'message')) as [string];
    // Both processes read the machine's monotonic clock, so their nanoseconds can be subtracted:
    // 2,500,000 of them give 2.5 ms.
    times.push(Number(BigInt(arrived) - sent) / 1e6);
  }
  collectGarbage();
  // Read while the clients are still connected, as their connections are what is measured.
  const memory = process.memoryUsage().rss;
  clients.kill();
  await once(clients, 'exit');
  return { time: median(times), memory };
}
