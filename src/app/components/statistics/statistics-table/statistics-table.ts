import {
  afterNextRender,
  Directive,
  ElementRef,
  EventEmitter,
  inject,
  Injector,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { type StatComponent } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { chosenOrder, isTicked } from './choices';
import { inOrder } from './in-order';
import { type StatFilter } from './stat-table-header.component';

/** A tapped runner: the page opens its popover beside what was tapped. */
export interface RunnerRequest {
  horseID: number;
  anchor: Element;
}

export interface TableRequest {
  tableID: StatComponent;
}

/** Orders of the rows by their names, which are stored and therefore never change. */
export type SortColumn =
  | 'FIRST'
  | 'SECOND'
  | 'THIRD'
  | 'WIN'
  | 'QUINELLA'
  | 'PLACE'
  | 'Q_PERCENTAGE'
  | 'QP_PERCENTAGE'
  | 'W_ADV'
  | 'P_ADV';
export type SameDistanceSort = 'Same' | 'Win' | 'Place';

export interface StatOrder {
  name: SortColumn | SameDistanceSort;
  /** As `sortByKeys` takes them; ties end with the runner's number. */
  by: readonly string[];
}

/** A tick box that says which races count. */
export interface StatBox {
  /** Under which "1" or "0" is kept on the device. */
  key: string;
  /** Translation key. */
  label: string;
  /** Boxes are ticked until the user clears them. This one waits for the user's tick. */
  isOffAtFirst?: boolean;
}

/** So many rows show before the user asks for the rest. */
export const FIRST_ROWS = 4;

/**
 * What every table of the statistics page does, whatever its rows are: it reads them for the race, orders them, narrows
 * them to one runner, keeps the boxes that say what counts, and shows the first four until it is asked for all. A table
 * with a row a runner extends `RunnerTable`, which brings its template with it.
 */
@Directive()
export abstract class StatisticsTable<Row extends object> implements OnChanges {
  protected readonly db = inject(DbProvider);
  protected readonly storage = inject(CustomStorageProvider);
  protected readonly shown = whileShown();
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input({ required: true }) raceId = -1;
  /** Metres. */
  @Input() raceDistance = '';
  /** The runners as the page holds them, with their live odds and the user's marks. */
  @Input() horses: readonly RaceCardHorse[] = [];
  /** The one runner to narrow the table to. */
  @Input() selectedHorse?: RaceCardHorse | null;
  /** The user has not hidden the table. */
  @Input() visible = true;
  @Input() pinnedToTop = false;

  @Output() readonly showFavPopover = new EventEmitter<RunnerRequest>();
  @Output() readonly changeOrder = new EventEmitter<TableRequest>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- no table holds a <details>, whose event this is
  @Output() readonly toggle = new EventEmitter<TableRequest>();

  abstract readonly id: StatComponent;
  /** What the figures mean, under the whole list: a translation key. */
  readonly note: string = '';
  /** Of which one at least stays ticked. */
  readonly boxes: readonly StatBox[] = [];
  /** Under which the chosen order is kept on the device. Without it, each visit begins with the first. */
  protected readonly orderKey: string = '';

  protected abstract read(): Promise<Row[]>;
  protected abstract isAbout(row: Row, horse: RaceCardHorse): boolean;
  /** What the user can choose from. Without any, the rows stay as they were read. */
  protected get orders(): readonly StatOrder[] {
    return [];
  }
  /** The rows that the read ones make with the boxes as they are, where `read` does not heed them. */
  protected counted(records: readonly Row[]): readonly Row[] {
    return records;
  }

  protected readonly reading = new LatestRequest();
  protected filters: readonly StatFilter[] = [];
  protected order?: StatOrder;
  /** In their order. Unset until they were read for the race. */
  protected rows?: readonly Row[];
  protected isShowAll = false;
  private records: readonly Row[] = [];

  constructor() {
    // One function for all topics: a covered page that missed several of them reads once.
    const reload = () => this.load();
    this.shown.on('db:updated', reload);
    this.shown.on('userSettings:changeLanguage', reload);
  }

  ngOnChanges({ raceId, visible }: SimpleChanges): void {
    if (raceId) this.rows = undefined;
    if (raceId || (visible && !this.rows)) void this.load();
  }

  /** What shows stays until the new rows are there. A hidden table reads nothing before it is shown again. */
  protected async load(): Promise<void> {
    if (!this.visible || !(this.raceId > 0)) {
      this.reading.drop();
      this.rows = undefined;
      return;
    }
    this.readBoxes();
    this.order ??= chosenOrder(this.storage, this.orderKey, this.orders);
    await this.reading.run(
      () => this.read(),
      (records) => {
        this.records = records;
        this.arrange();
      },
    );
  }

  /** Counts and orders what was read. */
  protected arrange(): void {
    const rows = this.counted(this.records);
    this.rows = this.order ? inOrder(rows, this.order.by) : rows;
  }

  protected orderBy(order: StatOrder): void {
    if (order === this.order) return;
    this.order = order;
    if (this.orderKey) this.storage.set(this.orderKey, order.name);
    if (this.rows) this.arrange();
  }

  protected isTicked(key: string): boolean {
    return this.filters.some(({ name, checked }) => name === key && checked);
  }

  /** A tap on a box. The last one stays ticked: without any race there is nothing to show. */
  protected tick(name: string): void {
    const wasTicked = this.isTicked(name);
    if (wasTicked && this.filters.every((box) => box.name === name || !box.checked)) return;
    this.storage.set(name, wasTicked ? '0' : '1');
    this.readBoxes();
    this.recount();
  }

  private readBoxes(): void {
    this.filters = this.boxes.map((box) => ({
      ...{ name: box.key, label: box.label },
      checked: isTicked(this.storage, box),
    }));
  }

  /** Brings the rows in line with the boxes. */
  protected recount(): void {
    void this.load();
  }

  /** Why there is no row: a translation key. */
  protected get reason(): string {
    const isNarrowed = this.rows?.length || this.filters.some(({ checked }) => !checked);
    return isNarrowed ? 'statNoneChosen' : 'statNoRecords';
  }

  protected get shownRows(): readonly Row[] {
    const { rows = [], selectedHorse } = this;
    if (selectedHorse) return rows.filter((row) => this.isAbout(row, selectedHorse));
    return this.isShowAll ? rows : rows.slice(0, FIRST_ROWS);
  }

  /** There is a choice between the first rows and all. */
  protected get hasMore(): boolean {
    return !this.selectedHorse && (this.rows?.length ?? 0) > FIRST_ROWS;
  }

  protected get isNoteShown(): boolean {
    return !!this.note && !!this.rows?.length && (this.isShowAll || !this.hasMore);
  }

  protected toggleExpansion(): void {
    this.isShowAll = !this.isShowAll;
    if (this.isShowAll) return;
    // Whoever folds a long table stands far below it.
    const toTable = () => this.element.scrollIntoView({ block: 'nearest' });
    afterNextRender({ read: toTable }, { injector: this.injector });
  }
}
