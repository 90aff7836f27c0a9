import {
  type AfterViewChecked,
  ChangeDetectorRef,
  Directive,
  type DoCheck,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
} from '@angular/core';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Util } from '#app/util/util';
import { ARROW_STEPS } from '../arrow-steps';
import { type Band, bandsOf, genTable, type Pair, type PairTable } from './fold-pairs';
import { RowsInSight } from './rows-in-sight';

/** One value in a cell: its text, and the style class of its move. */
export interface Figure {
  text: string;
  mark: string;
}

/** One, or two below each other. */
export type Figures = readonly [Figure, Figure?];

interface Cell extends Pair {
  readonly isFolded: boolean;
  figures: Figures;
  /** Read out. */
  label: string;
}

const HIDDEN = 'favourite-hide';
const SCRATCHED = 'scratched';

/**
 * The odds of every pair of runners. The cells stay while odds move and when the race changes: only what differs is
 * drawn anew, and rows out of sight wait until they come into sight. The tab key reaches one of the cells, the arrows
 * lead on from there.
 */
@Directive({ host: { '(click)': 'tap($event)', '(keydown)': 'press($event)' } })
export abstract class PairGrid implements OnChanges, DoCheck, AfterViewChecked {
  private readonly changes = inject(ChangeDetectorRef);
  private readonly odds = inject(OddsChangeProvider);
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;

  /** Names the pool. */
  @Input({ required: true }) tableHeaderKey = '';
  /** The host has a title of its own. */
  @Input() noTableHeader = false;
  /** From 1. The race's runners carry the user's marks. */
  @Input({ required: true }) raceNum = 0;
  /** By number less one, where the odds are not those that the engine has of the race. */
  @Input() runners?: readonly Runner[];
  /** Then no figure asks to be bet on. */
  @Input() isRaceEnded = false;
  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();

  protected table: PairTable = genTable(0);
  protected cells: Cell[][] = [];
  /** Grounds below the cells: the user's colours run along all pairs of a favourite. */
  protected bands: (Band & { look: string })[] = [];
  /** Style classes of the runners' numbers, by number. */
  protected looks: string[] = [];
  /** The one that the tab key reaches. */
  protected current?: Cell;

  /** Rows with older odds than the engine has. */
  private readonly behind = new Set<number>();
  private readonly sight = new RowsInSight(() => {
    if (this.catchUp()) this.changes.detectChanges();
  });
  /** The one whose rows are watched. */
  private watched?: PairTable;

  constructor() {
    whileShown().on('odds:updated', () => {
      for (const row of this.cells.keys()) this.behind.add(row);
      if (this.catchUp()) this.changes.markForCheck();
    });
  }

  ngOnChanges(): void {
    this.draw();
  }

  /** Marks change in place, on the runners themselves. */
  ngDoCheck(): void {
    const looks = this.looksOfRunners();
    if (looks.join() === this.looks.join()) return;
    this.looks = looks;
    const favourites = looks.flatMap((look, runner) =>
      !look.startsWith('favourite') || look === HIDDEN
        ? []
        : bandsOf(runner, this.table).map((band) => ({ ...band, look })),
    );
    this.bands = [...foldedCorner(this.table), ...favourites];
    this.draw();
    this.changes.markForCheck();
  }

  ngAfterViewChecked(): void {
    if (this.watched === this.table) return;
    this.watched = this.table;
    this.sight.watch(this.element.querySelectorAll('[role=row]:not(.heads)'));
  }

  /** Takes the odds as they are now. Returns how many runners there are. */
  protected abstract read(): number;
  protected abstract figuresOf(pair: Pair): Figures;
  /** What a tap asks for; nothing for a pair that is not on offer. */
  protected abstract requestOf(pair: Pair, target: Element): OddsPopupRequest | null;

  protected tap({ target }: Event): void {
    const element = (target as Element).closest<HTMLElement>('[role=gridcell]');
    const cell = element && this.cells.flat()[elementsAround(element).indexOf(element)];
    if (!cell) return;
    this.current = cell;
    const request = this.hasRunner(cell, SCRATCHED) ? null : this.requestOf(cell, element);
    if (request) this.showPopup.emit(request);
  }

  protected press(event: KeyboardEvent): void {
    const step = ARROW_STEPS[event.key];
    if (step) this.move(event.target as HTMLElement, step);
    else if (event.key === 'Enter' || event.key === ' ') this.tap(event);
    else return;
    event.preventDefault();
  }

  private move(from: HTMLElement, [down, right]: readonly [number, number]): void {
    const elements = elementsAround(from);
    const cells = this.cells.flat();
    const current = cells[elements.indexOf(from)]!;
    const row = this.cells.findIndex((cells) => cells.includes(current));
    const next = this.cells[row + down]?.[this.cells[row]!.indexOf(current) + right];
    if (!next) return;
    this.current = next;
    elements[cells.indexOf(next)]!.focus();
  }

  /** Draws the rows in sight that are behind. False when there are none. */
  private catchUp(): boolean {
    const { table } = this;
    const rows = [...this.behind].filter((row) => this.sight.has(row));
    this.draw(rows);
    return rows.length > 0 || table !== this.table;
  }

  /** All rows, if none are named or the race has other runners than before. */
  private draw(rows?: readonly number[]): void {
    const runners = this.read();
    const isNew = runners !== this.table.rows.length;
    if (isNew) this.layOut(runners);
    for (const row of (!isNew && rows) || this.cells.keys()) {
      this.behind.delete(row);
      for (const cell of this.cells[row]!) this.drawCell(cell);
    }
  }

  private drawCell(cell: Cell): void {
    cell.figures = this.figuresOf(cell);
    const [first, second] = cell.figures;
    // The pools go on with their last odds for a while.
    if (this.hasRunner(cell, SCRATCHED))
      for (const figure of cell.figures) Object.assign(figure!, { text: Util.oddsTextOf(null), mark: '' });
    if (this.hasRunner(cell, HIDDEN)) for (const figure of cell.figures) figure!.mark = 'hidden';
    cell.label = `${cell.a}-${cell.b}: ${first.text}${second ? `, ${second.text}` : ''}`;
  }

  private hasRunner({ a, b }: Pair, look: string): boolean {
    return this.looks[a] === look || this.looks[b] === look;
  }

  private layOut(runners: number): void {
    this.table = genTable(runners);
    this.cells = this.table.rows.map(({ pairs }) =>
      pairs.map((pair) => ({ ...pair, figures: [{ text: '', mark: '' }], label: '' })),
    );
    this.current = this.cells[1]?.[0];
    this.looks = [];
    this.behind.clear();
  }

  private looksOfRunners(): string[] {
    const horses = this.runners ?? this.odds.raceHorseNames[this.raceNum - 1] ?? [];
    // Its own odds tell of a late withdrawal before the runner's record does.
    const wins = this.runners ? [] : (this.odds.racesOdds[this.raceNum - 1]?.oddW ?? []);
    const looks = this.table.rows.map(({ runner }) => {
      const horse = horses[runner - 1];
      if (horse?.Scratched || wins[runner - 1]?.scratched) return SCRATCHED;
      return Util.tintOf(horse);
    });
    return ['', ...looks];
  }
}

function foldedCorner({ foldedHeads }: PairTable) {
  return foldedHeads.map((_, i) => ({ columns: [i + 1, i + 1], rows: [1, i + 1], look: 'folded' }) as const);
}

function elementsAround(element: Element): HTMLElement[] {
  return [...element.closest('[role=grid]')!.querySelectorAll<HTMLElement>('[role=gridcell]')];
}
