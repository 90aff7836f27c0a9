import { Directive, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { noteOnRace } from '#app/components/notes/racing-notes-field/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/racing-notes-field/racing-notes-field.directive';
import { MoreFilmsComponent } from '#app/components/results/race-films/more-films.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { VIEW_MODE } from '#app/util/enums/index';
import { ZoomingPopupComponent } from '../enlarged-record/enlarged-record-chinese.component';
import { ZoomingPopupEngComponent } from '../enlarged-record/enlarged-record-english.component';
import { FirstThreeComponent } from '../first-three/first-three.component';
import { describePastRace, type PastRace } from './past-race';

/** What both rows are made of. */
export const PAST_RACE_ROW_PARTS = [
  AnchoredOverlayComponent,
  FirstThreeComponent,
  IconComponent,
  MarkupDirective,
  MoreFilmsComponent,
  NoteMarkComponent,
  RacingNotesFieldDirective,
  TranslatePipe,
  ZoomingPopupComponent,
  ZoomingPopupEngComponent,
];

/** The base of the Chinese and the English row: one past race as a form line, its figures in the columns of all others. */
@Directive()
export abstract class PastRaceRow implements OnChanges {
  protected readonly actions = inject(RecordActions);

  @Input({ required: true }) horseFormRecord!: HorseFormRecord;
  /** Whether this record says more than its line. */
  @Input() isShowDetails = false;
  @Input() horseFormRecordViewMode: VIEW_MODE = VIEW_MODE.SUMMARY;
  /** The race that the reader came from. */
  @Input() isSelected = false;
  /** All races of the horse, for a note on another one of them. */
  @Input() horseFormRecords?: readonly HorseFormRecord[];

  protected abstract readonly isEnglish: boolean;
  protected race!: PastRace;
  protected note!: RacingNotesParam;
  protected isFastest = false;
  protected isProfessional = false;
  /** What was tapped, while the record shows enlarged. */
  protected tapped?: Element;

  ngOnChanges(): void {
    this.race = describePastRace(this.horseFormRecord);
    this.note = { ...noteOnRace(this.horseFormRecord), horseFormRecords: this.horseFormRecords };
    this.isFastest = this.horseFormRecord.RaceHorseFastestLastSection === 1;
    this.isProfessional = this.horseFormRecordViewMode === VIEW_MODE.PROFESSION;
  }
}
