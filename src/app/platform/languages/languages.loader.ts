import { TranslateLoader, type TranslationObject } from '@ngx-translate/core';
import { from, type Observable } from 'rxjs';

/** The dictionaries ship with the app as chunks of their own, so a change of language needs no server. */
const dictionaries: Record<string, () => Promise<{ default: TranslationObject }>> = {
  ZH_TW: () => import('../../../assets/languages/ZH_TW.json'),
  ZH_CN: () => import('../../../assets/languages/ZH_CN.json'),
  EN: () => import('../../../assets/languages/EN.json'),
};

export class LanguagesLoader extends TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    const load = dictionaries[lang];
    if (!load) throw new Error(`There is no dictionary for "${lang}"`);
    return from(load().then((file) => file.default));
  }
}
