import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** What an episode's `video-script` tells. */
export interface EpisodeConfig {
  thumbnail?: string;
  srcset: string;
  /** Address of the film. */
  video?: string;
  altText?: string;
}

const SITE = Constants.WEB_SITE_URL;
const FILM_FILE = /\/sites\/default\/files\/video\/[^\s"']+/;
const SHARED_FILM = /(?:[?&]v=|\/embed\/)([\w-]+)/;

/** It names one picture in three sizes, with a film, or a set of picture sources alone. */
export function getEpisodeConfig(videoScript = ''): EpisodeConfig | undefined {
  const script = videoScript.replace(/\r\n(?=\/sites\/default)/g, '');
  const page = new DOMParser().parseFromString(script, 'text/html');
  const picture = /\/[^\s"',]+(?=@1x\.webp)/.exec(script)?.[0];
  if (picture && [2, 3].every((size) => script.includes(`${picture}@${size}x.webp`))) {
    const at = (size: number) => `${SITE}${picture}@${size}x.webp`;
    // The site's own file needs no other host, and plays in the app.
    const file = FILM_FILE.exec(script)?.[0];
    const shared = SHARED_FILM.exec(script)?.[1];
    return {
      thumbnail: at(2),
      srcset: [3, 2, 1].map((size) => `${at(size)} ${size}x`).join(', '),
      video: file ? SITE + file : shared && Util.getYoutubeUrl(shared),
      altText: page.querySelector('img')?.alt,
    };
  }
  const sources = [...page.querySelectorAll('source[srcset]')]
    .flatMap((source) => source.getAttribute('srcset')!.split(', '))
    .map((entry) => (entry.startsWith('/') ? SITE + entry : entry));
  if (!sources.length) return undefined;
  const best = ['2x', '3x', '1x'].map((size) => sources.find((entry) => entry.includes(size)));
  return { srcset: sources.join(', '), thumbnail: best.find(Boolean)?.split(' ')[0] };
}
