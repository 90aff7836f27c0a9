import { Directive, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { noteOnRace } from '#app/components/notes/hold-to-note/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { MoreFilmsComponent } from '#app/components/results/race-films/more-films.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { type HorseInjury } from '#app/model/horse-injury';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { FavColor, HORSE_FAV_TYPE, VIEW_MODE } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { ZoomingPopupComponent } from '../enlarged-record/enlarged-record-chinese.component';
import { ZoomingPopupEngComponent } from '../enlarged-record/enlarged-record-english.component';
import { FirstThreeComponent } from '../first-three/first-three.component';
import { RunMarksComponent } from '../run-marks/run-marks.component';
import { describePastRace, MISSING, type PastRace } from './past-race';

/** What both rows are made of. */
export const PAST_RACE_ROW_PARTS = [
  AnchoredOverlayComponent,
  FirstThreeComponent,
  IconComponent,
  MarkupDirective,
  MoreFilmsComponent,
  NoteMarkComponent,
  RacingNotesFieldDirective,
  RunMarksComponent,
  TranslatePipe,
  ZoomingPopupComponent,
  ZoomingPopupEngComponent,
];

/** The base of the Chinese and the English row: one past race as a form line, its figures in the columns of all others. */
@Directive()
export abstract class PastRaceRow implements OnChanges {
  protected readonly actions = inject(RecordActions);

  @Input({ required: true }) horseFormRecord!: HorseFormRecord;
  /** What a vet found on the day of the race. */
  @Input() injury?: HorseInjury;
  /** Whether this record says more than its line. */
  @Input() isShowDetails = false;
  @Input() horseFormRecordViewMode: VIEW_MODE = VIEW_MODE.SUMMARY;
  /** The race that the reader came from. */
  @Input() isSelected = false;
  /** Tenths of a second, where there is little room. */
  @Input() hasShortTimes = false;
  /** The horse as its page shows it today, to compare the race with. */
  @Input() horse?: HorseHeader;
  /** "YYYY-MM-DD": the race day that the page is about. */
  @Input() raceDate?: string;
  /** All races of the horse, for a note on another one of them. */
  @Input() horseFormRecords?: readonly HorseFormRecord[];

  protected abstract readonly isEnglish: boolean;
  protected race!: PastRace;
  /** Of the horse and of the winner. */
  protected times!: Record<'finish' | 'last' | 'winner' | 'winnerLast', string>;
  /** All but the last one. */
  protected sections: readonly string[] = [];
  protected note!: RacingNotesParam;
  protected nightIcon = '';
  /** What the user thought of the horse then: a picture, and the key of its name. None in English. */
  protected favIcon?: string;
  protected markName = '';
  protected allowance = '';
  /** In Chinese alone. */
  protected ratingChange = '';
  /** Of a void race, nobody in Chinese. */
  protected firstThree: readonly string[] = [];
  protected isFastest = false;
  protected isProfessional = false;
  /** For figures that are not there: Chinese papers leave no gap. */
  protected none = '';
  protected isVoid = false;
  /** What was tapped, while the record shows enlarged. */
  protected tapped?: Element;

  ngOnChanges(): void {
    this.race = describePastRace(this.horseFormRecord);
    const { horseFormRecord, horseFormRecords, raceDate } = this;
    const timeOf = (time: string) => (this.hasShortTimes ? Util.change2OneDecimal(time) : time);
    this.sections = this.race.sections.map(timeOf);
    this.times = {
      finish: timeOf(horseFormRecord.selfFinishTime),
      last: timeOf(this.race.lastSection),
      winner: timeOf(horseFormRecord.finishTime),
      winnerLast: timeOf(horseFormRecord.lastSectionTimeDisplayed),
    };
    this.note = { ...noteOnRace(horseFormRecord, raceDate), horseFormRecords };
    const { Allowance, RatingChange, Censored, displayTopThreeHorses } = this.horseFormRecord;
    this.none = this.isEnglish ? '' : MISSING;
    this.isVoid = Censored > 0;
    this.firstThree = this.isVoid && !this.isEnglish ? Array<string>(3).fill(MISSING) : displayTopThreeHorses;
    this.allowance = Allowance ? `-${Allowance}` : '';
    this.ratingChange = this.isEnglish ? '' : RatingChange;
    this.nightIcon = `./assets/imgs/ico-night-wb${this.isEnglish ? '' : '-cn'}.svg`;
    const { HorsePrefType: Type, HorsePrefColor: Color } = this.horseFormRecord;
    const isHidden = Type === HORSE_FAV_TYPE.HIDE;
    const icon = isHidden ? 'ico-fav-s-hide-black2.svg' : Util.getMarkedIcon({ Type, Color });
    this.favIcon = icon && !this.isEnglish ? `./assets/imgs/${icon}` : undefined;
    this.markName = isHidden ? 'hide' : `mark${FavColor[Color ?? -1]}`;
    this.isFastest = this.horseFormRecord.RaceHorseFastestLastSection === 1;
    this.isProfessional = this.horseFormRecordViewMode === VIEW_MODE.PROFESSION;
  }
}
