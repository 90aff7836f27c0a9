/*
 * Hands the translation library its dictionaries by language code, from memory when one is at hand
 * and otherwise through a dynamic import.
 */
import { TranslateLoader, type TranslationObject } from '@ngx-translate/core';
import { from, type Observable, of } from 'rxjs';
import { Fetched } from '#app/util/fetched';

/** The dictionaries ship with the app as chunks of their own, so a change of language needs no server. */
const dictionaries: Record<string, Fetched<TranslationObject>> = {
  ZH_TW: new Fetched(() => import('../../../assets/languages/ZH_TW.json').then((m) => m.default)),
  ZH_CN: new Fetched(() => import('../../../assets/languages/ZH_CN.json').then((m) => m.default)),
  EN: new Fetched(() => import('../../../assets/languages/EN.json').then((m) => m.default)),
};

export async function fetchDictionary(lang: string): Promise<TranslationObject> {
  const dictionary = dictionaries[lang];
  if (!dictionary) throw new Error(`There is no dictionary for "${lang}"`);
  return dictionary.fetch();
}

export class LanguagesLoader extends TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    // `of` emits during the subscription itself, while a promise would emit later even if already
    // settled. An unknown code such as "FR" has no entry, falls through to `fetchDictionary`, and
    // its rejection becomes the observable's error.
    const dictionary = dictionaries[lang]?.value;
    return dictionary ? of(dictionary) : from(fetchDictionary(lang));
  }
}
