/*
 * Checks which addresses the app agrees to open and how it builds those of films, photos, trials,
 * the broadcast and the sticker page. Some results depend on the language held in the run-time
 * values, which cases set themselves and the hook after each one puts back to ZH_TW.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { setLanguage } from '#app/util/constants/run-time-values';
import { getStickerPageUrl } from './server-addresses';
import {
  getBarrierTrialUrl,
  getPassThroughUrl,
  getRaceImageUrl,
  getRaceVideoUrl,
  setBroadcastLanguage,
} from './videos';
import { checkUrlFromList, goToWeb } from './web-pages';

afterEach(() => setLanguage('ZH_TW'));

const keys = { instant: (key: string) => key };

// The opener is a mock, so a refused address shows as no call at all, and an accepted one as a
// call with the address unchanged.
it('opens web pages and nothing else', () => {
  const open = vi.fn();
  for (const address of ['javascript:alert(1)', 'file:///etc/passwd', 'data:text/html,x', '//host/x'])
    goToWeb(address, keys, { open });
  expect(open).not.toHaveBeenCalled();
  goToWeb('https://example.com/a', keys, { open }, true, false, false, undefined, true);
  expect(open).toHaveBeenCalledWith('https://example.com/a', '_system');
});

// An allowed address has to match in its real host and in whole path segments: /learn/guide
// passes, /learning does not. Text before an @ is user information, so the host there is what
// follows it.
it.each([
  ['https://tips.example/learn/guide?x=1', true],
  ['https://tips.example/learn', true],
  ['https://tips.example/learning', false],
  ['https://tips.example.evil.test/learn/guide', false],
  ['https://evil.test/?to=https://tips.example/learn/', false],
  ['https://tips.example@evil.test/learn/', false],
  ['not an address', false],
])('allows %s: %s', (address, isAllowed) => {
  expect(checkUrlFromList(address, ['https://tips.example/learn'])).toBe(isAllowed);
});

/**
 * Drops the host and the first two path segments, leaving the part that depends on the race.
 */
const path = (address: string) => new URL(address).pathname.split('/').slice(3).join('/');

it('builds the addresses of films and photos', () => {
  expect(path(getRaceVideoUrl('2018-05-12 13:00:00', 1))).toBe(
    '2018/20180512/01/chi/replay-full_20180512_01_chi_1200kbps.mp4',
  );
  expect(path(getPassThroughUrl('2018-05-12', 10))).toBe(
    '2018/20180512/10/passthrough_20180512_10_1200kbps.mp4',
  );
  expect(path(getRaceImageUrl('2018-05-12', 1))).toBe('20180512R1_L.jpg');
  setLanguage('EN');
  expect(path(getRaceVideoUrl('2018-05-12', 1))).toContain('/eng/replay-full_20180512_01_eng');
});

it.each([
  ['2021-05-14', 'Sha Tin', '01'],
  ['2021-05-17 00:00:00', 'CONGHUA', 'ch01'],
  ['2021-05-17', 'Happy Valley', 'hv01'],
  ['2021-05-17', 'Sha Tin', 'st01'],
])('names the batch of a trial on %s at %s', (date, course, batch) => {
  // Counted after path has made its cut, the batch is the third segment.
  expect(path(getBarrierTrialUrl(date, 1, course)).split('/')[2]).toBe(batch);
});

// Only ZH_CN keeps the simplified page; EN gets the traditional one.
it('turns the broadcast page to the script of the language', () => {
  const page = 'https://tips.example/zh-hans/live';
  expect(['ZH_CN', 'ZH_TW', 'EN'].map((language) => setBroadcastLanguage(page, language))).toEqual([
    page,
    'https://tips.example/zh-hant/live',
    'https://tips.example/zh-hant/live',
  ]);
});

it.each(['EN', 'ZH_CN', 'ZH_TW'] as const)('opens the sticker page in %s', (language) => {
  setLanguage(language);
  expect(getStickerPageUrl()).toMatch(new RegExp(`/web/sticker\\.jsp\\?lang=${language}$`));
});
