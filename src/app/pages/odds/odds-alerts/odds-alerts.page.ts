import { Component, inject } from '@angular/core';
import { IonContent, IonHeader } from '#app/platform/kit';
import { BasePage } from '#app/baseClasses/base.page';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { QqpOddsSettingHeaderComponent } from './race-day-or-overnight.component';
import { QqpdOddsSettingLatestComponent } from './alert-limits.component';

/**
 * When the user wants to hear of odds, as a dialog. "selectedSettingsOddsType" tells which set it opens on: 0 for the
 * race day, 1 for the night before. After a save it closes with `{ evt: true }`.
 */
@Component({
  selector: 'page-qqp-odds-setting',
  imports: [IonContent, IonHeader, QqpOddsSettingHeaderComponent, QqpdOddsSettingLatestComponent],
  template: `
    <ion-content>
      <ion-header>
        <qqp-odds-setting-header [selectedTab]="currentTab" (changeTabEvent)="currentTab = $event" />
      </ion-header>
      <qqpd-odds-setting-latest
        [currentTab]="currentTab"
        (saveSettings)="close({ evt: true })"
        (cancelled)="close()"
      />
    </ion-content>
  `,
  styles: `
    ion-header {
      position: sticky;
      top: 0;
    }

    /* On its side a phone has no height to spare: the head scrolls away with the rest. */
    @media (height < 480px) and (orientation: landscape) {
      ion-header {
        position: relative;
      }
    }
  `,
})
export class QqpOddsSettingPage extends BasePage {
  private readonly dialog = inject(OpenModal);

  protected currentTab = this.navParams.get<number>('selectedSettingsOddsType') ? 1 : 0;

  protected close(result?: { evt: true }): void {
    void this.dialog.close(result);
  }
}
