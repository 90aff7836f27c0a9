import { BROADCAST_FRAME_SCRIPT } from '#protocol/shows';

/** Scripts that the app's policy refuses, and the site's own icon font, which a frame without an origin cannot load. */
const USELESS =
  'base, meta[http-equiv], script:not([src]), link[href*="font-awesome"], link[href*="fontawesome"]';

/**
 * The web page as the frame shows it: with our script and styles, and with addresses that find their way from within the
 * app. `base` is where the page comes from, `key` what our script there proves itself with.
 */
export function frameDocument(html: string, base: string, styles: string, key: string): string {
  const page = new DOMParser().parseFromString(html, 'text/html');
  for (const element of page.querySelectorAll(USELESS)) element.remove();
  const full = (address: string) => fullAddress(address, base);
  for (const name of ['href', 'src', 'poster'])
    for (const element of page.querySelectorAll(`[${name}]`))
      element.setAttribute(name, full(element.getAttribute(name)!));
  for (const element of page.querySelectorAll('[srcset]')) {
    const entries = element.getAttribute('srcset')!.split(/,\s+/);
    const filled = entries.map((entry) => entry.trim().replace(/^\S+/, full));
    element.setAttribute('srcset', filled.join(', '));
  }
  const [style, script] = [page.createElement('style'), page.createElement('script')];
  style.textContent = styles;
  script.textContent = BROADCAST_FRAME_SCRIPT;
  script.dataset['key'] = key;
  page.head.prepend(script, style);
  return `<!doctype html>${page.documentElement.outerHTML}`;
}

/** Only a relative one gets its beginning; a place within the page is none. */
function fullAddress(address: string, base: string): string {
  const isWhole = !address || address.startsWith('#') || URL.canParse(address);
  return isWhole || !URL.canParse(address, base) ? address : new URL(address, base).href;
}
