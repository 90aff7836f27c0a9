/*
 * Starts a server for a test and talks to it as a client would, over HTTP and over a socket. A
 * test starts the server, signs in with its url, and passes the logon reply on to `command` or
 * `connect`, which take their addresses and the secret from it. PHONE and PASSWORD are both the
 * account created at the start and the defaults of signIn, so the two fit together.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { WebSocket } from 'ws';
import {
  ACCOUNT_CALLS,
  socketUrl,
  type AccountCall,
  type AccountReplies,
  type AccountRequests,
  type LogonReply,
} from '#protocol/accounts';
import {
  CODES,
  replyCodeOf,
  REST_COMMAND_PATH,
  USER_ID_HEADER,
  WEB_SECRET_HEADER,
  WS_CODES_KEY_MAP,
  type ClientEvent,
  type CodeName,
  type CommandReply,
} from '#protocol/commands';
import { createAccount } from '../accounts/accounts';
import { startServer, type RunningServer, type ServerOptions } from '../start-server';
import { makeLeastSeason, NOON } from './least-season';

export const PHONE = '85255500001';
export const PASSWORD = 'secret_1';

/**
 * A server on a free port with one account and a data folder of its own, which `close` removes. For it, it is always
 * noon of the sample day: with the real clock its plans would come due during a test.
 */
export async function startTestServer(options: Partial<ServerOptions> = {}): Promise<RunningServer> {
  const dataDir = mkdtempSync(join(tmpdir(), 'raceday-'));
  const seasonFolder = makeLeastSeason(join(dataDir, 'season'));
  // The options are spread last, so a test can replace the port, the clock or the folders. The
  // temporary folder is made in any case, and it is the one that `close` removes.
  const running = await startServer({
    port: 0,
    dataDir,
    seasonFolder,
    now: () => NOON,
    print: () => {},
    ...options,
  });
  await createAccount(running.server.db, PHONE, PASSWORD);
  return {
    ...running,
    // Stands after the spread and so replaces the server's own `close`, which it calls first: the
    // folder goes only when the server has stopped using it.
    async close() {
      await running.close();
      rmSync(dataDir, { recursive: true });
    },
  };
}

export async function callAccount<Call extends AccountCall>(
  url: string,
  call: Call,
  fields: AccountRequests[Call],
  headers?: Record<string, string>,
): Promise<AccountReplies[Call] & { status: number }> {
  const { path, command } = ACCOUNT_CALLS[call];
  // The code decides the key under which the fields travel, and is sent along as `command` as
  // well.
  const code = CODES[command];
  const response = await fetch(url + path, {
    method: 'POST',
    headers,
    body: JSON.stringify({ BackendEvent: { [WS_CODES_KEY_MAP[code]]: fields, command: code, seq: 1 } }),
  });
  // The status is added last, so it wins over a field of that name in the body. A refusal does not
  // throw, as fetch resolves for it too: tests read the status.
  return { ...((await response.json()) as AccountReplies[Call]), status: response.status };
}

export const signIn = (url: string, phone = PHONE, password = PASSWORD): Promise<LogonReply> =>
  callAccount(url, 'logon', { mobileNumber: phone, password, version: '7.4.0', device: 'web', code: '1' });

export const signInHeaders = ({ id, webSecret }: LogonReply): Record<string, string> => ({
  [USER_ID_HEADER]: id,
  [WEB_SECRET_HEADER]: webSecret,
});

/** One command over the REST door. */
export async function command<Reply = CommandReply>(
  user: LogonReply,
  name: CodeName,
  payload?: object,
): Promise<Reply> {
  const code = CODES[name];
  const response = await fetch(user.restServiceUrl + REST_COMMAND_PATH, {
    method: 'POST',
    headers: signInHeaders(user),
    body: JSON.stringify({
      clientEvent: { command: code, seq: 1, reqId: 0, [WS_CODES_KEY_MAP[code]]: payload },
    }),
  });
  const { clientEvent } = (await response.json()) as { clientEvent: ClientEvent };
  // The reply lies under the key of the reply's code, which is looked up from the command's code.
  return clientEvent[WS_CODES_KEY_MAP[replyCodeOf(code)!]] as Reply;
}

/** An open socket, and the JSON events that arrive on it one by one. */
export async function connect(
  user: LogonReply,
): Promise<{ socket: WebSocket; next: () => Promise<ClientEvent> }> {
  const socket = new WebSocket(socketUrl(user.webSocketUrl, '7.4.0', user.id, user.webSecret));
  const events: ClientEvent[] = [];
  // At most one of the two lists holds anything: an event goes to the longest waiting caller, or
  // is kept if nobody waits.
  const waiting: ((event: ClientEvent) => void)[] = [];
  socket.on('message', (data, isBinary) => {
    if (isBinary) return;
    const { clientEvent } = JSON.parse(String(data)) as { clientEvent: ClientEvent };
    const take = waiting.shift();
    if (take) take(clientEvent);
    else events.push(clientEvent);
  });
  // The message listener is attached before this wait, so an event sent right at the opening is
  // not missed.
  await new Promise((resolve, reject) => socket.once('open', resolve).once('error', reject));
  return {
    socket,
    next: () => {
      const event = events.shift();
      return event ? Promise.resolve(event) : new Promise((resolve) => waiting.push(resolve));
    },
  };
}
