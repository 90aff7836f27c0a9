/*
 * Switches the app's language in a fixed order: load the dictionary, store the choice, apply what
 * is stored, then tell the screens through the event bus. A start of the app takes only the
 * applying step. The window title follows the translation service's own change event, so neither
 * path has to set it.
 */
import { inject, Injectable } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { StartAgain } from '#app/providers/base/start-again/start-again';

/** The one way to another language: texts, the data's own names and the page's fonts follow. */
@Injectable({ providedIn: 'root' })
export class LanguageProvider {
  private readonly storage = inject(CustomStorageProvider);
  private readonly translate = inject(TranslateService);
  private readonly events = inject(TempCustomEventService);
  private readonly startAgain = inject(StartAgain);

  constructor() {
    const title = inject(Title);
    this.translate.onLangChange.subscribe(() => title.setTitle(this.translate.instant('appName')));
  }

  /** At the start of the app. */
  apply(): void {
    Util.applyStoredLanguage(this.storage, this.translate);
  }

  /**
   * Nothing is stored until the dictionary has loaded. If loading fails, the method ends with the
   * offer of a new start, and the stored language, the applied one and the screens stay as they
   * were.
   */
  async change(language: string): Promise<void> {
    if (language === Constants.LANG_NAME) return;
    try {
      await firstValueFrom(this.translate.use(language));
    } catch (error) {
      console.warn('[LanguageProvider]', error);
      return this.startAgain.offerForFile();
    }
    this.storage.set(Constants.STORAGE_KEY_LANG, language);
    // Reads the language back from storage, so it has to come after `set`.
    this.apply();
    this.events.publish('userSettings:changeLanguage');
  }
}
