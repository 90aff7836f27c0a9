/*
 * Shows the bars that stand above a note, first for past races and then for barrier trials. A bar
 * reports the kind of note chosen in it, and the choice is handed back to all bars of the same
 * group through one field. When ngDoCheck sees another language, both lists are built again;
 * tracking by id lets Angular keep the existing bars and only update their inputs.
 */
import { Component, type DoCheck } from '@angular/core';
import { BarrierTrialBarComponent } from '#app/components/notes/record-above-note/trial-bar.component';
import { HorseFormRecordBarComponent } from '#app/components/notes/record-above-note/past-race-bar.component';
import { withResultCounts } from '#app/components/notes/record-above-note/result-counts';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type UserNotesType } from '#app/model/racing-notes';
import { Constants } from '#app/util/constants';
import { RACING_NOTES_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { sampleTrials } from '../barrier-trials';
import { samplePastRaces } from '../past-races';

/** Each chooses the kind of note; the first three carry a red one. */
@Component({
  selector: 'app-record-bars-example',
  imports: [BarrierTrialBarComponent, HorseFormRecordBarComponent],
  template: `
    @for (race of races; track race.RaceID) {
      <horse-form-record-bar
        [horseFormRecord]="race"
        [noteTypes]="notes"
        [selectedHorseIndex]="$index"
        [selectedNotesType]="chosen"
        [isOnHorseDetails]="$odd"
        [isResultReleased]="!$first"
        (selectedRacingNotesType)="chosen = $event"
      />
    }
    @for (trial of trials; track trial.BarrierTrialID) {
      <barrier-trial-bar
        raceDate="2025-12-28"
        [barrierTrialView]="trial"
        [noteTypes]="notes"
        [selectedHorseIndex]="$index"
        [selectedNotesType]="chosenOfTrial"
        [isOnHorseDetails]="$odd"
        (selectedRacingNotesType)="chosenOfTrial = $event"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
      max-width: 60rem;
    }
  `,
})
export class RecordBarsExample implements DoCheck {
  /**
   * One object serves both groups of bars. The keys name kinds of note, and the casts allow
   * entries with just an id and a colour.
   */
  protected readonly notes = {
    winnerhorse: { UserNotesID: 1, ColorType: ReminderColorType.Red } as UserNotesType,
    barriertrial_trialdate: { UserNotesID: 2, ColorType: ReminderColorType.Yellow } as UserNotesType,
  };
  protected races: HorseFormRecord[] = [];
  protected trials: BarrierTrialRecord[] = [];
  /**
   * Shared by the past race bars, so a choice in one moves the others too. The trials have
   * chosenOfTrial and are not affected.
   */
  protected chosen: RACING_NOTES_TYPE = RACING_NOTES_TYPE.RaceDate;
  protected chosenOfTrial: RACING_NOTES_TYPE = RACING_NOTES_TYPE.BarrierTrial_WinnerHorse;
  private language = '';

  ngDoCheck(): void {
    if (this.language === Constants.LANG_NAME) return;
    this.language = Constants.LANG_NAME;
    const races = samplePastRaces();
    // The counts for one race need the whole list, so the local array is passed along. this.races
    // would still hold the previous list while map runs.
    this.races = races.map((race) => withResultCounts(race, races));
    this.trials = sampleTrials();
  }
}
