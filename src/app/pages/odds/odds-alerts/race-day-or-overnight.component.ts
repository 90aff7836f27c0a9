/*
 * Draws the title bar with its close button, the two tabs and a note under them. It never sets the
 * tab itself: a tap goes through changeTab to changeTabEvent, and the marked tab and its note
 * follow once the parent has set selectedTab.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { TabChoiceComponent } from '#app/components/controls/tab-choice/tab-choice.component';

/** The two sets of limits, to choose one. */
@Component({
  selector: 'qqp-odds-setting-header',
  imports: [CloseNavModalButtonComponent, IonTitle, IonToolbar, TabChoiceComponent, TranslatePipe],
  template: `
    <ion-toolbar>
      <ion-title>{{ 'oddSetting' | translate }}</ion-title>
      <close-nav-modal-button slot="end" />
    </ion-toolbar>
    <tab-choice [labels]="TABS" [icons]="ICONS" [chosen]="selectedTab" (choose)="changeTab($event)" />
    <p data-fits="always">{{ NOTES[selectedTab]! | translate }}</p>
  `,
  styleUrl: './race-day-or-overnight.component.scss',
})
export class QqpOddsSettingHeaderComponent {
  @Input() selectedTab = 0;
  @Output() readonly changeTabEvent = new EventEmitter<number>();

  /**
   * TABS, ICONS and NOTES run in parallel: 0 is the race day, 1 the night before. selectedTab
   * indexes NOTES directly, so a tab added here needs its entry in all three.
   */
  protected readonly TABS = ['oddsAlertRaceDay', 'oddsAlertOvernight'];
  protected readonly ICONS = ['latest', 'tracking'];
  protected readonly NOTES = ['oddsAlertRaceDayNote', 'oddsAlertOvernightNote'];

  changeTab(tabNumber: number): void {
    this.changeTabEvent.emit(tabNumber);
  }
}
