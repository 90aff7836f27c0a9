/*
 * Reads the scores and runners of a race and derives from them what is shown of one horse. `load`
 * fills `race`, and `show` works out all the displayed fields from `race` and the current inputs,
 * without any request. A new race triggers both, a new horse or new grades only `show`. Updated
 * data, changed finesse settings and a change of language read the race again.
 */
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { WeightsButtonComponent } from '#app/components/tips/pros-and-cons-weight/weights-button.component';
import { DbProvider } from '#app/providers/data/db';
import {
  type AlertGrades,
  type FinesseScoreTable,
} from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { type CardHorse } from '#app/providers/data/racing-data/queries/races';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LatestRequest } from '#app/util/latest-request';
import { isWeighed, type Standing, standingsOf } from './standings';

/**
 * What speaks for and against a horse today, in total and by category, and whom of the field it beats there. The
 * scores are read once a race: the next runner shows at once.
 */
@Component({
  selector: 'in-race-horse-details-finesse-tabs',
  imports: [WeightsButtonComponent, NotReadComponent, TranslatePipe],
  templateUrl: './totals-by-category.component.html',
  styleUrl: './totals-by-category.component.scss',
})
export class InRaceHorseDetailsFinesseTabsComponent implements OnChanges {
  private readonly db = inject(DbProvider);

  @Input({ required: true }) raceId = 0;
  /**
   * Compared with `HorseID`, both in `standingsOf` and for the grade, so it has to hold the
   * horse's id.
   */
  @Input({ required: true }) raceHorseId = 0;
  /** Of the race's runners, once they are read. */
  @Input() alertGrades?: readonly Pick<AlertGrades, 'HorseID' | 'AlertTotalIco'>[] | null;

  /** The block of alerts behind a card was asked for. */
  @Output() readonly clickFinesseTab = new EventEmitter<number>();

  protected standings: readonly Standing[] = [];
  /** A letter; empty without a grade. */
  protected grade = '';
  protected hasDoubled = false;
  protected isWeighed = false;
  protected starters = 0;
  protected readonly reading = new LatestRequest();
  /**
   * Kept across runners of the same race; undefined until its scores are there.
   */
  private race?: { scores: FinesseScoreTable; runners: CardHorse[] };

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:finesse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.load());
  }

  ngOnChanges({ raceId }: SimpleChanges): void {
    if (raceId) {
      // Dropped at once, or the `show` below would look for the horse in the former race's scores.
      // A mere reload keeps the old scores on view until the new ones arrive.
      this.race = undefined;
      void this.load();
    }
    this.show();
  }

  protected async load(): Promise<void> {
    const { db, raceId } = this;
    // Written as a negation so that undefined and NaN are turned away as well as 0 and negative
    // ids.
    if (!(raceId > 0)) return this.reading.drop();
    await this.reading.run(
      () => Promise.all([db.getRaceCardFinesseScores(raceId), db.getHorsesOnCard(raceId)]),
      ([scores, runners]) => {
        this.race = { scores, runners };
        // Takes the horse that is current now, which may have changed since the request began.
        this.show();
      },
    );
  }

  private show(): void {
    const { race, raceHorseId, alertGrades } = this;
    this.standings = race ? standingsOf(race.scores, race.runners, raceHorseId) : [];
    // The first standing is the total, whose field holds each starter once. Without standings the
    // count is 0.
    this.starters = this.standings[0]?.field.flat().length ?? 0;
    // The total is never marked as doubled, so the categories decide.
    this.hasDoubled = this.standings.some(({ isProDoubled, isConDoubled }) => isProDoubled || isConDoubled);
    // Asked of all starters, so it can be true though this horse's own scores are unaffected.
    this.isWeighed = !!race && isWeighed(race.scores, race.runners);
    this.grade = alertGrades?.find(({ HorseID }) => HorseID === raceHorseId)?.AlertTotalIco ?? '';
  }
}
