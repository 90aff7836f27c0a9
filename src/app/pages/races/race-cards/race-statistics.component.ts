import { Component, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FoldHeadComponent } from '#app/components/controls/fold-head/fold-head.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import {
  type HorseToShow,
  StatRaceCardComponent,
} from '#app/components/statistics/race-card-tables/race-card-tables.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { Constants } from '#app/util/constants';
import { type LoadedCard } from './runners-and-reserves';
import { StatisticsLoader } from './statistics-loader';

/** The statistics of the race on screen behind their fold. Folded, they are not read either. */
@Component({
  selector: 'race-statistics',
  imports: [FoldHeadComponent, NotReadComponent, StatRaceCardComponent, TranslatePipe],
  providers: [StatisticsLoader],
  templateUrl: './race-statistics.component.html',
  styleUrl: './race-statistics.component.scss',
})
export class RaceStatisticsComponent implements OnChanges {
  protected readonly state = inject(RaceCardManagerProvider);
  protected readonly loader = inject(StatisticsLoader);
  private readonly storage = inject(CustomStorageProvider);
  private readonly favPopover = inject(MarkPopover);

  @Input({ required: true }) card!: LoadedCard;
  /** Some want to see the replay first: no medals for them. */
  @Input({ required: true }) isResultShown = false;

  protected statsSectionShown =
    this.storage.get<boolean>(Constants.STORAGE_KEY_RACE_CARD_SHOW_HIDE_STATS) ?? true;

  /** The page hands over another card when the race changes, and whenever its rows were read anew. */
  ngOnChanges({ card }: SimpleChanges): void {
    if (card) this.load();
  }

  toggleStatsSection(): void {
    this.statsSectionShown = !this.statsSectionShown;
    this.storage.set(Constants.STORAGE_KEY_RACE_CARD_SHOW_HIDE_STATS, this.statsSectionShown);
    this.load();
  }

  protected load(): void {
    if (this.statsSectionShown) void this.loader.load(this.card.race.RaceID);
    else this.loader.report();
  }

  /** The colours to mark the horse with: on the runner's own record, as all views show it. */
  protected async showPopover({ horseID, horse }: HorseToShow): Promise<void> {
    await this.favPopover.open(this.state.raceCardList.find(({ HorseID }) => HorseID === horseID) ?? horse);
  }
}
