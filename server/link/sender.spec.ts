/*
 * Checks which address a request is counted under, with `senderOf` behind a small app and a
 * made-up connection in place of a real one. Each case gives the peer, what the proxy header says,
 * if anything, and the expected result.
 */
import { Hono } from 'hono';
import { expect, it } from 'vitest';
import { senderOf } from './sender';

const HEADER = 'x-forwarded-for';
/**
 * An IPv4 address in IPv6 form: `isIP` calls it 6, yet it has to be found in the IPv4 networks.
 */
const PROXY = '::ffff:127.0.0.1';

// For example, `2001:db8::9` is filled up to `2001:db8:0:0:0:0:0:9`, of which the first three
// parts remain.
it.each([
  // A peer without a proxy, whatever it writes.
  { peer: '203.0.113.9', sender: '203.0.113.9' },
  { peer: '203.0.113.9', header: '198.51.100.1', sender: '203.0.113.9' },
  { peer: '::ffff:203.0.113.9', sender: '203.0.113.9' },
  // The proxy adds the address that it sees to what the sender wrote.
  { peer: PROXY, header: '198.51.100.1', sender: '198.51.100.1' },
  { peer: '172.17.0.1', header: '10.0.0.1, 198.51.100.1,203.0.113.9', sender: '203.0.113.9' },
  { peer: PROXY, header: '203.0.113.9:4711', sender: '203.0.113.9' },
  { peer: PROXY, header: '[2001:db8:0:7::5]:4711', sender: '2001:db8:0' },
  { peer: PROXY, header: 'unknown', sender: '127.0.0.1' },
  { peer: PROXY, sender: '127.0.0.1' },
  // All networks that one connection has.
  { peer: '2001:db8:1:2:3:4:5:6', sender: '2001:db8:1' },
  { peer: '2001:DB8:1:ff::9', sender: '2001:db8:1' },
  { peer: '2001:db8:2:2::9', sender: '2001:db8:2' },
  { peer: '2001:db8::9', sender: '2001:db8:0' },
])('takes $peer with "$header" for $sender', async ({ peer, header, sender }) => {
  const app = new Hono().get('/', (context) => context.text(senderOf(context, HEADER)));
  const headers = header ? { [HEADER]: header } : undefined;
  const connection = { incoming: { socket: { remoteAddress: peer } } };
  expect(await (await app.request('/', { headers }, connection)).text()).toBe(sender);
});

it('believes no header unless a proxy was named', async () => {
  const app = new Hono().get('/', (context) => context.text(senderOf(context)));
  // The peer is nearby, so only the missing header name keeps the header from being used.
  const connection = { incoming: { socket: { remoteAddress: PROXY } } };
  const response = await app.request('/', { headers: { [HEADER]: '198.51.100.1' } }, connection);
  expect(await response.text()).toBe('127.0.0.1');
});
