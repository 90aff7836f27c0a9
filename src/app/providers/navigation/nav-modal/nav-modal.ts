import { inject, Injectable, type Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';
import { ModalController } from '#app/providers/base/dialogs/dialogs';
import type { NavModalPage } from './nav-modal.page';
import { OpenModal, type PageParams } from './open-modal';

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
  /** Resolves however it closes; `data` is what it was closed with, if anything. */
  onDidDismiss<T = unknown>(): Promise<{ data?: T }>;
}

/** The role under which dialogs close when all of them do. */
const ALL = 'all';

/** From this depth on, dialogs no longer get smaller. */
const DEEPEST = 40;

/**
 * Dialogs that hold pages. A page inside one opens further pages with `ionNavPush` and goes back with
 * `ionNavPop`; `dismiss` closes the dialog whole.
 */
@Injectable({ providedIn: 'root' })
export class NavModalController {
  private readonly modalCtrl = inject(ModalController);
  /** Bottom first. */
  private readonly open: OpenModal[] = [];
  private activeName = { name: '', navType: '' };

  /** True while the header cycles through the pages by itself. */
  autoNavStarted = false;

  /** The parameters of the page on top of the top dialog. */
  get params(): PageParams | null {
    return this.open.at(-1)?.topParams ?? null;
  }

  /** The pages of the top dialog. */
  get ionNavRef(): IonNav | null {
    return this.open.at(-1)?.nav ?? null;
  }

  async create(
    page: Type<unknown>,
    params: PageParams | null = {},
    { cssClass = '', backdropDismiss = true, staysOpen }: NavModalOptions = {},
  ): Promise<NavModal> {
    const componentProps: Partial<NavModalPage> = { page, params: params ?? {}, controller: this };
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
    return {
      present: () => this.present(modal),
      onDidDismiss: () => element.onDidDismiss(),
    };
  }

  async dismiss(data?: unknown): Promise<void> {
    await this.open.at(-1)?.element.dismiss(data);
  }

  async dismissAll(): Promise<void> {
    await Promise.all([...this.open].reverse().map(({ element }) => element.dismiss(undefined, ALL)));
  }

  /**
   * Lets the dialog on top finish first, whichever way the user takes out of it. With false it stays open, unless it
   * `isForced` to go with all others: then there is nobody to ask.
   */
  askBeforeDismiss(mayClose: (isForced: boolean) => Promise<boolean>): void {
    const element = this.open.at(-1)?.element;
    if (element) element.canDismiss = async (_data, role) => (await mayClose(role === ALL)) || role === ALL;
  }

  isShowingModal(): boolean {
    return this.open.length > 0;
  }

  async ionNavPush(page: Type<unknown>, params: PageParams | null = {}): Promise<void> {
    await this.open.at(-1)?.push(page, params ?? {});
  }

  async ionNavPop(): Promise<void> {
    await this.open.at(-1)?.pop();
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
    element.addEventListener('ionModalWillDismiss', forget);
    try {
      await element.present();
    } catch (error) {
      forget();
      throw error;
    }
  }
}
