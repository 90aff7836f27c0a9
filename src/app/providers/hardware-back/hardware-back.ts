import { inject, Injectable } from '@angular/core';
import { MenuController, Platform } from '@ionic/angular';
import { CustomNavParamService } from '../custom-nav-param/custom-nav-param';
import { ExitPromptProvider } from '../exit-prompt/exit-prompt';

/** Above the UI kit's own handlers (100 and below), under those of small overlays on the page (110). */
const PRIORITY = 105;

/**
 * The phone's back button, which the browser's Back stands for: undoes the last thing that the user did.
 * The root component starts it.
 */
@Injectable({ providedIn: 'root' })
export class HardwareBackProvider {
  private readonly platform = inject(Platform);
  private readonly navParams = inject(CustomNavParamService);
  private readonly menuCtrl = inject(MenuController);
  private readonly exitPrompt = inject(ExitPromptProvider);
  private undoing: Promise<unknown> = Promise.resolve();

  start(): void {
    this.platform.backButton.subscribeWithPriority(PRIORITY, () => {
      // Each press waits for the one before it: the UI kit would drop presses while an overlay closes.
      this.undoing = this.undoing
        .then(() => this.undo())
        .catch((error) => console.error('[HardwareBackProvider]', error));
    });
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
