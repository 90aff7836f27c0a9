/*
 * Runs small pages through frameDocument and parses the result again, so that the checks see what
 * a browser would make of the returned text.
 */
import { expect, it } from 'vitest';
import { BROADCAST_FRAME_SCRIPT } from '#protocol/shows';
import { frameDocument } from './frame-document';

const framed = (body: string, head = '') => {
  const html = `<html><head>${head}</head><body>${body}</body></html>`;
  const page = frameDocument(html, 'https://racing.example/zh-hant/shows', 'p{}', 'secret');
  return new DOMParser().parseFromString(page, 'text/html');
};

// Relative addresses are resolved against the page's own: "more" takes the place of "shows" and
// keeps "/zh-hant/".
it.each([
  ['/learn?a=1&b=2', 'https://racing.example/learn?a=1&b=2'],
  ['more', 'https://racing.example/zh-hant/more'],
  ['//cdn.example/a', 'https://cdn.example/a'],
  ['https://elsewhere.example/x', 'https://elsewhere.example/x'],
  ['mailto:us@racing.example', 'mailto:us@racing.example'],
  ['#', '#'],
  ['#films', '#films'],
  ['', ''],
])('a link to "%s" leads to "%s"', (href, expected) => {
  // Setting the attribute on an element and reading outerHTML escapes the "&" properly, as a
  // pasted string would not.
  const link = framed('<a>x</a>').querySelector('a')!;
  link.setAttribute('href', href);
  expect(framed(link.outerHTML).querySelector('a')!.getAttribute('href')).toBe(expected);
});

it('has our script ahead of all others, each picture in its sizes, and no icon font from elsewhere', () => {
  const page = framed(
    '<img src="a.png" srcset="/a.png 1x, /b.png 2x">',
    '<base href="https://evil.example/"><link href="https://cdn.example/font-awesome/all.css"><script src="/own.js"></script>',
  );
  // Only the first two scripts matter here: ours has to run before the page's own can.
  const [first, own] = page.querySelectorAll('script');
  expect(first!.textContent).toBe(BROADCAST_FRAME_SCRIPT);
  expect(own!.getAttribute('src')).toBe('https://racing.example/own.js');
  expect(page.querySelector('img')!.srcset).toBe(
    'https://racing.example/a.png 1x, https://racing.example/b.png 2x',
  );
  // A base left in the page would send addresses elsewhere.
  expect(page.querySelector('base, link')).toBeNull();
});
