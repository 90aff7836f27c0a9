/** The language codes name the dictionaries and the per-language columns of the databases alike. */
export const LANG_EN = 'EN';
export const LANG_ZH_TW = 'ZH_TW';
export const LANG_ZH_CN = 'ZH_CN';

export const LANGUAGES = [LANG_ZH_TW, LANG_ZH_CN, LANG_EN] as const;
export type Language = (typeof LANGUAGES)[number];

/** Language segments in the addresses of web pages. */
export const LANG_TRADITIONAL = 'zh-hant';
export const LANG_SIMPLIFIED = 'zh-hans';

/** Guards every place where a language code becomes the name of a database column. */
export function isLanguage(code: unknown): code is Language {
  return LANGUAGES.includes(code as Language);
}
