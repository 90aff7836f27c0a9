import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { noteOnTrial } from '#app/components/notes/hold-to-note/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseInjury } from '#app/model/horse-injury';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { BarrierTrialOpener } from '#app/providers/records/barrier-trial-opener/barrier-trial-opener';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { Util } from '#app/util/util';
import { FirstThreeComponent } from '../first-three/first-three.component';
import { RunMarksComponent } from '../run-marks/run-marks.component';
import { describeTrial, type TrialLine } from './trial-line';

type Times = Record<'finish' | 'winner' | 'last', string>;

/**
 * Barrier trials of a horse as form lines, in the columns of its races. A tap opens the whole trial. Both languages
 * read the same line; each knows it by a name of its own.
 */
@Component({
  selector: 'horse-form-records-barrier-trial, horse-form-records-barrier-trial-eng',
  imports: [
    FirstThreeComponent,
    MarkupDirective,
    NoteMarkComponent,
    RacingNotesFieldDirective,
    RunMarksComponent,
    TranslatePipe,
  ],
  templateUrl: './barrier-trial-rows.component.html',
  styleUrls: ['../past-race-row/past-race-row.scss', './barrier-trial-rows.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseFormRecordsBarrierTrialComponent implements OnChanges {
  protected readonly actions = inject(RecordActions);
  protected readonly opener = inject(BarrierTrialOpener);

  @Input({ required: true }) barrierTrials!: readonly BarrierTrialRecord[] | null;
  /** As for past races. */
  @Input() isShowDetails = false;
  /** As for past races. */
  @Input() hasShortTimes = false;
  /** More than the main pieces, where there is room. */
  @Input() hasAllGear = false;
  /** What a vet found on the day of the trials. */
  @Input() injury?: HorseInjury;

  /** "YYYY-MM-DD": the race day that the page is about. */
  @Input() raceDate?: string;

  protected lines: (TrialLine & { note: RacingNotesParam; times: Times })[] = [];

  ngOnChanges(): void {
    const timeOf = (time: string) => (this.hasShortTimes ? Util.change2OneDecimal(time) : time);
    this.lines = (this.barrierTrials ?? []).map((trial) => ({
      ...describeTrial(trial, this.hasAllGear),
      note: noteOnTrial(trial, this.raceDate),
      times: {
        finish: timeOf(trial.DisplayFinishTime),
        winner: timeOf(trial.DisplayFirstFinishTime),
        last: timeOf(trial.DisplayLastSectionTime),
      },
    }));
  }

  protected openTrial({ BarrierTrialID: barrierTrialID, HorseID }: BarrierTrialRecord): Promise<void> {
    return this.opener.open({ barrierTrialID, selectedHorseId: HorseID });
  }
}
