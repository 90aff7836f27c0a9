import { Directive, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseFigureComponent } from '#app/components/horses/horse-figure/horse-figure.component';
import { type Figure } from '#app/components/horses/horse-figure/horse-figures';
import { noteOnRace } from '#app/components/notes/racing-notes-field/noted-records';
import { MoreFilmsComponent } from '#app/components/results/race-films/more-films.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { noteColour } from '#app/util/enums/notes';
import { FirstThreeComponent } from '../first-three/first-three.component';
import { describePastRace, MISSING, type PastRace } from '../past-race-row/past-race';

/** What both panels are made of. */
export const ENLARGED_RECORD_PARTS = [
  FirstThreeComponent,
  HorseFigureComponent,
  IconComponent,
  MarkupDirective,
  MoreFilmsComponent,
  TranslatePipe,
];

/** The base of the Chinese and the English panel: all that is known of one past race, in large letters. */
@Directive()
export abstract class EnlargedRecord implements OnChanges {
  protected readonly actions = inject(RecordActions);
  protected readonly marks = inject(NoteMarks);
  protected readonly colourOf = noteColour;
  private readonly results = inject(ResultsOpener);
  private readonly notes = inject(NotesOpener);

  @Input({ required: true }) horseFormRecord!: HorseFormRecord;
  @Output() readonly closePopup = new EventEmitter<void>();

  protected abstract readonly isEnglish: boolean;
  protected race!: PastRace;
  protected note!: RacingNotesParam;
  protected figures: Figure[] = [];
  /** What the stewards and the race reader wrote. */
  protected remarks: string[] = [];

  ngOnChanges(): void {
    const { horseFormRecord: record } = this;
    this.race = describePastRace(record);
    this.note = noteOnRace(record);
    this.figures = figuresOf(record, this.race);
    this.remarks = [this.race.comment, record.RunCommentsMsg, record.RaceIncidentMsg].filter(
      (text, i, all) => text && text !== MISSING && all.indexOf(text) === i,
    );
  }

  protected showNote(): void {
    void this.notes.open(this.note);
    this.closePopup.emit();
  }

  protected showRaceHistory(): Promise<void> {
    const { RaceID: raceID, HorseID: horseID } = this.horseFormRecord;
    return this.results.open({ raceID, horseID });
  }
}

function figuresOf(record: HorseFormRecord, { draw }: PastRace): Figure[] {
  const { Weight, JockeyWeightDifferent, DisplayHorseRating, RatingChange, alHorseGear } = record;
  return [
    figure('rowDraw', draw),
    figure('rowWeight', String(Weight || ''), JockeyWeightDifferent, 'pound'),
    figure('rowRating', DisplayHorseRating, RatingChange),
    figure('rowBody', record.formattedHorseWeight, record.horseWeightChanged, 'pound'),
    figure('rowGear', alHorseGear.join('/')),
  ];
}

const figure = (label: string, value: string, change = '', unit?: string): Figure =>
  value ? { label, value, change, unit } : { label, value: MISSING, change: '' };
