import { optionalText } from './payload';
import { type Payload } from './handler';

const LANGUAGES = ['ZH_TW', 'ZH_CN', 'EN'] as const;
export type Language = (typeof LANGUAGES)[number];

/** The language that the request names, Traditional Chinese when it names none we have. Safe as a column name. */
export function languageOf(payload: Payload, field = 'lang'): Language {
  const asked = optionalText(payload, field);
  return LANGUAGES.find((language) => language === asked) ?? 'ZH_TW';
}
