import { BlockList, isIP } from 'node:net';
import { getConnInfo } from '@hono/node-server/conninfo';
import { type Context } from 'hono';

/** This machine and its own network. */
const nearby = new BlockList();
for (const [network, bits] of [
  ['127.0.0.0', 8],
  ['10.0.0.0', 8],
  ['172.16.0.0', 12],
  ['192.168.0.0', 16],
] as const)
  nearby.addSubnet(network, bits);
for (const [network, bits] of [
  ['::1', 128],
  ['fc00::', 7],
  ['fe80::', 10],
] as const)
  nearby.addSubnet(network, bits, 'ipv6');

/**
 * Where a request comes from, as limits count it. A proxy in front names that in `proxyHeader`. It has to stand
 * nearby: whoever reaches this server from elsewhere could write there what they like.
 */
export function senderOf(context: Context, proxyHeader?: string): string {
  const peer = getConnInfo(context).remote.address ?? '';
  const isProxy = proxyHeader && isIP(peer) && nearby.check(peer, isIP(peer) === 6 ? 'ipv6' : 'ipv4');
  return homeOf((isProxy && lastAddress(context.req.header(proxyHeader))) || peer);
}

/** Every proxy adds the address that it sees; what stands before the last one may be the sender's invention. */
function lastAddress(header = ''): string | undefined {
  const last = header.slice(header.lastIndexOf(',') + 1).trim();
  const [, bracketed, dotted] = /^\[(.+)\](?::\d+)?$|^([\d.]+):\d+$/.exec(last) ?? [];
  const address = bracketed ?? dotted ?? last;
  return isIP(address) ? address : undefined;
}

/**
 * A connection has one IPv4 address, but whole networks of IPv6: a home 256, a rented computer up to 65,536. They share
 * the first three parts of their addresses, and so may several homes, as with IPv4.
 */
function homeOf(address: string): string {
  const [, dotted] = /^(?:::ffff:)?([\d.]+)$/i.exec(address) ?? [];
  if (dotted) return dotted;
  const [start, end] = address.toLowerCase().split('::');
  const [first, last] = [start, end].map((part) => part?.split(':').filter(Boolean) ?? []);
  const zeros = Array<string>(Math.max(0, 8 - first.length - last.length)).fill('0');
  return [...first, ...zeros, ...last].slice(0, 3).join(':');
}
