import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

export interface TextLink {
  address: string;
  words: string;
}

/** The first paragraph shows at once, the rest on demand. */
export function splitAtFirstParagraph(body: string): { truncatedBody: string; remainingBody: string } {
  const first = /<p>.*?<\/p>/s.exec(body);
  const end = first ? first.index + first[0].length : body.length;
  return { truncatedBody: body.slice(0, end), remainingBody: body.slice(end) };
}

/** Its paragraphs, each for `appMarkup`, which knows no paragraphs. */
export function paragraphsOf(markup: string): string[] {
  return markup.split(/<\/p>/i).filter((paragraph) => paragraph.replace(/<[^>]*>/g, '').trim());
}

/** What it links to: `appMarkup` leaves of a link its words alone. */
export function linksIn(markup: string): TextLink[] {
  const page = new DOMParser().parseFromString(markup, 'text/html');
  return [...page.querySelectorAll('a[href]')].flatMap((link) => {
    const [address, words] = [fullAddress(link.getAttribute('href')!), link.textContent.trim()];
    return words && Util.isWebAddress(address) ? { address, words } : [];
  });
}

function fullAddress(address: string): string {
  const base = `${Constants.WEB_SITE_URL}/`;
  return URL.canParse(address, base) ? new URL(address, base).href : '';
}
