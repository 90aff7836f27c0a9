/*
 * Draws a barrier trial as two buttons, one with the date and jockey, one with the first three. A
 * press emits the matching note type through the emitter inherited from RecordBar. The class also
 * supplies that base with a key type and with the trial's details in the shape that notes use.
 */
import { Component, Input } from '@angular/core';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type RaceNotesInfo } from '#app/model/racing-notes';
import { RACING_NOTES_KEY_TYPE, RACING_NOTES_TYPE } from '#app/util/enums/notes';
import { RecordBar } from './record-bar';

/** A barrier trial of a horse at the head of the note on it. */
@Component({
  selector: 'barrier-trial-bar',
  imports: [FirstThreeComponent],
  template: `
    <button type="button" (click)="selectedRacingNotesType.emit(types.BarrierTrial_TrialDate)">
      {{ barrierTrialView.DisplayTrialDate }} {{ barrierTrialView.JockeyName }}
    </button>
    <button type="button" (click)="selectedRacingNotesType.emit(types.BarrierTrial_WinnerHorse)">
      <first-three
        [names]="barrierTrialView.DisplayTopThreeHorses"
        [areLevel]="barrierTrialView.displayDeadHeat"
      />
    </button>
  `,
})
export class BarrierTrialBarComponent extends RecordBar {
  protected readonly keyType = RACING_NOTES_KEY_TYPE.TrialResult;
  /**
   * The template sees only members of the class, so the enum has to be a field for the buttons to
   * name their types.
   */
  protected readonly types = RACING_NOTES_TYPE;

  @Input({ required: true }) barrierTrialView!: BarrierTrialRecord;
  /** "YYYY-MM-DD": the race day that the note looks forward to. */
  @Input() raceDate?: string;

  /**
   * A trial without a comment gives '--', and the incident is '--' for every trial. The batch
   * number goes in as a translated text.
   */
  protected createRaceNotesInfo(): RaceNotesInfo {
    const { barrierTrialView: trial } = this;
    return {
      HorseName: trial.HorseName,
      HorseCode: trial.HorseCode,
      RaceNum: this.translate.instant('batchNo', { batchNo: trial.BatchNo }),
      ClassDisplayed: '',
      DistanceDisplayed: trial.Distance > 0 ? String(trial.Distance) : '',
      DateTimeDisplayed: trial.DisplayTrialDate,
      DateTimeShortDisplayed: trial.DisplayTrialDateMobile,
      RunCommentsMsg: trial.RunComment || '--',
      RaceIncidentMsg: '--',
    };
  }
}
