/*
 * Shows the message about an optional update with one button, which hands over to LiveUpdates.
 * While that runs the button is disabled, and a failure is logged, told to the user and leaves the
 * page ready for another try.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { LiveUpdates } from '#app/platform/updates/live-updates';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';

/** A newer version is out: the user takes it, or goes back to the race. */
@Component({
  selector: 'page-update-app',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  template: `
    <ion-header>
      <ion-toolbar>
        <back-button />
        <ion-title>{{ 'updateTitle' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="ui-empty" data-fits-row>
        <p data-fits="always">{{ 'updateOptionalMsg' | translate }}</p>
        <button type="button" class="ui-button" data-fits="always" [disabled]="isUpdating" (click)="update()">
          {{ 'updateButton' | translate }}
        </button>
      </div>
    </ion-content>
  `,
})
export class NewVersionPage extends BasePage {
  private readonly updates = inject(LiveUpdates);
  private readonly notice = inject(BriefNotice);
  protected isUpdating = false;

  protected async update(): Promise<void> {
    // Set before the first await, so that a second tap cannot start the update twice. After a
    // success it stays set; only a failure sets it back.
    this.isUpdating = true;
    try {
      await this.updates.use();
    } catch (error) {
      console.error('[NewVersionPage]', error);
      // Comes before the notice, so the button works again without waiting for the notice to
      // finish.
      this.isUpdating = false;
      await this.notice.say('updateFailed');
    }
  }
}
