import { DOCUMENT, inject, Injectable, NgZone, type Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';
import { shieldFromSecondTap } from '#app/directives/ignore-second-tap';
import { ModalController } from '#app/providers/base/dialogs/dialogs';
import type { NavModalPage } from './nav-modal.page';
import { ALL, OpenModal, type PageParams } from './open-modal';

export interface NavModalOptions {
  cssClass?: string;
  /** False: a tap beside it does nothing. Escape closes it all the same. */
  backdropDismiss?: boolean;
  /** Neither the user nor the Back button closes it; only `dismissAll` does. */
  staysOpen?: boolean;
}

/** A dialog that is ready to be shown. */
export interface NavModal {
  present(): Promise<void>;
  /** Itself alone, whatever lies over it. */
  close(): Promise<void>;
  /** Resolves however it closes; `data` is what it was closed with, if anything. */
  onDidDismiss<T = unknown>(): Promise<{ data?: T }>;
}

/** From this depth on, dialogs no longer get smaller. */
const DEEPEST = 40;

/** Dialogs that hold pages. This acts on the one on top; a page acts on its own, which is its `OpenModal`. */
@Injectable({ providedIn: 'root' })
export class NavModalController {
  private readonly modalCtrl = inject(ModalController);
  private readonly document = inject(DOCUMENT);
  /** Bottom first. */
  private readonly open: OpenModal[] = [];
  private activeName = { name: '', navType: '' };
  /** How often all were closed. */
  private clearings = 0;
  /** Keys click too, but nowhere. */
  private lastTap?: MouseEvent;

  /** True while the header cycles through the pages by itself. */
  autoNavStarted = false;

  constructor() {
    const note = (tap: MouseEvent) => (this.lastTap = tap.detail ? tap : undefined);
    inject(NgZone).runOutsideAngular(() => this.document.addEventListener('click', note, true));
  }

  /** The one that the user can reach. */
  get top(): OpenModal | null {
    return this.open.at(-1) ?? null;
  }

  /** The parameters of the page on top of the top dialog. */
  get params(): PageParams | null {
    return this.top?.topParams ?? null;
  }

  /** The pages of the top dialog. */
  get ionNavRef(): IonNav | null {
    return this.top?.nav ?? null;
  }

  /** The page may still be on its way. Once `dismissAll` has been called meanwhile, the dialog no longer shows. */
  async create(
    page: Type<unknown> | Promise<Type<unknown>>,
    params: PageParams | null = {},
    { cssClass = '', backdropDismiss = true, staysOpen }: NavModalOptions = {},
  ): Promise<NavModal> {
    this.shield();
    const { clearings } = this;
    const componentProps: Partial<NavModalPage> = {
      page: await page,
      params: params ?? {},
      controller: this,
    };
    const { NavModalPage } = await import('./nav-modal.page');
    const element = await this.modalCtrl.create({
      component: NavModalPage,
      componentProps,
      cssClass: `navModal ${cssClass}`,
      ...(staysOpen ? { canDismiss: async (_data?: unknown, role?: string) => role === ALL } : {}),
    });
    // The kit's own option takes Escape away as well, and with it the way out by keys.
    if (!backdropDismiss) element.addEventListener('ionBackdropTap', (tap) => tap.stopPropagation(), true);
    const modal = (componentProps.host = new OpenModal(element, componentProps.params!));
    const isCalledOff = () => clearings !== this.clearings;
    return {
      present: async () => (isCalledOff() ? element.remove() : this.present(modal)),
      close: () => modal.close(),
      // The kit's promise is kept only to those who ask before it closes.
      onDidDismiss: async () => (element.isConnected ? element.onDidDismiss() : {}),
    };
  }

  async dismiss(data?: unknown): Promise<void> {
    await this.top?.close(data);
  }

  async dismissAll(): Promise<void> {
    this.clearings++;
    await Promise.all([...this.open].reverse().map(({ element }) => element.dismiss(undefined, ALL)));
  }

  isShowingModal(): boolean {
    return this.open.length > 0;
  }

  async ionNavPush(page: Type<unknown>, params: PageParams | null = {}): Promise<void> {
    await this.top?.push(page, params ?? {});
  }

  async ionNavPop(): Promise<void> {
    await this.top?.pop();
  }

  setActiveName(name: string, navType: string): void {
    this.activeName = { name, navType };
  }

  getActiveName(): { name: string; navType: string } {
    return this.activeName;
  }

  private async present(modal: OpenModal): Promise<void> {
    const { element } = modal;
    this.open.push(modal);
    element.style.setProperty('--depth', String(Math.min(this.open.length, DEEPEST)));
    // Once it starts to close, parameters are read from what lies below: its opener may already go on from there.
    const forget = () => this.open.includes(modal) && this.open.splice(this.open.indexOf(modal), 1);
    element.addEventListener('ionModalWillDismiss', () => {
      this.shield();
      forget();
    });
    try {
      await element.present();
    } catch (error) {
      forget();
      throw error;
    }
  }

  /** The second of two quick taps must hit neither what the first one opens nor what it uncovers. */
  private shield(): void {
    if (this.lastTap) shieldFromSecondTap(this.lastTap, this.document.body);
  }
}
