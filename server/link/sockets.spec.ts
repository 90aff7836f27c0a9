/*
 * Starts a server, signs a device in over a real web socket and moves the heartbeat's clock by
 * hand, to show that arriving bytes keep a link while silence loses it.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { WebSocket } from 'ws';
import { socketUrl } from '#protocol/accounts';
import { CODES } from '#protocol/commands';
import { signIn, startTestServer } from '../testing/test-client';

it('keeps a device that is busy sending, and drops one that has fallen silent', async () => {
  // Faked before the server starts, so that its heartbeat obeys `advanceTimersByTime`; other
  // timers stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const running = await startTestServer();
  onTestFinished(() => running.close());
  const { webSocketUrl, id, webSecret } = await signIn(running.url);
  // On a weak line, its answer to a ping waits behind what it has begun to send.
  const device = new WebSocket(socketUrl(webSocketUrl, '7.4.0', id, webSecret), { autoPong: false });
  await new Promise((resolve) => device.once('open', resolve));

  const command = JSON.stringify({ clientEvent: { command: CODES.WS_CODE_PING_REQUEST, reqId: 1 } });
  for (const letter of command) {
    await new Promise((resolve) => device.send(letter, { fin: false }, resolve));
    // This round trip lets the server read the letter before the next tick, which would otherwise
    // find no sign of life.
    await (await fetch(`${running.url}/health`)).text();
    vi.advanceTimersByTime(30_000);
    expect(device.readyState).toBe(WebSocket.OPEN);
  }
  const answer = new Promise((resolve, reject) => device.once('message', resolve).once('close', reject));
  device.send('', { fin: true });
  expect(JSON.parse(String(await answer))).toMatchObject({ clientEvent: { reqId: 1 } });

  const closed = new Promise((resolve) => device.once('close', resolve));
  // Two ticks: the first uses up the mark of the last bytes and pings, the second finds none and
  // cuts.
  vi.advanceTimersByTime(60_000);
  await closed;
});
