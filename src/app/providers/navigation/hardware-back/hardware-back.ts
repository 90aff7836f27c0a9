import { DOCUMENT, inject, Injectable } from '@angular/core';
import { MenuController } from '#app/platform/kit';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { ExitPromptProvider } from '#app/providers/navigation/exit-prompt/exit-prompt';

/** Above the UI kit's own handlers (100 and below), under those of small overlays on the page (110). */
const PRIORITY = 105;

interface Handler {
  priority: number;
  handler: (next: () => void) => unknown;
}

/**
 * The phone's back button, which the browser's Back stands for: undoes the last thing that the user did.
 * The root component starts it.
 */
@Injectable({ providedIn: 'root' })
export class HardwareBackProvider {
  private readonly document = inject(DOCUMENT);
  private readonly navParams = inject(CustomNavParamService);
  private readonly menuCtrl = inject(MenuController);
  private readonly exitPrompt = inject(ExitPromptProvider);
  private undoing: Promise<unknown> = Promise.resolve();

  start(): void {
    this.document.addEventListener('backbutton', () => this.press());
  }

  /**
   * Asks around as the UI kit does, so that `Platform.backButton` works as everywhere. The kit's own listener
   * is no use here: it starts late, and drops presses while it is busy.
   */
  private press(): void {
    const handlers: Handler[] = [{ priority: PRIORITY, handler: () => this.undoInTurn() }];
    const register = (priority: number, handler: Handler['handler']) =>
      handlers.unshift({ priority, handler });
    this.document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
    handlers.sort((a, b) => b.priority - a.priority);
    const next = () => void handlers.shift()?.handler(next);
    next();
  }

  private undoInTurn(): void {
    this.undoing = this.undoing
      .then(() => this.undo())
      .catch((error) => console.error('[HardwareBackProvider]', error));
  }

  private async undo(): Promise<void> {
    const { navParams } = this;
    if (await navParams.closeAlert()) return;
    if (await navParams.closePopover()) return;
    if (await navParams.closeModal()) return;
    if (await this.menuCtrl.getOpen()) return void (await this.menuCtrl.close());
    if (!navParams.executeStackChildren()) return;
    if (navParams.ionRouterOutlet?.canGoBack()) await navParams.pop();
    else await this.exitPrompt.confirmExitApp();
  }
}
