/*
 * Turns a batch of barrier trial runs into lines ready for the template, so that texts, medal,
 * silks and links are worked out when an input changes and not at each rendering. The lines keep
 * the order of the batch's own list; nothing is sorted here.
 */
import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { HoldToNoteHintComponent } from '#app/components/notes/hold-to-note/hold-to-note-hint.component';
import { noteOnTrial } from '#app/components/notes/hold-to-note/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type BarrierTrialBatch, type BarrierTrialRecord } from '#app/model/barrier-trial';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { Constants } from '#app/util/constants';
import { BarrierTrialResultType } from '#app/util/enums/race';
import { IN_RACE_HORSE_MENU } from '#app/util/enums/screens';
import { Util } from '#app/util/util';

/** The horses of a batch as they finished. On a phone each takes a few lines, on a tablet one. */
@Component({
  selector: 'barrier-trial-table',
  imports: [
    AlertMarkComponent,
    HoldToNoteHintComponent,
    HorseLinkDirective,
    MarkupDirective,
    NoteMarkComponent,
    RacingNotesFieldDirective,
    DrawNumberPipe,
    TranslatePipe,
  ],
  templateUrl: './barrier-trial-table.component.html',
  styleUrl: './barrier-trial-table.component.scss',
})
export class BarrierTrialTableComponent implements OnChanges {
  @Input({ required: true }) barrierTrial!: BarrierTrialBatch | null;
  /** The horse whose page one came from. */
  @Input() selectedHorseId = -1;

  protected readonly toPastRaces = { selectedCategory: IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT };
  protected lines: ReturnType<typeof lineOf>[] = [];

  /**
   * Runs for a new reference only: a batch altered in place keeps its old lines. Null gives an
   * empty table.
   */
  ngOnChanges(): void {
    this.lines = this.barrierTrial?.BarrierTrialList.map(lineOf) ?? [];
  }
}

/**
 * Missing values become blanks. Place 1 takes medal image 0, while no place gives index -1 and so
 * undefined. A rating of 0 shows as an empty text and marks the horse as new, even if it has
 * raced. The range depends on the lowest rating alone: 40 and 60 give "(40-60)", 0 and 60 give
 * nothing. The outcome is the name of the enum member, blank for a scratched horse or an unknown
 * result.
 */
function lineOf(run: BarrierTrialRecord) {
  const { HorseID, LatestRaceID, HorseRating, LowestRating, HighestRating, ResultType } = run;
  return {
    run,
    note: noteOnTrial(run),
    medal: Constants.raceMedalImages[(run.FinishPlace ?? 0) - 1],
    silks: Util.getRaceColour(run.RaceColour),
    race: LatestRaceID === null ? null : { RaceID: LatestRaceID, HorseID },
    rating: HorseRating > 0 ? String(HorseRating) : '',
    gear: run.horseGearList.join(' '),
    isNew: !run.HasRace || HorseRating <= 0,
    range: LowestRating > 0 ? `(${LowestRating}-${HighestRating})` : '',
    outcome: run.Scratched || ResultType === null ? '' : (BarrierTrialResultType[ResultType] ?? ''),
    hasPassed: ResultType === BarrierTrialResultType.BarrierTrialResult_Passed,
  };
}
