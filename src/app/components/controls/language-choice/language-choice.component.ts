/*
 * Draws three buttons, one for each language, and passes the code of the tapped one to the
 * language provider. It keeps no copy of the present language: the pressed button is found by
 * comparing with `Constants.LANG_NAME` whenever the template is checked.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LanguageProvider } from '#app/providers/base/language/language';
import { Constants } from '#app/util/constants';

/** Each language by its own name, for those who cannot read the present one. */
@Component({
  selector: 'app-language-choice',
  imports: [TranslatePipe],
  template: `
    <div class="ui-choice" role="group" [attr.aria-label]="'language' | translate">
      @for (option of languages; track option.code) {
        <button
          type="button"
          [attr.lang]="option.tag"
          [attr.aria-pressed]="option.code === constants.LANG_NAME"
          (click)="language.change(option.code)"
        >
          {{ option.name }}
        </button>
      }
    </div>
  `,
  styles: `
    .ui-choice {
      display: flex;
    }
  `,
})
export class LanguageChoiceComponent {
  protected readonly language = inject(LanguageProvider);
  protected readonly constants = Constants;
  /**
   * `code` is what is compared and passed on; `tag` only fills the `lang` attribute, so that a
   * screen reader can pronounce each name properly.
   */
  protected readonly languages = [
    { code: Constants.LANG_ZH_TW, name: '繁體', tag: 'zh-Hant-HK' },
    { code: Constants.LANG_ZH_CN, name: '简体', tag: 'zh-Hans' },
    { code: Constants.LANG_EN, name: 'English', tag: 'en' },
  ];
}
