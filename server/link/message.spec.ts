/*
 * Sends broadcasts to a real client, with and without compression, and compares what arrives, so
 * that frames built by hand are read by an independent parser.
 */
import { once } from 'node:events';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { socketUrl } from '#protocol/accounts';
import { type RunningServer } from '../start-server';
import { signIn, startTestServer } from '../testing/test-client';

let running: RunningServer;
beforeAll(async () => (running = await startTestServer()));
afterAll(() => running.close());

it.each([true, false])(
  'reaches every client whole, of any length (it unpacks: %s)',
  async (perMessageDeflate) => {
    const { id, webSecret, webSocketUrl } = await signIn(running.url);
    const socket = new WebSocket(socketUrl(webSocketUrl, '', id, webSecret), { perMessageDeflate });
    await once(socket, 'open');
    // Both sides of each edge: the head grows from 2 to 4 bytes at 126 and to 10 at 65,536, and
    // packing starts at 1024.
    for (const length of [0, 125, 126, 1023, 1024, 65_535, 65_536, 200_000]) {
      const frame = Buffer.from(Array.from({ length }, (_, i) => (i * i) % 251));
      running.server.sockets.broadcastFrame(frame);
      expect(await once(socket, 'message')).toEqual([frame, true]);
    }
    // 6000 bytes in UTF-8, enough to be packed; the closing characters show that the end survived.
    running.server.sockets.broadcast('WS_CODE_BROADCAST_RADIO', { text: '賽馬'.repeat(1000) });
    const [text, isBinary] = (await once(socket, 'message')) as [Buffer, boolean];
    expect([String(text), isBinary]).toEqual([expect.stringContaining('賽馬"}'), false]);
    socket.close();
  },
);
