import { VIDEO_SITE } from '#app/util/constants/web-and-media-addresses';

const ID = /^[\w-]+$/;
/** "90", "90s", "1m30s" or "1h2m3s". */
const START = /^(?:(\d+)h)?(?:(\d+)m)?(?:(\d+)s?)?$/;

/**
 * The player's address for a film of the public video site. Empty for any other address: only the site itself, host by
 * host, and an id that cannot hold anything but an id, ever reach the frame.
 */
export function embedAddressOf(address: string | null | undefined): string {
  if (!address || !URL.canParse(address)) return '';
  const { protocol, host, pathname, searchParams } = new URL(address);
  if (!/^https?:$/.test(protocol) || host !== new URL(VIDEO_SITE).host) return '';
  const id = pathname === '/watch' ? searchParams.get('v') : pathname.match(/^\/embed\/([^/]+)$/)?.[1];
  if (!id || !ID.test(id)) return '';
  const start = secondsOf(searchParams.get('t') ?? searchParams.get('start') ?? '');
  return `${VIDEO_SITE}/embed/${id}?autoplay=1&playsinline=1&start=${start}`;
}

function secondsOf(time: string): number {
  const [, hours = 0, minutes = 0, seconds = 0] = START.exec(time) ?? [];
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds);
}
