/*
 * Loses three pictures under fake timers and reads their `src` right after the error and again a
 * second later. Both drawings from the assets folder turn blank, but only the one still blank gets
 * its source back; the picture from another host stays as it is.
 */
import { expect, it, vi } from 'vitest';
import { fetchMissingPictures } from './missing-pictures';

it('asks again for a lost picture, unless another one has taken its place', () => {
  vi.useFakeTimers();
  fetchMissingPictures();
  const [lost, replaced, foreign] = ['./assets/a.svg', './assets/b.svg', 'https://example.com/c.svg'].map(
    (source) => {
      const picture = document.body.appendChild(new Image());
      picture.setAttribute('src', source);
      picture.dispatchEvent(new Event('error'));
      return picture;
    },
  );
  const sources = () => [lost, replaced, foreign].map((picture) => picture!.getAttribute('src'));
  expect(sources()).toEqual([
    expect.stringMatching(/^data:/),
    expect.stringMatching(/^data:/),
    'https://example.com/c.svg',
  ]);
  replaced!.setAttribute('src', './assets/d.svg');
  // Exactly the first wait of 1000 ms, so the timers of both drawings run here.
  vi.advanceTimersByTime(1000);
  expect(sources()).toEqual(['./assets/a.svg', './assets/d.svg', 'https://example.com/c.svg']);
  vi.useRealTimers();
});
