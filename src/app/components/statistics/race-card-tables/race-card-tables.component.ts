import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  type DoCheck,
  EventEmitter,
  inject,
  Input,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { type StatComponent } from '#app/util/enums/index';
import { type StatTable, tablesOf } from './table-contents';

const STATS_PAGE = 'stats';

/** A horse that was tapped, to be marked. */
export interface HorseToShow {
  horseID: number;
  horse: RaceCardHorse;
}

/** The best runners of a race in six short tables: at the distance, by rating, by time, by draw, by who rides. */
@Component({
  selector: 'stat-race-card',
  imports: [HorseLinkDirective, TranslatePipe],
  templateUrl: './race-card-tables.component.html',
  styleUrl: './race-card-tables.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatRaceCardComponent implements DoCheck {
  private readonly state = inject(RaceCardManagerProvider);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly navParams = inject(CustomNavParamService);

  @Input({ required: true }) raceId = -1;
  /** There is a result: the first four get their medals. */
  @Input() isRaceEnded = false;
  /** The runners, whose marks the tables show. */
  @Input() horses: readonly RaceCardHorse[] = [];

  @Output() readonly showFavPopover = new EventEmitter<HorseToShow>();

  protected tables: StatTable[] = [];
  protected readonly hasStatsPage = this.navParams.isKnownPage(STATS_PAGE);
  private shown: unknown[] = [];

  /** Lists are replaced whole, marks change on the runners: a pass that finds neither leaves the tables alone. */
  ngDoCheck(): void {
    const { distanceSimple, ratingList, statsListTotal, statsListLastSection } = this.state;
    const { drawStat, jockeyTrainerResults } = this.state;
    const lists = {
      distanceSimple,
      ratingList,
      statsListTotal,
      statsListLastSection,
      drawStat,
      jockeyTrainerResults,
    };
    const marks = this.horses.map(({ FavType, favColor }) => `${FavType}/${favColor}`).join();
    const shown = [...Object.values(lists), marks, this.isRaceEnded];
    if (shown.length === this.shown.length && shown.every((one, i) => one === this.shown[i])) return;
    this.shown = shown;
    this.tables = tablesOf(lists, this.isRaceEnded);
    this.changes.markForCheck();
  }

  protected showStatistics(table: StatComponent): void {
    void this.navParams.navigate([STATS_PAGE], { state: { raceId: this.raceId, scrollTo: table } });
  }

  protected mark(horse: RaceCardHorse | undefined): void {
    if (horse) this.showFavPopover.emit({ horseID: horse.HorseID, horse });
  }
}
