import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { OddsTrendHorseListComponent } from '#app/components/odds/runners-beside-odds/runners-beside-odds.component';
import { LastOddsFctTableComponent } from '#app/components/odds/pair-grid/forecast-table.component';
import { type LastOdds } from '#app/model/last-odds';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';

/** The forecast odds behind their fold, which stays as the user leaves it, and how to read them. */
@Component({
  selector: 'hot-trend-forecast',
  imports: [IconComponent, LastOddsFctTableComponent, OddsTrendHorseListComponent, TranslatePipe],
  templateUrl: './forecast-odds.component.html',
  styleUrl: './forecast-odds.component.scss',
})
export class HotTrendForecastComponent {
  private readonly storage = inject(CustomStorageProvider);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) fctOddsList: readonly LastOdds[] = [];
  /** To win. */
  @Input({ required: true }) oddsList: readonly LastOdds[] = [];
  @Input() fromOvernight = false;
  /** By number less one, where they are not those that the odds engine has. */
  @Input() runners?: readonly Runner[];
  @Input() isRaceEnded = false;
  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly favPopover = new EventEmitter<HorseFavRequest>();

  protected isForecastExpanded = !!this.storage.get(Constants.STORAGE_KEY_ODDS_FORECAST_EXPANDED);

  protected toggle(): void {
    this.isForecastExpanded = !this.isForecastExpanded;
    this.storage.set(Constants.STORAGE_KEY_ODDS_FORECAST_EXPANDED, this.isForecastExpanded);
  }
}
