import { WebSocket } from 'ws';

/** Opens each address, and tells when all are open and, for each message to all, when the last of them had it. */
const addresses = process.argv.slice(2);
let [open, received, last] = [0, 0, 0n];
for (const address of addresses) {
  const socket = new WebSocket(address);
  // Before it is unpacked: each member does that for themselves.
  socket.once('upgrade', ({ socket: line }) => line.on('data', () => (last = process.hrtime.bigint())));
  socket.once('open', () => {
    if (++open === addresses.length) process.send!('open');
  });
  socket.on('message', () => {
    if (++received % addresses.length === 0) process.send!(String(last));
  });
}
