import { type LoadingController } from '@ionic/angular';

/** What was announced as done stays readable for a moment. */
const LAST_LOOK = 1000;
/** Work that has failed says nothing more. It must not lock the app for that. */
const LONGEST_SILENCE = 20_000;

/** One popup over the whole app while long database work runs. It has no way out for the user, so it goes by itself. */
export class ProgressPopup {
  private popup?: Promise<HTMLIonLoadingElement>;
  private closing?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly loadings: LoadingController,
    private readonly isWindows: boolean,
  ) {}

  get isOpen(): boolean {
    return this.popup !== undefined;
  }

  /** Opens the popup, or changes what it says. */
  async say(message: string): Promise<void> {
    this.closeIn(LONGEST_SILENCE);
    if (this.popup) {
      (await this.popup).message = message;
      return;
    }
    const popup = this.create(message);
    this.popup = popup;
    const element = await popup;
    // It may have been closed before it was there.
    if (this.popup === popup) await element.present();
  }

  closeSoon(): void {
    if (this.isOpen) this.closeIn(LAST_LOOK);
  }

  async close(): Promise<void> {
    clearTimeout(this.closing);
    const { popup } = this;
    this.popup = undefined;
    await (await popup)?.dismiss();
  }

  private closeIn(time: number): void {
    clearTimeout(this.closing);
    this.closing = setTimeout(() => void this.close(), time);
  }

  private create(message: string): Promise<HTMLIonLoadingElement> {
    return this.loadings.create({
      message,
      backdropDismiss: false,
      cssClass: ['floatingBarLoading', ...(this.isWindows ? ['spinner-disabled-animation'] : [])],
      spinner: this.isWindows ? 'dots' : null,
    });
  }
}
