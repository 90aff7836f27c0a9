import { Directive, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseFigureComponent } from '#app/components/horses/horse-figure/horse-figure.component';
import { type Figure, figuresOf } from '#app/components/horses/horse-figure/horse-figures';
import { MoreFilmsComponent } from '#app/components/results/race-films/more-films.component';
import { describeRunner } from '#app/components/runners/horse-row/runner-texts';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { type HorseInjury } from '#app/model/horse-injury';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { noteColour } from '#app/util/enums/notes';
import { raceToday } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';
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

/** A figure of the race, and where it can be compared, what the horse has now. */
interface ComparedFigure extends Figure {
  now?: Figure;
  /** A picture of where the rating goes. */
  trend?: string;
}

/** The base of the Chinese and the English panel: all that is known of one past race, in large letters. */
@Directive()
export abstract class EnlargedRecord implements OnChanges {
  protected readonly actions = inject(RecordActions);
  protected readonly marks = inject(NoteMarks);
  protected readonly colourOf = noteColour;
  private readonly results = inject(ResultsOpener);
  private readonly notes = inject(NotesOpener);

  @Input({ required: true }) horseFormRecord!: HorseFormRecord;
  /** The horse as its page shows it today. */
  @Input() horse?: HorseHeader;
  /** Names the race to the user's notes. */
  @Input({ required: true }) note!: RacingNotesParam;
  /** What a vet found on the day of the race. */
  @Input() injury?: HorseInjury;
  @Output() readonly closePopup = new EventEmitter<void>();

  protected abstract readonly isEnglish: boolean;
  protected race!: PastRace;
  /** The days since the last run, in words. In English alone. */
  protected hasOwnLine = false;
  /** The horse's silks, in Chinese alone. */
  protected raceColour = '';
  protected figures: ComparedFigure[] = [];
  /** What the stewards and the race reader wrote. */
  protected remarks: string[] = [];

  ngOnChanges(): void {
    const { horseFormRecord: record } = this;
    this.race = describePastRace(record);
    this.raceColour = this.horse && !this.isEnglish ? Util.getRaceColour(this.horse.RaceColour) : '';
    this.hasOwnLine = this.isEnglish && record.DaysBetweenPreviousRaceDate > 0;
    this.figures = this.compare(figuresThen(record, this.race));
    this.remarks = [this.race.comment, record.RunCommentsMsg, record.RaceIncidentMsg].filter(
      (text, i, all) => text && text !== MISSING && all.indexOf(text) === i,
    );
  }

  private compare({ draw, weight, rating, body, gear }: FiguresThen): ComparedFigure[] {
    const { horse, isEnglish } = this;
    if (!horse) return [draw, weight, rating, body, gear];
    const now = figuresOf(horse);
    const { hasRating, ratingIcon } = describeRunner(horse, isEnglish);
    const trend = isEnglish && hasRating ? ratingIcon : undefined;
    // A horse has its weights from the race that its page is about, and its rating from today.
    const isOver = horse.RaceDate < raceToday();
    return [
      draw,
      { ...weight, now: isOver ? undefined : now.weight },
      { ...rating, now: now.rating, trend },
      { ...body, now: isOver ? undefined : now.body },
      gear,
    ];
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

type FiguresThen = Record<'draw' | 'weight' | 'rating' | 'body' | 'gear', Figure>;

function figuresThen(record: HorseFormRecord, { draw }: PastRace): FiguresThen {
  const { Weight, JockeyWeightDifferent, DisplayHorseRating, RatingChange, alHorseGear } = record;
  return {
    draw: figure('rowDraw', draw),
    weight: figure('rowWeight', String(Weight || ''), JockeyWeightDifferent, 'pound'),
    rating: figure('rowRating', DisplayHorseRating, RatingChange),
    body: figure('rowBody', record.formattedHorseWeight, record.horseWeightChanged, 'pound'),
    gear: figure('rowGear', alHorseGear.join(' ')),
  };
}

const figure = (label: string, value: string, change = '', unit?: string): Figure =>
  value ? { label, value, change, unit } : { label, value: MISSING, change: '' };
