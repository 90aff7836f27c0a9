/*
 * Draws a past race as two buttons, one with the date and jockey, one with the first three, and
 * emits the matching note type when one is pressed. The emitter comes from RecordBar, to which the
 * class hands its key type and the race's details for the note.
 */
import { Component, Input } from '@angular/core';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type RaceNotesInfo } from '#app/model/racing-notes';
import { RACING_NOTES_KEY_TYPE, RACING_NOTES_TYPE } from '#app/util/enums/notes';
import { RecordBar } from './record-bar';
import { type ResultCounts } from './result-counts';

/** A past race of a horse at the head of the note on it. */
@Component({
  selector: 'horse-form-record-bar',
  imports: [FirstThreeComponent],
  template: `
    <button type="button" (click)="selectedRacingNotesType.emit(types.RaceDate)">
      {{ horseFormRecord.raceDateTimeDisplayed }} {{ horseFormRecord.JockeyName }}
    </button>
    <button type="button" (click)="selectedRacingNotesType.emit(types.WinnerHorse)">
      <first-three
        [names]="horseFormRecord.displayTopThreeHorses"
        [areLevel]="horseFormRecord.displayDeadHeat"
      />
    </button>
  `,
})
export class HorseFormRecordBarComponent extends RecordBar {
  protected readonly keyType = RACING_NOTES_KEY_TYPE.RaceHorse;
  /**
   * Held as a field because the template cannot reach an imported enum by itself.
   */
  protected readonly types = RACING_NOTES_TYPE;

  /**
   * The counts are optional in the type, so a plain record fits as well as one that has gone
   * through withResultCounts. Code that reads them must allow for undefined.
   */
  @Input({ required: true }) horseFormRecord!: HorseFormRecord & Partial<ResultCounts>;
  /** Whether what is missing now will stay so. */
  @Input() isResultReleased = false;

  protected createRaceNotesInfo(): RaceNotesInfo {
    const { horseFormRecord: record } = this;
    return {
      HorseName: record.HorseName,
      HorseCode: record.HorseCode,
      RaceNum: this.translate.instant('raceNumSimple', { raceNum: record.RaceNum }),
      ClassDisplayed: record.classDisplayed,
      DistanceDisplayed: record.DisplayRaceDistance,
      DateTimeDisplayed: record.raceDateTimeDisplayed,
      DateTimeShortDisplayed: record.raceDateTimeDDMMDisplayed,
      RunCommentsMsg: record.RunCommentsMsg,
      RaceIncidentMsg: record.RaceIncidentMsg,
    };
  }
}
