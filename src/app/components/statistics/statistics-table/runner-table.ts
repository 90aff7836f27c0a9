import { NgTemplateOutlet } from '@angular/common';
import { Directive, type DoCheck, type QueryList, ViewChildren } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type StatisticsRow } from '#app/providers/data/racing-data/queries/statistics-row';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { PastRunComponent } from './past-run.component';
import { type Person, PersonNameComponent } from './person-name.component';
import { StatTableHeaderComponent } from './stat-table-header.component';
import { type StatOrder, StatisticsTable } from './statistics-table';

export interface StatColumn<Row> {
  /** Translation key. */
  head: string;
  /** Null where there is nothing to say. */
  value: (row: Row) => string | number | null;
  /** What the figure comes from, small below it. */
  source?: (row: Row) => string | null;
  /** What the table is about: larger than the rest. */
  isMain?: boolean;
  /** A narrow phone has no room for it. */
  isExtra?: boolean;
  /** A tap on the heading puts the rows into this order. */
  order?: StatOrder;
  /** A tap on the figure opens what it counts. */
  open?: (row: Row) => void;
}

// The compiler finds the parts of other directories' components only where the list of them stands.
export { NotReadComponent, PastRunComponent, PersonNameComponent, StatTableHeaderComponent };

/** What `runner-table.html` is made of. */
export const RUNNER_TABLE_PARTS = [
  NgTemplateOutlet,
  NotReadComponent,
  PastRunComponent,
  PersonNameComponent,
  RunnerOddsComponent,
  StatTableHeaderComponent,
  TranslatePipe,
];

/** The columns' languages by the endings of their names. */
const LANGUAGES: Readonly<Record<string, 'TW' | 'CN' | 'EN'>> = { ZH_TW: 'TW', ZH_CN: 'CN', EN: 'EN' };

/**
 * A table with a row a runner, its live odds, and figures beside it. A heir adds its columns and its query, as
 * `draw-table` does, and takes the template `runner-table.html`, or one of its own.
 */
@Directive()
export abstract class RunnerTable<Row extends StatisticsRow> extends StatisticsTable<Row> implements DoCheck {
  readonly columns: readonly StatColumn<Row>[] = [];
  /** What the rows are named for: a translation key. */
  readonly subject: string = 'horse';

  /** Metres, where the heading names them. */
  distance(): string {
    return '';
  }

  @ViewChildren(RunnerOddsComponent) private readonly odds?: QueryList<RunnerOddsComponent>;

  /** Odds change in place, on the runner's own record. */
  ngDoCheck(): void {
    this.odds?.forEach((cell) => cell.follow());
  }

  protected override get orders(): readonly StatOrder[] {
    return this.columns.flatMap(({ order }) => order ?? []);
  }

  /** Lines of dashes would look like an order: where nobody has a figure, the table says so. */
  protected override arrange(): void {
    super.arrange();
    const hasFigures = this.rows?.some((row) => this.columns.some(({ value }) => value(row) !== null));
    if (!hasFigures) this.rows = [];
  }

  protected isAbout(row: Row, { HorseID }: RaceCardHorse): boolean {
    return row.HorseID === HorseID;
  }

  protected horseOf({ HorseID }: StatisticsRow): RaceCardHorse | undefined {
    return this.horses.find((horse) => horse.HorseID === HorseID);
  }

  protected nameOf(row: StatisticsRow): string {
    return row[`Horse${LANGUAGES[Constants.LANG_NAME]!}`];
  }

  protected jockeyOf(row: StatisticsRow): string | null {
    return row[`Jockey${LANGUAGES[Constants.LANG_NAME]!}`];
  }

  /** Whose record the row is, where it is not the horse's. */
  protected peopleOf(_row: Row): readonly Person[] {
    return [];
  }

  /** The one run that the figures are of, where there is one. It stands below them. */
  protected runOf(_row: Row): HorseFormRecord | undefined {
    return undefined;
  }

  /** Why the row has no figures, said once in their place: a translation key. */
  protected absenceOf(_row: Row): string {
    return '';
  }

  /** Style class of the user's colour, or of a hidden horse. */
  protected readonly markOf = Util.tintOf;

  protected tap(row: StatisticsRow, { currentTarget }: Event): void {
    if (row.Scratched) return;
    this.showFavPopover.emit({ horseID: row.HorseID, anchor: currentTarget as Element });
  }
}
