/*
 * Drives `LanguageProvider.change` through one switch that succeeds and one whose dictionary fails
 * to load, with a stub in place of `StartAgain` that only counts the offers.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateLoader, provideTranslateService, TranslateLoader } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { Constants } from '#app/util/constants';
import { LanguageProvider } from './language';

/**
 * Fails for EN alone; any other language gets an empty dictionary, which is enough for `use` to
 * succeed.
 */
class Dictionaries extends TranslateLoader {
  getTranslation(language: string) {
    return language === 'EN' ? throwError(() => new TypeError('The module is gone')) : of({});
  }
}

it('offers a new start when the words of a language cannot be had, and stays with the present one', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const offerForFile = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ loader: provideTranslateLoader(Dictionaries) }),
      { provide: StartAgain, useValue: { offerForFile } },
    ],
  });
  const language = TestBed.inject(LanguageProvider);
  // `change` returns at once for the language already in `Constants.LANG_NAME`, so another one is
  // set first to make sure that EN is really asked for.
  await language.change('ZH_CN');
  await language.change('EN');
  expect([Constants.LANG_NAME, offerForFile.mock.calls.length]).toEqual(['ZH_CN', 1]);
});
