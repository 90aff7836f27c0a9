import { inject, Injectable } from '@angular/core';
import { LoadingController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { type CUSTOM_LOADING_ID, LoadingQueue } from './loading-queue';

/** No overlay stays longer, whatever becomes of the reply. */
const LIMIT = 5000;

/** Commands that run in the background. */
const SILENT: readonly number[] = [
  Constants.WS_CODE_PING_REQUEST,
  Constants.WS_CODE_GET_RACE_DAY_INFO_REQUEST,
  Constants.WS_CODE_GET_USER_REQUEST,
];

/** The overlay of one command, from the moment that it is wanted. */
interface CommandOverlay {
  id: number;
  isOver: boolean;
  element?: HTMLIonLoadingElement;
}

/** The overlays that say that something is loading. */
@Injectable({ providedIn: 'root' })
export class LoadingCtrlProvider {
  private readonly loadingCtrl = inject(LoadingController);
  private readonly translate = inject(TranslateService);
  private readonly isWindows = inject(CustomPlatformService).is('windows');
  private readonly queue = new LoadingQueue();
  private current: CommandOverlay | null = null;

  /** The progress line to draw over the page, or null. */
  readonly topLoading$ = this.queue.top.asObservable();

  /** The command, or pseudo command, whose overlay is up. */
  get cmd(): number | null {
    return this.current?.id ?? null;
  }

  /** Resolves once the overlay shows, or at once when the command gets none: there is one at a time. */
  async createCmdLoading(id: number): Promise<true> {
    if (!this.current && !SILENT.includes(id)) await this.showLoading(id);
    return true;
  }

  /** Closes the overlay of this command, and no other one's. */
  async dismissCmdLoading(id: number): Promise<void> {
    const overlay = this.current;
    if (overlay?.id !== id) return;
    this.current = null;
    overlay.isOver = true;
    await overlay.element?.dismiss();
  }

  async showLoading(id: number): Promise<void> {
    const overlay: CommandOverlay = { id, isOver: false };
    this.current = overlay;
    try {
      const element = await this.build(LIMIT);
      // The reply came before there was anything to draw.
      if (overlay.isOver) return element.remove();
      overlay.element = element;
      element.onDidDismiss().then(() => this.forget(overlay));
      await element.present();
    } catch (error) {
      // Nobody's command waits for an overlay that cannot be drawn.
      console.error('[LoadingCtrlProvider.showLoading]', error);
      this.forget(overlay);
    }
  }

  /** An overlay that is on its way to the screen. The caller closes it. */
  async create(): Promise<HTMLIonLoadingElement> {
    const element = await this.build(LIMIT);
    element.present().catch((error) => console.error('[LoadingCtrlProvider.create]', error));
    return element;
  }

  /** An overlay that shows; with -1 it stays until the caller closes it. */
  async createWithTimeOut(limit = LIMIT): Promise<HTMLIonLoadingElement> {
    const element = await this.build(limit);
    await element.present();
    return element;
  }

  showCustomLoading(id: CUSTOM_LOADING_ID, message: string, spinner = 'circles'): void {
    this.queue.add({ id, message, spinner: this.isWindows ? 'dots' : spinner, isVisible: true });
  }

  setTopCustomLoading(id: CUSTOM_LOADING_ID): void {
    this.queue.raise(id);
  }

  /** Takes every progress line of this owner away. */
  dismissCustomLoading(id: CUSTOM_LOADING_ID): void {
    this.queue.remove(id);
  }

  private build(limit: number): Promise<HTMLIonLoadingElement> {
    const message = this.translate.instant('loading') as string;
    return this.loadingCtrl.create({ message, spinner: 'circles', duration: limit === -1 ? 0 : limit });
  }

  private forget(overlay: CommandOverlay): void {
    if (this.current === overlay) this.current = null;
  }
}
