import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';

/** The two sets of limits, to choose one. */
@Component({
  selector: 'qqp-odds-setting-header',
  imports: [CloseNavModalButtonComponent, IonTitle, IonToolbar, TranslatePipe],
  template: `
    <ion-toolbar>
      <ion-title>{{ 'oddSetting' | translate }}</ion-title>
      <close-nav-modal-button slot="end" />
    </ion-toolbar>
    <div class="ui-choice" role="tablist">
      @for (tab of tabs; track tab.label) {
        <button
          type="button"
          role="tab"
          [attr.aria-selected]="$index === selectedTab"
          (click)="changeTab($index)"
        >
          <span data-fits="always">{{ tab.label | translate }}</span>
        </button>
      }
    </div>
    <p data-fits="always">{{ tabs[selectedTab].note | translate }}</p>
  `,
  styleUrl: './race-day-or-overnight.component.scss',
})
export class QqpOddsSettingHeaderComponent {
  @Input() selectedTab = 0;
  @Output() readonly changeTabEvent = new EventEmitter<number>();

  protected readonly tabs = [
    { label: 'oddsAlertRaceDay', note: 'oddsAlertRaceDayNote' },
    { label: 'oddsAlertOvernight', note: 'oddsAlertOvernightNote' },
  ];

  changeTab(tabNumber: number): void {
    this.changeTabEvent.emit(tabNumber);
  }
}
