import {
  type AfterViewChecked,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  type DoCheck,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RowsInSight } from '#app/components/odds/pair-grid/rows-in-sight';
import { type BoardRow, type BoardRunner, type Places } from '#app/model/board-row';
import { type RunnerRecord } from '#app/providers/data/racing-data/queries/runner-records';
import { Constants } from '#app/util/constants';
import { placesInStarts } from '#app/util/helpers/race-labels';
import { recordKeyOf, type RunnerRecords } from '../records-in-view';
import { type BoardCell, type BoardPerson, cellOf, followMark, followOdds, personOf } from './board-cell';
import { BoardOddsDirective } from './board-odds.directive';
import { type BoardColumn, type BoardRace, columnOf } from './board-column';
import { partnerColours } from './partner-colours';

/** What a tap asks for: something beside the element that was tapped. */
export interface BoardRequest<T> {
  of: T;
  anchor: Element;
}

/** How much a cell tells: the header's `selectedFilter`, and the short form of a phone. */
export const BoardView = { Simple: 0, Records: 1, Odds: 2, Short: 3 } as const;
export type BoardView = (typeof BoardView)[keyof typeof BoardView];

/**
 * The board of jockeys or trainers: a row for each of them, a column for each race. All columns fit into the window;
 * the head stays in sight below the page's header.
 */
@Component({
  selector: 'board-table',
  imports: [BoardOddsDirective, TranslatePipe],
  templateUrl: './board-table.component.html',
  styleUrl: './board-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.--races]': 'races.length' },
})
export class BoardTableComponent implements OnChanges, DoCheck, AfterViewChecked {
  private readonly changes = inject(ChangeDetectorRef);
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;

  /** In the order to be shown. */
  @Input({ required: true }) rows: readonly BoardRow[] = [];
  /** The columns, and where the first of them stands among the races of the meeting. */
  @Input({ required: true }) races: readonly BoardRace[] = [];
  @Input() firstRace = 0;
  @Input({ required: true }) view: BoardView = BoardView.Simple;
  @Input() isTrainers = false;
  /** Of the runners, for the view that tells them. */
  @Input() records: RunnerRecords = new Map();
  /** The one to bet on next. It need not be among the columns. */
  @Input() nextRace?: BoardRace;
  @Input({ required: true }) isSuper = false;
  @Input({ required: true }) isEntryCard = false;

  @Output() readonly runnerTapped = new EventEmitter<BoardRequest<BoardRunner>>();
  @Output() readonly personTapped = new EventEmitter<BoardRequest<BoardRow>>();

  protected readonly BoardView = BoardView;
  protected columns: BoardColumn[] = [];
  protected people: BoardPerson[] = [];
  /** Style classes, by the name of whom a runner is ridden or trained by. */
  protected colours: ReadonlyMap<string, string> = new Map();
  /** By race and horse. */
  private cells = new Map<string, BoardCell>();
  private readonly sight = new RowsInSight(() => {
    this.followOdds();
    this.changes.detectChanges();
  });
  /** Those whose rows are watched. */
  private watched?: BoardPerson[];

  ngOnChanges(): void {
    const { races, rows, firstRace } = this;
    const former = this.cells;
    this.cells = new Map();
    this.colours = partnerColours(rows, this.isTrainers);
    this.columns = races.map((race, i) => columnOf(race, firstRace + i, rows));
    this.people = rows.map((row) =>
      personOf(row, row.races.slice(firstRace, firstRace + races.length), (runner, column) => {
        const key = recordKeyOf(runner);
        const cell = cellOf(runner, this.isTrainers, this.columns[column]!.hasRun, former.get(key));
        this.cells.set(key, cell);
        return cell;
      }),
    );
    for (const cell of this.cells.values()) followOdds(cell);
  }

  ngAfterViewChecked(): void {
    if (this.watched === this.people) return;
    this.watched = this.people;
    this.sight.watch(this.element.querySelectorAll('tbody'));
  }

  /** Marks change in place, on the runners' records. */
  ngDoCheck(): void {
    let hasChanged = false;
    for (const cell of this.cells.values()) hasChanged = followMark(cell, this.isEntryCard) || hasChanged;
    if (hasChanged) this.changes.markForCheck();
  }

  /** New odds stand on the runners' records. People out of sight get theirs when they come into sight. */
  followOdds(): void {
    let hasChanged = false;
    this.people.forEach(({ lines }, place) => {
      if (!this.sight.has(place)) return;
      for (const cell of lines.flat()) hasChanged = (!!cell && followOdds(cell)) || hasChanged;
    });
    if (hasChanged) this.changes.markForCheck();
  }

  protected recordOf(runner: BoardRunner): RunnerRecord | undefined {
    return this.view === BoardView.Records ? this.records.get(recordKeyOf(runner)) : undefined;
  }

  protected inStarts([firsts, seconds, thirds, starts]: Places): string {
    return placesInStarts([firsts, seconds, thirds], starts);
  }

  /** Behind which line of a runner the colour lies of how far the odds came before the day. */
  protected get movedLine(): 'top' | 'name' | null {
    if (!this.isSuper || this.view !== BoardView.Odds) return null;
    if (!this.isTrainers) return 'top';
    return Constants.isEnglish() ? null : 'name';
  }

  protected get hasRecords(): boolean {
    return this.view === BoardView.Records || this.view === BoardView.Odds;
  }
}
