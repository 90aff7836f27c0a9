import { type AddressInfo, connect, createServer, type Socket } from 'node:net';
import { expect, it, onTestFinished } from 'vitest';
import { cut } from './cut';

/** More than a device takes in before somebody reads it. */
const ANSWER = 'x'.repeat(300_000);

/** With an answer on its way, of which the device has read nothing. */
async function connected() {
  const server = createServer({ allowHalfOpen: true });
  onTestFinished(() => void server.close());
  await new Promise<void>((resolve) => server.listen(0, resolve));
  const device = connect({ port: (server.address() as AddressInfo).port, host: 'localhost' });
  onTestFinished(() => void device.destroy());
  device.on('error', () => {});
  const connection = await new Promise<Socket>((resolve) => server.once('connection', resolve));
  await new Promise((resolve) => connection.write(ANSWER, resolve));
  return { device, connection };
}

const closed = (socket: Socket) => new Promise<boolean>((resolve) => socket.once('close', resolve));

it('leaves no answer with the system', async () => {
  const { device, connection } = await connected();
  const isOver = closed(connection);
  const isReset = closed(device);
  cut(connection);
  await isOver;
  // Otherwise the device would now read all of it, to an orderly end.
  device.resume();
  expect(await isReset).toBe(true);
});

it('also ends a connection that is just coming to its end', async () => {
  const { connection } = await connected();
  const isOver = closed(connection);
  connection.end();
  cut(connection);
  expect(await isOver).toBe(false);
});
