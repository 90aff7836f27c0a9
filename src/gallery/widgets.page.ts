/*
 * Shows the list of examples and lets one switch the language for all of them. The language is
 * settled in the constructor, before the template is first drawn, and the buttons' later choices
 * take the same path through choose.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, DOCUMENT, inject } from '@angular/core';
import { IonContent } from '#app/platform/kit';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';
import { examples } from './examples';

const languages = [
  { code: 'ZH_TW', tag: 'zh-Hant-HK', name: '繁體' },
  { code: 'ZH_CN', tag: 'zh-Hans', name: '简体' },
  { code: 'EN', tag: 'en', name: 'English' },
];

/** Every shared widget in its states. `?lang=EN` opens it in a language. */
@Component({
  selector: 'app-widgets',
  imports: [IonContent, NgComponentOutlet],
  templateUrl: './widgets.page.html',
  styleUrl: './widgets.page.scss',
})
export class WidgetsPage {
  private readonly translate = inject(TranslateService);
  private readonly document = inject(DOCUMENT);

  protected readonly languages = languages;
  protected readonly examples = examples;
  protected chosen = '';

  constructor() {
    const asked = new URLSearchParams(this.document.location.search).get('lang');
    // The code must match exactly: a missing, unknown or lower-case one such as 'en' falls back to
    // ZH_TW, the first entry.
    this.choose(languages.find(({ code }) => code === asked) ?? languages[0]!);
  }

  /**
   * Four places hold the language and have to change together: the page's own mark, the document's
   * lang attribute, Constants and the translation service.
   */
  protected choose({ code, tag }: (typeof languages)[number]): void {
    this.chosen = code;
    this.document.documentElement.lang = tag;
    Constants.setLanguage(code);
    this.translate.use(code);
  }
}
