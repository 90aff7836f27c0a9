/*
 * Runs applyStoredLanguage on a one-value store and compares four effects at once: the stored
 * value, LANG_NAME, the dictionary call and the page's lang attribute.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { LANG_NAME, setLanguage } from '#app/util/constants/run-time-values';
import { applyStoredLanguage } from './language';

// LANG_NAME outlives a case, so it is put back here.
afterEach(() => setLanguage('ZH_TW'));

it.each([
  [null, 'ZH_TW', 'zh-Hant-HK'],
  ['', 'ZH_TW', 'zh-Hant-HK'],
  ['EN', 'EN', 'en'],
  ['EN, (SELECT 1)', 'ZH_TW', 'zh-Hant-HK'],
])('with %j stored the app speaks %s', (stored, language, tag) => {
  let value: unknown = stored;
  const use = vi.fn();
  applyStoredLanguage({ get: () => value, set: (_, next) => void (value = next) }, { use });
  expect([value, LANG_NAME, use.mock.lastCall, document.documentElement.lang]).toEqual([
    language,
    language,
    [language],
    tag,
  ]);
});
