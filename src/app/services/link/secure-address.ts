import { FbConfig } from '#app/util/constants/build-settings';

const LOOPBACK = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])$/;

/**
 * The address with its safe protocol: the sign-in travels in the clear on this machine only. A server behind a proxy does
 * not know that it was reached safely, and a page that was may ask for nothing else, not even on this machine.
 */
export function secured(address: string, page = FbConfig.MEDIA_BASE_URL): string {
  const { host, hostname } = new URL(address);
  const isPage = page === `https://${host}`;
  return LOOPBACK.test(hostname) && !isPage ? address : address.replace(/^(ws|http):/, '$1s:');
}
