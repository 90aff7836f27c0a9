/*
 * Prepares one race abroad for its row. Whenever an input changes, the texts and flags are worked
 * out together from the race and kept in fields, so they describe the same record. Whether prizes
 * were given decides how the handicap is told and whether the side of the user's notes is named.
 * The place is worked out on demand instead, because it also depends on the size of the screen.
 */
import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { noteOnRaceAbroad } from '#app/components/notes/hold-to-note/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type OverseasFormRecord, type OverseasRecord } from '#app/model/overseas-record';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { Constants } from '#app/util/constants';
import { WEEKDAYS } from '#app/util/helpers/dates';
import { placeAbroad, placeOf } from '#app/util/helpers/placing';
import { Util } from '#app/util/util';
import { FirstThreeComponent } from '../first-three/first-three.component';
import { drawOf, MISSING } from '../past-race-row/past-race';
import { type Finishers, finishersOf, isFilm } from './race-abroad';

/** One race abroad, its figures in the columns of the horse's races here. */
@Component({
  selector: 'overseas-horse-form-records',
  imports: [
    FirstThreeComponent,
    MarkupDirective,
    NoteMarkComponent,
    RacingNotesFieldDirective,
    TranslatePipe,
  ],
  templateUrl: './race-abroad-row.component.html',
  styleUrls: ['../past-race-row/past-race-row.scss', './race-abroad-row.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OverseasHorseFormRecordsComponent implements OnChanges {
  private readonly actions = inject(RecordActions);
  private readonly responsive = inject(ResponsiveProvider);

  @Input({ required: true }) overseasFormRecord!: OverseasFormRecord;
  /**
   * Needed beside the race to build the note's parameters, which are made from the race's and the
   * horse's IDs.
   */
  @Input({ required: true }) horseId!: number;
  /** The same race, where its name and prizes are to be told, too. */
  @Input() prizes?: OverseasRecord;

  /**
   * This and the finishers have no initial value: ngOnChanges sets them, which Angular calls
   * before the first drawing because required inputs are bound.
   */
  protected note!: RacingNotesParam;
  protected finishers!: Finishers;
  protected isDeadHeat = false;
  protected isFilm = false;
  protected draw = '';
  /** Translation keys: the day, and on which side the user's notes are. */
  protected weekday = '';
  protected noted = '';
  /** Form records tell penalties, the list of races abroad claims. */
  protected handicap = '';
  protected group = '';
  protected course = '';
  protected gear = '';

  /**
   * Recomputes every derived field, whichever input changed. A field left out here would keep the
   * text of the race shown before.
   */
  ngOnChanges(): void {
    const { overseasFormRecord: race, prizes } = this;
    this.note = noteOnRaceAbroad(race.RaceID, this.horseId);
    this.finishers = finishersOf(race);
    // Needs the finishers from the line above. A horse that is not among them has index -1, which
    // finds nothing and gives false.
    this.isDeadHeat = !!this.finishers.areLevel[this.finishers.names.indexOf(Constants.CHAR_TRIANGLE)];
    this.draw = drawOf(race.Draw);
    this.isFilm = isFilm(race.VideoUrl);
    // getDay() counts from 0 for Sunday, so WEEKDAYS has to begin with Sunday as well.
    this.weekday = WEEKDAYS[Util.createDateFromString(race.RaceDateTime).getDay()]!;
    this.noted = prizes ? notedSide(prizes) : '';
    const pounds = race.WeightHandicap;
    // With prizes only a negative figure is told, -5 as "(-5)"; without them only a positive one,
    // 5 as "(+5)". Zero gives an empty text both ways.
    this.handicap = prizes ? (pounds < 0 ? `(${pounds})` : '') : pounds > 0 ? `(+${pounds})` : '';
    // Leaves out the first part of the course, which open() does include in its title.
    this.course = race.RaceCourseInfo.slice(1).join(' ');
    this.gear = race.Gears.join(' ') || MISSING;
    // A group of "-" counts as none, like an empty one.
    this.group = race.RaceGroup && race.RaceGroup !== '-' ? `(${race.RaceGroup})` : '';
  }

  /** A phone tells those up to the fourteenth. */
  protected placeOf({ FinishPlace, TotalHorses }: OverseasFormRecord): number | undefined {
    // Read anew at each call, so the answer follows the screen without an input having to change.
    return this.responsive.isMobile() ? placeOf(FinishPlace) : placeAbroad(FinishPlace, TotalHorses);
  }

  protected open({ VideoUrl, DisplayRaceDate, RaceCourseInfo }: OverseasFormRecord): void {
    void this.actions.playRaceAbroad(VideoUrl, [DisplayRaceDate, ...RaceCourseInfo].join(' '));
  }
}

/**
 * Null means that there is no side to name, so it has to be told apart from false, which names the
 * side against the horse.
 */
function notedSide(race: OverseasRecord): string {
  const isForHorse = race.IsOverseaRecordProsReminder;
  return isForHorse === null ? '' : isForHorse ? 'finesseForLegend' : 'finesseAgainstLegend';
}
