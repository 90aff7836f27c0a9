import { type AddressInfo, connect, createServer, type Socket } from 'node:net';
import { expect, it, onTestFinished } from 'vitest';
import { cut } from './cut';

/** More than a system takes in for a device that does not read. */
const ANSWER = 'x'.repeat(2_000_000);

it.each([
  ['goes on', () => {}],
  ['is just coming to its end', (connection: Socket) => connection.end()],
])('leaves no answer with the system when the connection %s', async (_, prepare) => {
  const server = createServer({ allowHalfOpen: true });
  onTestFinished(() => void server.close());
  await new Promise<void>((resolve) => server.listen(0, resolve));
  const device = connect({ port: (server.address() as AddressInfo).port, host: 'localhost' });
  onTestFinished(() => void device.destroy());
  const gone = new Promise((resolve) => device.once('close', resolve).on('error', () => {}));
  const connection = await new Promise<Socket>((resolve) => server.once('connection', resolve));
  const closed = new Promise((resolve) => connection.once('close', resolve));
  await new Promise((resolve) => connection.write(ANSWER, resolve));
  prepare(connection);
  cut(connection);
  await closed;

  // It has read nothing so far.
  let received = 0;
  device.on('data', (piece) => (received += piece.length));
  await gone;
  expect(received).toBeLessThan(ANSWER.length);
});
