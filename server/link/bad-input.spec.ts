import { connect as connectTcp } from 'node:net';
import { expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { socketUrl } from '#protocol/accounts';
import { CODES, REST_COMMAND_PATH } from '#protocol/commands';
import { command, connect, signIn, signInHeaders, startTestServer } from '../testing/test-client';

/** The same "random" numbers on every run. */
function randomNumbers(seed: number): () => number {
  return () => (seed = (seed * 48271) % 2147483647) / 2147483647;
}

it('answers or closes on a thousand broken frames and requests, and serves the next client', async () => {
  const { url, close } = await startTestServer();
  const user = await signIn(url);
  const random = randomNumbers(7);
  const good = JSON.stringify({
    clientEvent: {
      command: CODES.WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST,
      reqId: 1,
      ClientDbLogIndex: { startId: 0 },
    },
  });
  const breakText = (i: number): string | Buffer => {
    const at = Math.floor(random() * good.length);
    switch (i % 6) {
      case 0:
        return good.slice(0, at);
      case 1:
        return good.slice(at) + good.slice(0, at);
      case 2:
        return Buffer.from(Array.from({ length: at }, () => random() * 256));
      case 3:
        return JSON.stringify({
          clientEvent: { command: 1100 + (i % 600), reqId: {}, DbLogIndex: [good], UserProfile: 7 },
        });
      case 4:
        return ['null', '[]', '""', '{"clientEvent":null}', '{"clientEvent":{"command":"__proto__"}}'][i % 5];
      default:
        return good.replace('0}', `${'9'.repeat(at)}}`);
    }
  };

  const overSocket = async (data: string | Buffer) => {
    const socket = new WebSocket(socketUrl(user.webSocketUrl, '', user.id, user.webSecret));
    await new Promise((resolve) => socket.once('open', resolve));
    socket.send(data);
    await new Promise((resolve) => socket.once('message', resolve).once('close', resolve));
    socket.terminate();
  };
  const overRest = async (data: string | Buffer) => {
    const body = typeof data === 'string' ? data : new Uint8Array(data);
    const response = await fetch(url + REST_COMMAND_PATH, {
      method: 'POST',
      headers: signInHeaders(user),
      body,
    });
    expect(response.status).toBeLessThan(500);
  };
  const overTcp = (data: string | Buffer) =>
    new Promise((resolve) => {
      const socket = connectTcp(Number(new URL(url).port), 'localhost', () => {
        socket.write(`GET /s/1/%zz HTTP/1.1\r\nUpgrade: websocket\r\nConnection: upgrade\r\n\r\n`);
        socket.end(data);
      });
      socket.on('error', resolve).on('close', resolve).resume();
    });
  const roads = [overSocket, overRest, overTcp];
  for (let i = 0; i < 1000; i += 20) {
    await Promise.all(Array.from({ length: 20 }, (_, j) => roads[(i + j) % 3](breakText(i + j))));
  }

  // Bodies and messages over their limits.
  const tooMuch = 'x'.repeat(13_000_000);
  await overSocket(tooMuch);
  const refused = await fetch(`${url}/rest/service/logonS`, { method: 'POST', body: tooMuch }).catch(
    () => undefined,
  );
  expect([undefined, 413]).toContain(refused?.status);

  const { socket, next } = await connect(user);
  socket.send(good);
  expect(await next()).toMatchObject({ reqId: 1, ClientDbLogPage: { result: true } });
  expect(await command(user, 'WS_CODE_PING_REQUEST')).toMatchObject({ result: true });
  await close();
});
