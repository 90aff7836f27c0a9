import {
  Directive,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { type StatisticsRow } from '#app/providers/data/racing-data/queries/race-statistics';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { type StatComponent } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { type StatFilter } from './stat-table-header.component';

/** A tapped runner: the page opens its popover beside what was tapped. */
export interface RunnerRequest {
  horseID: number;
  anchor: Element;
}

export interface TableRequest {
  tableID: StatComponent;
}

/** An order of the rows. Its name is stored, and therefore never changes. */
export interface StatOrder {
  name: string;
  /** As `sortByKeys` takes them; ties end with the runner's number. */
  by: readonly string[];
}

export interface StatColumn<Row> {
  /** Translation key. */
  head: string;
  /** Null where there is nothing to say. */
  value: (row: Row) => string | number | null;
  /** A tap on the heading puts the rows into this order. */
  order?: StatOrder;
}

/** So many rows show before the user asks for the rest. */
export const FIRST_ROWS = 4;

/**
 * What every table of the statistics page does: it reads its rows for the race, orders them, narrows them to one runner,
 * and shows the first four until it is asked for all. A table adds its columns and its query, as `draw-table` does, and
 * takes the template `runner-table`, or one of its own.
 */
@Directive()
export abstract class StatisticsTable<Row extends StatisticsRow> implements OnChanges {
  protected readonly db = inject(DbProvider);
  protected readonly storage = inject(CustomStorageProvider);
  protected readonly shown = whileShown();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input({ required: true }) raceId = -1;
  /** The runners as the page holds them, with their live odds and the user's marks. */
  @Input() horses: readonly RaceCardHorse[] = [];
  /** The one runner to narrow the table to. */
  @Input() selectedHorse?: RaceCardHorse | null;
  /** The user has not hidden the table. */
  @Input() visible = true;
  @Input() pinnedToTop = false;

  @Output() readonly showFavPopover = new EventEmitter<RunnerRequest>();
  @Output() readonly changeOrder = new EventEmitter<TableRequest>();
  @Output() readonly toggle = new EventEmitter<TableRequest>();

  abstract readonly id: StatComponent;
  abstract readonly columns: readonly StatColumn<Row>[];
  /** What the figures mean, under the whole list: a translation key. */
  readonly note: string = '';
  /** Under which the chosen order is kept on the device. */
  protected abstract readonly orderKey: string;
  /** Rows of all runners of the race. */
  protected abstract read(): Promise<Row[]>;

  protected readonly reading = new LatestRequest();
  /** In their order. Unset until they were read for the race. */
  protected rows?: Row[];
  protected isShowAll = false;

  constructor() {
    for (const topic of [
      'db:updated',
      'userSettings:changeLanguage',
      'jockeyTrainerPopover: dataChanged',
    ] as const)
      this.shown.on(topic, () => this.load());
  }

  ngOnChanges({ raceId }: SimpleChanges): void {
    if (!raceId) return;
    this.rows = undefined;
    void this.load();
  }

  get filters(): readonly StatFilter[] {
    return [];
  }

  protected get order(): StatOrder | undefined {
    const orders = this.columns.flatMap(({ order }) => order ?? []);
    const chosen = this.storage.get<string>(this.orderKey);
    return orders.find(({ name }) => name === chosen) ?? orders[0];
  }

  protected orderBy(order: StatOrder): void {
    if (order === this.order) return;
    this.storage.set(this.orderKey, order.name);
    if (this.rows) this.rows = this.inOrder(this.rows);
  }

  protected get shownRows(): Row[] {
    const { rows = [], selectedHorse } = this;
    const selected = selectedHorse && rows.filter(({ HorseID }) => HorseID === selectedHorse.HorseID);
    if (selected?.length) return selected;
    return this.isShowAll ? rows : rows.slice(0, FIRST_ROWS);
  }

  protected get hasMore(): boolean {
    return !this.selectedHorse && (this.rows?.length ?? 0) > FIRST_ROWS;
  }

  protected toggleExpansion(): void {
    this.isShowAll = !this.isShowAll;
    // Whoever folds a long table stands far below it.
    if (!this.isShowAll) this.element.scrollIntoView({ block: 'nearest' });
  }

  protected horseOf({ HorseID }: StatisticsRow): RaceCardHorse | undefined {
    return this.horses.find((horse) => horse.HorseID === HorseID);
  }

  protected tap(row: StatisticsRow, { currentTarget }: Event): void {
    if (row.Scratched) return;
    this.showFavPopover.emit({ horseID: row.HorseID, anchor: currentTarget as Element });
  }

  protected load(): Promise<boolean> {
    return this.reading.run(
      () => this.read(),
      (rows) => (this.rows = this.inOrder(rows)),
    );
  }

  private inOrder(rows: readonly Row[]): Row[] {
    return Util.sortByKeys(rows, [...(this.order?.by ?? []), 'HorseNum']);
  }
}
