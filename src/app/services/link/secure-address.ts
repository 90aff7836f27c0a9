const LOOPBACK = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])$/;

/** The address with its safe protocol: the sign-in travels in the clear on this machine only. */
export function secured(address: string): string {
  if (LOOPBACK.test(new URL(address).hostname)) return address;
  return address.replace(/^(ws|http):/, '$1s:');
}
