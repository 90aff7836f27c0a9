import { isLanguage, LANG_ZH_TW, type Language } from '#app/util/constants/languages';
import { setLanguage } from '#app/util/constants/run-time-values';
import { STORAGE_KEY_LANG } from '#app/util/constants/storage-keys';
import type { ValueStore } from './service-types';

interface Dictionaries {
  use(language: string): unknown;
}

/** What the page calls its language: fonts and screen readers go by it. */
const TAGS: Readonly<Record<Language, string>> = { ZH_TW: 'zh-Hant-HK', ZH_CN: 'zh-Hans', EN: 'en' };

/** Shows the app in the stored language. At the first start, Traditional Chinese is stored. */
export function applyStoredLanguage(customStorageProvider: ValueStore, translateService: Dictionaries): void {
  const stored = customStorageProvider.get(STORAGE_KEY_LANG);
  const language = isLanguage(stored) ? stored : LANG_ZH_TW;
  if (language !== stored) customStorageProvider.set(STORAGE_KEY_LANG, language);
  setLanguage(language);
  translateService.use(language);
  document.documentElement.lang = TAGS[language];
}
