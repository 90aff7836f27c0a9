import { type LoadingController } from '#app/providers/base/dialogs/dialogs';

/** What was announced as done stays readable for a moment. */
const LAST_LOOK = 1000;
/** Work that has failed says nothing more. It must not lock the app for that. */
const LONGEST_SILENCE = 20_000;

/** One popup over the whole app while long database work runs. It goes by itself. */
export class DataUpdatePopup {
  private popup?: Promise<HTMLIonLoadingElement>;
  private closing?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly loadings: LoadingController,
    private readonly isWindows: boolean,
  ) {}

  get isOpen(): boolean {
    return this.popup !== undefined;
  }

  /**
   * Opens the popup, or changes what it says. A tap puts it away for the rest of the work if that `mayBeLeft` to itself.
   */
  async say(message: string, mayBeLeft = false): Promise<void> {
    this.closeIn(LONGEST_SILENCE);
    if (this.popup) {
      Object.assign(await this.popup, { message, backdropDismiss: mayBeLeft });
      return;
    }
    const popup = this.create(message, mayBeLeft);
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

  private create(message: string, backdropDismiss: boolean): Promise<HTMLIonLoadingElement> {
    return this.loadings.create({
      message,
      backdropDismiss,
      cssClass: ['floatingBarLoading', ...(this.isWindows ? ['spinner-disabled-animation'] : [])],
      spinner: this.isWindows ? 'dots' : null,
    });
  }
}
