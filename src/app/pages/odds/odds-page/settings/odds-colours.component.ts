import { Component, EventEmitter, inject, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { QqpOddsSettingPage } from '#app/pages/odds/odds-alerts/odds-alerts.page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Constants } from '#app/util/constants';
import { AutoRunSettingsComponent } from './auto-run-settings.component';

/** What the colours of the odds mean, by the user's own thresholds, and the way to change them. */
@Component({
  selector: 'odds-settings-popover',
  imports: [AutoRunSettingsComponent, TranslatePipe],
  templateUrl: './odds-colours.component.html',
  styleUrl: './odds-colours.component.scss',
})
export class OddsSettingsPopoverComponent {
  private readonly odds = inject(OddsChangeProvider);
  private readonly navModalCtrl = inject(NavModalController);

  /** Asks the host to close it. */
  @Output() readonly closePopup = new EventEmitter<void>();

  protected readonly showAutoNavigation = !!inject(CustomStorageProvider).get(
    Constants.STORAGE_KEY_SHOW_AUTO_NAVIGATION,
  );

  /** The engine has them as they are in force: a new limit shows as soon as it is saved. Percent, positive. */
  protected get sets() {
    const { odds } = this;
    return [
      {
        type: 0,
        label: 'oddsAlertRaceDay',
        note: 'oddsAlertRaceDayNote',
        moves: movesFrom(-odds.oddSettingDownLastMin, odds.oddSettingUpLastMin),
      },
      {
        type: 1,
        label: 'oddsAlertOvernight',
        note: 'oddsAlertOvernightNote',
        moves: movesFrom(-odds.oddSettingDownLastMin24, odds.oddSettingUpLastMin24),
      },
    ];
  }

  /** 0 the set of the race day, 1 that of the night before. */
  protected async showQqpOddsSetting(type: number): Promise<void> {
    const params = { selectedSettingsOddsType: type };
    const modal = await this.navModalCtrl.create(QqpOddsSettingPage, params, { backdropDismiss: false });
    await modal.present();
  }
}

/** Each has a colour from its threshold on, and another from twice that. */
function movesFrom(down: number, up: number) {
  return [
    {
      label: 'oddsHotTrendNote3',
      sign: 'oddsSettingsDown',
      steps: [
        { mark: 'drop', percent: down },
        // Nothing falls by all of it.
        ...(2 * down < 100 ? [{ mark: 'dropDouble', percent: 2 * down }] : []),
      ],
    },
    {
      label: 'oddsHotTrendNote4',
      sign: 'oddsSettingsUp',
      steps: [
        { mark: 'rise', percent: up },
        { mark: 'riseDouble', percent: 2 * up },
      ],
    },
  ];
}
