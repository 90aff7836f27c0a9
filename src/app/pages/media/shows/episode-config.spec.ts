/*
 * Feeds getEpisodeConfig the two shapes of script it reads, a picture in three sizes and a bare
 * set of sources, and compares the whole result.
 */
import { expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { getEpisodeConfig } from './episode-config';

const SITE = Constants.WEB_SITE_URL;
const PICTURE = '/sites/default/files/gate';
/**
 * Smallest first, while the result is expected largest first: the list is built anew from the
 * picture's name, not copied.
 */
const sizes = [1, 2, 3].map((size) => `${PICTURE}@${size}x.webp ${size}x`).join(', ');
const image = `<img alt="The gate" srcset="${sizes}">`;
const watch = (id: string) => `https://www.youtube.com/watch?v=${id}`;

// Of the public film's address only the id is kept, so "&t=3" is gone from the expected one.
it.each([
  [
    'its own file',
    `<a data-video="\r\n/sites/default/files/video/a.mp4">${image}</a>`,
    `${SITE}/sites/default/files/video/a.mp4`,
  ],
  ['a film of the public site', `<a href="${watch('aB-3_')}&t=3">${image}</a>`, watch('aB-3_')],
  ['no film', image, undefined],
])('reads a picture in three sizes with %s', (_, script, video) => {
  expect(getEpisodeConfig(script)).toEqual({
    thumbnail: `${SITE}${PICTURE}@2x.webp`,
    srcset: [3, 2, 1].map((size) => `${SITE}${PICTURE}@${size}x.webp ${size}x`).join(', '),
    video,
    altText: 'The gate',
  });
});

// The thumbnail is sought as 2x, then 3x, then 1x, so a 3x wins over a 1x. An entry without a size
// gives none.
it.each([
  [['/a.webp 1x', '/b.webp 2x'], `${SITE}/b.webp`],
  [['/a.webp 3x', 'https://cdn.example/b.webp 1x'], `${SITE}/a.webp`],
  [['/a.webp'], undefined],
])('reads the sources %j, of which %s shows first', (sources, thumbnail) => {
  const script = sources.map((source) => `<source srcset="${source}">`).join('');
  const srcset = sources.map((source) => (source.startsWith('/') ? SITE + source : source)).join(', ');
  expect(getEpisodeConfig(script)).toEqual({ srcset, thumbnail });
});

it('knows nothing without a script', () => expect(getEpisodeConfig()).toBeUndefined());
