import { randomBytes, timingSafeEqual } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo, type Server } from 'node:net';
import { join } from 'node:path';
import { getConnInfo } from '@hono/node-server/conninfo';
import { Hono } from 'hono';
import { type AppServer } from '../app-server';
import { jsonOf } from '../link/body';
import { LIMITS } from '../limits';
import { ACTIONS } from './actions';

const PATH = '/control';
const LOOPBACK = ['127.0.0.1', '::1', '::ffff:127.0.0.1'];

/** Where the running server is reached, and what proves that the caller may read its data folder. */
interface ControlKey {
  url: string;
  token: string;
  pid: number;
}

/** Milliseconds. A server that is merely busy has answered by then. */
const PATIENCE = 5_000;

const keyFile = (dataDir: string) => join(dataDir, 'control.json');

/** Opens the door to those on this machine who can read the key in the data folder. */
export function controlDoor(server: AppServer): Hono {
  const routes = new Hono();
  routes.post(PATH, async (context) => {
    const isLocal = LOOPBACK.includes(getConnInfo(context).remote.address ?? '');
    if (!isLocal || !isToken(context.req.header('authorization'), server.controlToken)) {
      return context.text('Not found', 404);
    }
    const [name = '', ...args] = (await jsonOf(context, LIMITS.message)) as string[];
    if (name === 'hello') return context.json({ done: true });
    if (!Object.hasOwn(ACTIONS, name)) return context.json({ error: `There is no "${name}". Try --help.` });
    try {
      return context.json({ done: true, result: (await ACTIONS[name].run(server, ...args)) ?? null });
    } catch (error) {
      return context.json({ error: (error as Error).message });
    }
  });
  return routes;
}

export const drawControlToken = (): string => randomBytes(24).toString('base64url');

export function writeControlKey(dataDir: string, key: ControlKey): void {
  writeFileSync(keyFile(dataDir), JSON.stringify(key), { mode: 0o600 });
}

/** Port and data folder of a server that is still getting ready. */
export interface Place {
  socket: Server;
  token: string;
}

/** Whoever asks from now on waits until the server listens here. A second one would work on the same files. */
export async function takePlace(dataDir: string, port: number): Promise<Place> {
  const socket = createServer();
  await new Promise<void>((resolve, reject) => socket.once('error', reject).listen(port, resolve));
  const token = drawControlToken();
  const url = `http://localhost:${(socket.address() as AddressInfo).port}`;
  mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  writeControlKey(dataDir, { url, token, pid: process.pid });
  return { socket, token };
}

interface Answer {
  done?: true;
  result?: unknown;
  error?: string;
}

/** Asks the server that runs on this data folder for something; nothing when none does. */
export async function askServer(dataDir: string, ...request: string[]): Promise<Answer | undefined> {
  const key = readControlKey(dataDir);
  return key && ask(key, request).catch(() => undefined);
}

/** Where a server runs on this data folder, if one does. Rejects when one is there that does not answer. */
export async function findServer(dataDir: string): Promise<string | undefined> {
  const key = readControlKey(dataDir);
  if (!key) return undefined;
  const { url, pid } = key;
  try {
    const answer = await ask(key, ['hello'], AbortSignal.timeout(PATIENCE));
    return answer?.done && url;
  } catch (error) {
    if ((error as Error).name !== 'TimeoutError') return undefined;
    throw new Error(
      `A server runs on ${dataDir} (${url}, process ${pid}), but it does not answer. ` +
        `It may still be starting. If Ctrl-Z has stopped it, "fg" or "kill -CONT ${pid}" lets it go on.`,
    );
  }
}

function readControlKey(dataDir: string): ControlKey | undefined {
  try {
    return JSON.parse(readFileSync(keyFile(dataDir), 'utf8')) as ControlKey;
  } catch {
    return undefined;
  }
}

/** Whoever refuses the key is another server, which has taken the place of one that was killed. */
async function ask(
  { url, token }: ControlKey,
  request: string[],
  signal?: AbortSignal,
): Promise<Answer | undefined> {
  const headers = { authorization: `Bearer ${token}` };
  const response = await fetch(url + PATH, {
    method: 'POST',
    headers,
    body: JSON.stringify(request),
    signal,
  });
  return response.ok ? ((await response.json()) as Answer) : undefined;
}

function isToken(header: string | undefined, token: string): boolean {
  const [given, expected] = [Buffer.from(header ?? ''), Buffer.from(`Bearer ${token}`)];
  return given.length === expected.length && timingSafeEqual(given, expected);
}
