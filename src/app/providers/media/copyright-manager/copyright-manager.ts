import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { COPYRIGHT_TYPE } from './copyright-type';

export { COPYRIGHT_TYPE };

interface ConsentChoice {
  choseAgree: true;
  doNotRemindAgain: boolean;
}

const REMEMBER = 'doNotRemindAgain';

/** These two are about the device; consent to a kind of media goes with the user. */
const KEYS_ON_DEVICE: Partial<Record<COPYRIGHT_TYPE, string>> = {
  [COPYRIGHT_TYPE.RECOMMENDED_MOUSE_TRACKPAD]: Constants.STORAGE_KEY_RECOMMENDED_MOUSE_TRACKPAD,
  [COPYRIGHT_TYPE.NOTICE]: Constants.STORAGE_KEY_COPYRIGHT_NOTICE,
};

/** Every other kind is a film. */
const TITLES: Partial<Record<COPYRIGHT_TYPE, string>> = {
  [COPYRIGHT_TYPE.RECOMMENDED_MOUSE_TRACKPAD]: 'copyrightPopoverHeader_Recommendation',
  [COPYRIGHT_TYPE.NOTICE]: 'copyrightPopoverHeader_Notice',
  [COPYRIGHT_TYPE.RACE_IMAGE]: 'copyrightPopoverHeader_Photo',
  [COPYRIGHT_TYPE.RACE_FINISH_PHOTO]: 'copyrightPopoverHeader_Photo',
};

/** Asks for consent before films and photos of others open. */
@Injectable({ providedIn: 'root' })
export class CopyrightManagerProvider {
  private readonly db = inject(DbProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private lastPrompt: Promise<unknown> = Promise.resolve();

  showingPopup = false;

  /**
   * True when the user agrees, now or once for all: only then may the media open. One question at a time. `inTheTap` does
   * what needs the tap on "Agree" itself and can't wait for the question to be gone.
   */
  agreeCopyright(type: COPYRIGHT_TYPE, inTheTap?: () => void): Promise<boolean> {
    const answer = this.lastPrompt.then(() => this.ask(type, inTheTap));
    this.lastPrompt = answer.catch(() => undefined);
    return answer;
  }

  getTitle(type: COPYRIGHT_TYPE): string {
    return this.translate.instant(TITLES[type] ?? 'copyrightPopoverHeader_Video');
  }

  private async ask(type: COPYRIGHT_TYPE, inTheTap?: () => void): Promise<boolean> {
    if (await this.isRemembered(type)) {
      inTheTap?.();
      return true;
    }
    const choice = await this.prompt(type, inTheTap);
    if (!choice) return false;
    // The user has agreed: a choice that cannot be kept only means that the question comes again.
    if (choice.doNotRemindAgain)
      await this.remember(type).catch((error) => console.error('[agreeCopyright]', error));
    return true;
  }

  private async prompt(type: COPYRIGHT_TYPE, inTheTap?: () => void): Promise<ConsentChoice | undefined> {
    const agree = (ticked: string[]) => {
      inTheTap?.();
      this.showingPopup = false;
      const choice: ConsentChoice = { choseAgree: true, doNotRemindAgain: ticked.includes(REMEMBER) };
      void alert.dismiss(choice);
      return false;
    };
    const isAdvice = type === COPYRIGHT_TYPE.RECOMMENDED_MOUSE_TRACKPAD;
    const alert = await this.alertCtrl.create({
      header: this.getTitle(type),
      message: this.translate.instant(isAdvice ? 'mouseTrackpadAdvice' : 'copyrightNotice'),
      inputs: [{ type: 'checkbox', value: REMEMBER, label: this.translate.instant('dontRemindAgain') }],
      buttons: [
        { text: this.translate.instant('cancel'), role: 'cancel' },
        { text: this.translate.instant('agree'), handler: agree },
      ],
    });
    this.showingPopup = true;
    await alert.present();
    const { data } = await alert.onDidDismiss<ConsentChoice>();
    this.showingPopup = false;
    return data?.choseAgree ? data : undefined;
  }

  private async isRemembered(type: COPYRIGHT_TYPE): Promise<boolean> {
    const key = KEYS_ON_DEVICE[type];
    const stored = key ? this.storage.get(key) : await this.db.getClientParam(paramOf(type));
    return stored === 'true';
  }

  private async remember(type: COPYRIGHT_TYPE): Promise<void> {
    const key = KEYS_ON_DEVICE[type];
    if (key) return this.storage.set(key, 'true');
    await this.db.updateClientParam(paramOf(type), 'true');
    // The film does not wait for it.
    void this.db.updateClientDb2Server('copurightManagerAfreeCopyright', null, null, false);
  }
}

/** Other devices of the user read the same rows, so the names may never change. */
const paramOf = (type: COPYRIGHT_TYPE) => `copyright-${COPYRIGHT_TYPE[type]}`;
