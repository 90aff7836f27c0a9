import { Component, EventEmitter, Input, Output, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type RaceNotesInfo } from '#app/model/racing-notes';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { SeasonRaceNumPipe } from '#app/pipes/season-race-num.pipe';
import { Constants } from '#app/util/constants';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { KindOfNoteComponent } from './kind-of-note.component';
import { type BarRecord, type RaceCells, raceCells } from './race-cells';
import { RecordBar } from './record-bar';
import { RecordCellComponent } from './record-cell.component';

/** What was said of the run. Phones have no room for it in the bar. */
export type SaidOfRun = 'comment' | 'report';

/** A past race of a horse at the head of the note on it. */
@Component({
  selector: 'horse-form-record-bar',
  imports: [
    FirstThreeComponent,
    MarkupDirective,
    KindOfNoteComponent,
    RecordCellComponent,
    DrawNumberPipe,
    SeasonRaceNumPipe,
    TranslatePipe,
  ],
  templateUrl: './past-race-bar.component.html',
  styleUrl: './record-bar.scss',
})
export class HorseFormRecordBarComponent extends RecordBar {
  protected readonly keyType = RACING_NOTES_KEY_TYPE.RaceHorse;
  protected readonly Constants = Constants;
  protected race!: RaceCells;

  @Input({ required: true }) horseFormRecord!: BarRecord;
  /** Whether what is missing now will stay so. */
  @Input() isResultReleased = false;
  /** On phones: the user asks for the text that the host shows. */
  @Output() readonly asksFor = new EventEmitter<SaidOfRun>();

  override ngOnChanges(changes: SimpleChanges): void {
    super.ngOnChanges(changes);
    this.race = raceCells(this.horseFormRecord, (time) => this.timeOf(time));
  }

  /** Only that: the field around it would choose its kind of note. */
  protected readBelow(tap: Event, text: SaidOfRun): void {
    tap.stopPropagation();
    this.asksFor.emit(text);
  }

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
