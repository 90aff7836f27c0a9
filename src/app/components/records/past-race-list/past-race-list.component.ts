import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingMoreComponent } from '#app/components/controls/loading-more/loading-more.component';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { drawOf } from '#app/components/records/past-race-row/past-race';
import { NearEndDirective } from '#app/directives/near-end.directive';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { RaceTrackShort } from '#app/util/enums/course';
import { RaceClass, RaceClassShort } from '#app/util/enums/race';
import { Util } from '#app/util/util';

/** What the list says of a race. The form records of a horse say all of it, and more. */
export type ListedRace = Pick<
  HorseFormRecord,
  | 'RaceID'
  | 'RaceDateTime'
  | 'SeasonDisplay'
  | 'raceDateTimeDisplayed'
  | 'SeasonRaceNum'
  | 'raceCourseDisplayed'
  | 'DisplayRaceDistance'
  | 'Class'
  | 'displayTopThreeHorses'
  | 'displayDeadHeat'
  | 'formattedWinningOdds'
  | 'computedWinningOddsColour'
> &
  /** Of the one horse that the line is about. */
  Partial<
    Pick<HorseFormRecord, 'HorseID' | 'HorseName' | 'FinishPlace' | 'Draw' | 'Censored' | 'scratchedReason'>
  > & {
    /** What two people made up together, in place of a horse's place: a translation key. */
    pairResult?: string;
  };

/** Past races, newest first under their seasons, a line each that leads to its result. */
@Component({
  selector: 'past-race-list',
  imports: [FirstThreeComponent, LoadingMoreComponent, NearEndDirective, TranslatePipe],
  templateUrl: './past-race-list.component.html',
  styleUrl: './past-race-list.component.scss',
})
export class PastRaceListComponent implements OnChanges {
  private readonly results = inject(ResultsOpener);
  private readonly responsive = inject(ResponsiveProvider);

  @Input({ required: true }) races!: readonly ListedRace[];
  /** Whose races they are: of one horse, of a jockey on many horses from one draw, or of two people. */
  @Input() of: 'horse' | 'jockey' | 'pair' = 'horse';
  /** There are more, which the owner adds to the list when it is asked. */
  @Input() hasMore = false;
  @Output() readonly more = new EventEmitter<void>();

  protected readonly rails = RaceTrackShort;
  protected readonly drawOf = drawOf;

  protected lines: ReturnType<typeof lineOf>[] = [];

  ngOnChanges(): void {
    this.lines = this.races.map(lineOf);
  }

  /** Translation key. Only a horse's own races have room for the long name. */
  protected classOf(race: ListedRace): string {
    const isLong = this.of === 'horse' && !this.responsive.isMobile();
    return (isLong ? RaceClass : RaceClassShort)[race.Class]!;
  }

  protected open({ RaceID: raceID, HorseID: horseID }: ListedRace): void {
    void this.results.open({ raceID, ...(horseID ? { horseID } : {}) });
  }
}

function lineOf(race: ListedRace) {
  const place = (!race.Censored && Util.placeOf(race.FinishPlace)) || 0;
  return {
    race,
    place: String(place || '--'),
    medal: Constants.raceSmallMedalImages[place - 1],
    oddsMark: Util.oddsMarkOf({ ColourCode: race.computedWinningOddsColour ?? 0 }),
  };
}
