import { TranslateLoader, type TranslationObject } from '@ngx-translate/core';
import { from, type Observable, of } from 'rxjs';

/** The dictionaries ship with the app as chunks of their own, so a change of language needs no server. */
const dictionaries: Record<string, () => Promise<{ default: TranslationObject }>> = {
  ZH_TW: () => import('../../../assets/languages/ZH_TW.json'),
  ZH_CN: () => import('../../../assets/languages/ZH_CN.json'),
  EN: () => import('../../../assets/languages/EN.json'),
};

/** Those that are here. Asked for once more, even they would come a task later, and a start waits for their words. */
const fetched = new Map<string, TranslationObject>();

export async function fetchDictionary(lang: string): Promise<TranslationObject> {
  const load = dictionaries[lang];
  if (!load) throw new Error(`There is no dictionary for "${lang}"`);
  const dictionary = (await load()).default;
  fetched.set(lang, dictionary);
  return dictionary;
}

export class LanguagesLoader extends TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    const dictionary = fetched.get(lang);
    return dictionary ? of(dictionary) : from(fetchDictionary(lang));
  }
}
