/*
 * Shows one sticker pack and hands its pictures to the device, singly or all together. Both ways
 * run through one method that reads the files, offers them for sharing and falls back to saving. A
 * busy flag lets one such transfer run at a time, and a stored mark for each pack makes the page
 * ask before the whole pack is taken again.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { StickerCount } from '#app/pages/help/stickers/sticker-count';
import { stickerPacks } from '#app/pages/help/stickers/sticker-packs';
import { OutgoingFiles } from '#app/platform/transfer/outgoing-files';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { Constants } from '#app/util/constants';

/** All pictures of a pack: a tap sends one, or saves it where the device has no way to send. */
@Component({
  selector: 'page-sticker-preview',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './sticker-preview.page.html',
  styleUrl: './sticker-preview.page.scss',
})
export class StickerPreviewPage extends BasePage {
  private readonly count = inject(StickerCount);
  private readonly storage = inject(CustomStorageProvider);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly notice = inject(BriefNotice);
  protected readonly files = inject(OutgoingFiles);

  /**
   * Stands before currentPack, as fields are set in order and readPack() needs the number.
   */
  private readonly packNum = this.navParams.get<number>('packNum') ?? 1;
  private readonly socialMedia = this.navParams.get<string>('socialMedia') ?? 'WhatsApp';
  protected readonly isWeChat = this.socialMedia === 'WeChat';
  protected currentPack = this.readPack();
  protected isBusy = false;

  constructor() {
    super();
    // The picture paths contain the script, so a change of language needs the pack built anew.
    this.shown.on('userSettings:changeLanguage', () => (this.currentPack = this.readPack()));
  }

  protected send(picture: string): Promise<boolean> {
    return this.handOver([picture]);
  }

  /** The whole pack, for an album from which the messaging app can take it. */
  protected async store(): Promise<void> {
    const key = `${Constants.STORAGE_KEY_STICKER_SAVED}-${this.packNum}`;
    if (this.storage.get(key) !== null && !(await this.isWantedAgain())) return;
    // The mark is set only after success: a failed transfer, or one turned away as busy, leaves
    // the pack without it, and the next try does not ask.
    if (await this.handOver(this.currentPack.pictures)) this.storage.set(key, '1');
  }

  protected navigateToInstallation(): void {
    void this.navParams.navigate(['/sticker-tutorial']);
  }

  private readPack() {
    // Packs count from 1 and the array from 0, so pack 3 is at index 2. The number must be that of
    // an existing pack.
    return stickerPacks()[this.packNum - 1]!;
  }

  private async isWantedAgain(): Promise<boolean> {
    const text = (key: string, values?: object) => this.translate.instant(key, values) as string;
    const alert = await this.alertCtrl.create({
      message: text('weChatStickersSaveAgain', { packName: text(this.currentPack.title) }),
      buttons: [
        { text: text('cancel'), role: 'cancel' },
        { text: text('ok'), role: 'confirm' },
      ],
      backdropDismiss: false,
    });
    await alert.present();
    return (await alert.onWillDismiss()).role === 'confirm';
  }

  private async handOver(pictures: readonly string[]): Promise<boolean> {
    if (this.isBusy) return false;
    // Set before the first await, so a second tap finds it and gets false.
    this.isBusy = true;
    // Not awaited, as counting must not hold up the pictures; it handles its own errors.
    void this.count.logStickerToServer(this.socialMedia);
    try {
      // One unreadable picture fails the whole call, so no partial pack is handed over.
      const files = await Promise.all(pictures.map((picture) => this.files.read(picture)));
      if (!(await this.files.share(files))) await this.files.save(files);
      return true;
    } catch (error) {
      console.warn('[StickerPreviewPage]', error);
      void this.notice.say('stickersNotSaved');
      return false;
    } finally {
      this.isBusy = false;
    }
  }
}
