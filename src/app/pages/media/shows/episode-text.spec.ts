/*
 * Covers where an episode's text is cut in two, and which of its links are offered.
 */
import { expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { linksIn, splitAtFirstParagraph } from './episode-text';

// Only a bare "<p>" counts as the first paragraph, so a lead with a class stays in front together
// with the paragraph after it.
it.each([
  ['<p>One\nline</p><p>Two</p>', '<p>One\nline</p>', '<p>Two</p>'],
  ['<p class="lead">Lead</p><p>One</p>Two', '<p class="lead">Lead</p><p>One</p>', 'Two'],
  ['No paragraph', 'No paragraph', ''],
])('%j shows %j first', (body, truncatedBody, remainingBody) => {
  expect(splitAtFirstParagraph(body)).toEqual({ truncatedBody, remainingBody });
});

it('links to the web alone', () => {
  const links = ['/guide', 'https://x.example/', 'javascript:alert(1)', 'mailto:a@x.example', 'http://']
    .map((address) => `<a href="${address}">${address}</a>`)
    .join('');
  expect(linksIn(links).map(({ address }) => address)).toEqual([
    `${Constants.WEB_SITE_URL}/guide`,
    'https://x.example/',
  ]);
});
