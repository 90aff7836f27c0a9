import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { SocketErrorComponent } from '#app/components/frame/no-connection/no-connection.component';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { ContactsProvider } from '#app/providers/notices/contacts/contacts';
import { WebSocketService } from '#app/services/web-socket.service';
import { STICKER_LINKS } from '#app/util/constants/run-time-values';
import { StickerCount } from './sticker-count';
import { stickerPacks } from './sticker-packs';

/** So many pictures give an idea of a pack. */
const SAMPLES = 4;

/** The sticker packs, and for which messaging apps one can have them. */
@Component({
  selector: 'page-sticker',
  imports: [
    BackButtonComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    SocketErrorComponent,
    TranslatePipe,
  ],
  templateUrl: './stickers.page.html',
  styleUrl: './stickers.page.scss',
})
export class StickerPage extends BasePage {
  private readonly opener = inject(OutsideOpenerProvider);
  private readonly count = inject(StickerCount);
  private readonly alerts = inject(AlertController);
  private readonly contacts = inject(ContactsProvider);
  private readonly translate = inject(TranslateService);
  protected readonly server = inject(WebSocketService);

  protected readonly SAMPLES = SAMPLES;
  protected packs = stickerPacks();
  /** Not on the device, and out of reach. */
  protected isMissing = false;

  constructor() {
    super();
    this.shown.on('userSettings:changeLanguage', () => (this.packs = stickerPacks()));
    this.shown.follow(this.server.reachable$, () => (this.isMissing = false));
  }

  /** The server may name them after the page has opened. */
  protected get stickerUrl(): typeof STICKER_LINKS {
    return STICKER_LINKS;
  }

  /** As the links: it comes with the connection. */
  protected get phone(): string | undefined {
    return this.contacts.contacts.phone;
  }

  protected openPreview(packNum: number, socialMedia: string): void {
    void this.navParams.navigate(['/sticker-preview'], { state: { packNum, socialMedia } });
  }

  /** That app takes over and adds the whole pack. */
  protected openBrowserTab(url: string, socialMedia: string): void {
    if (this.opener.open(url)) void this.count.logStickerToServer(socialMedia);
  }
  /** Whom to ask for the stickers in WeChat itself. */
  protected async showWeChatContact(title: string): Promise<void> {
    const alert = await this.alerts.create({
      header: this.translate.instant(title),
      message: `${this.translate.instant('weChatSendMessageSticker')}\n${this.phone}`,
      cssClass: 'weChatContact',
    });
    await alert.present();
  }
}
