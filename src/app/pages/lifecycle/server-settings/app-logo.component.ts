/*
 * Counts taps on the logo and, from the tenth on, opens the server settings in a modal. If the
 * form closes with the wish to see the stuck start, the app is sent to the start-up page in that
 * state.
 */
import { Component, inject } from '@angular/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { StacksRoute } from '#app/util/enums/index';

/** So many taps on the logo open the server settings. */
const MAINTENANCE_TAPS = 10;

/** The app's sign on the pages before the races, and the way to the server settings for those who know it. */
@Component({
  selector: 'app-logo',
  template: `<img src="assets/img/icon.svg" alt="" />`,
  styles: `
    :host {
      display: block;
    }
    img {
      display: block;
      width: 100%;
    }
  `,
  host: { '(click)': 'clickLogo()' },
})
export class AppLogoComponent {
  private readonly responsive = inject(ResponsiveProvider);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly navParams = inject(CustomNavParamService);
  private iNumOfClick = 0;
  private isOpen = false;

  async clickLogo(): Promise<void> {
    // Taps count even while the form is open. The count is not set back, so after the tenth a
    // single tap opens the form again.
    if (++this.iNumOfClick < MAINTENANCE_TAPS || this.isOpen) return;
    this.isOpen = true;
    try {
      await this.openForm();
    } finally {
      this.isOpen = false;
    }
  }

  private async openForm(): Promise<void> {
    // Imported on demand, so the form's code is loaded only when somebody opens it.
    const { ServerOptionsPage } = await import('./server-settings.page');
    const options = this.responsive.isMobile() ? {} : { cssClass: 'serverSettingsModal' };
    const form = await this.navModalCtrl.create(
      ServerOptionsPage,
      {},
      { ...options, backdropDismiss: false },
    );
    await form.present();
    const { data } = await form.onDidDismiss<{ triggerStuckLoginPrompt: boolean }>();
    if (!data?.triggerStuckLoginPrompt) return;
    // The time makes each address a new one. StartUpPage reads isStuck and then shows its restart
    // button instead of launching.
    const address = `/${StacksRoute.StartUp}/${Date.now()}`;
    await this.navParams.navigateRoot(address, { state: { isStuck: true } });
  }
}
