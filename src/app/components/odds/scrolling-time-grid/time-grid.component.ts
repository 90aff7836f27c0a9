import { NgTemplateOutlet } from '@angular/common';
import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  ContentChild,
  type DoCheck,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  type OnChanges,
  type OnDestroy,
  Output,
  type SimpleChanges,
  type TemplateRef,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { ARROW_STEPS } from '../arrow-steps';
import { type ColumnWindow, columnWindow } from './column-window';
import {
  type TimeCell,
  type TimeCellTap,
  type TimeColumn,
  type TimedRunner,
  type TimeRow,
} from './time-table';

/** Narrower than any column ever is, so that the first drawing fills the window without measuring it. */
const LEAST_COLUMN = 44;
const HOUR = 3600;
/** Milliseconds between two columns that are drawn ahead. */
const PAUSE = 50;

/**
 * What the runners of a race had from moment to moment. Who it is about stays at the side, the moments at the top,
 * and the rest scrolls under them both:
 *
 *     <time-grid [columns]="captures" [rows]="runners" corner="beforeStart" (cellTap)="explain($event)">
 *       <ng-template #sideHead>…</ng-template>
 *       <ng-template #side let-row>…</ng-template>
 *     </time-grid>
 *
 * The templates are optional: further cells of the side, `--side-more` wide. The columns in sight are drawn first, the
 * others while nothing else happens.
 */
@Component({
  selector: 'time-grid',
  imports: [
    AlertMarkComponent,
    HorseLinkDirective,
    MarkupDirective,
    NgTemplateOutlet,
    DrawNumberPipe,
    TranslatePipe,
  ],
  templateUrl: './time-grid.component.html',
  styleUrl: './time-grid.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    role: 'grid',
    tabindex: '0',
    '[class.ended]': 'isRaceEnded',
    '[style.--columns]': 'columns.length',
    '[attr.aria-colcount]': 'columns.length + 1',
    '(click)': 'tap($event)',
    '(keydown)': 'step($event)',
  },
})
export class TimeGridComponent<C extends TimeCell = TimeCell>
  implements OnChanges, DoCheck, AfterViewInit, OnDestroy
{
  /** In the order on screen: the newest beside the names. */
  @Input({ required: true }) columns: readonly TimeColumn[] = [];
  /** A new list with each change; only the marks of the user are followed on the runners themselves. */
  @Input({ required: true }) rows: readonly TimeRow<C>[] = [];
  /** Key of what the times count. */
  @Input() corner = '';
  /** The first four have their medals. */
  @Input() isRaceEnded = false;

  @Output() readonly cellTap = new EventEmitter<TimeCellTap<C>>();
  @Output() readonly runnerTap = new EventEmitter<TimedRunner>();

  @ContentChild('sideHead') protected readonly sideHead?: TemplateRef<unknown>;
  @ContentChild('side') protected readonly side?: TemplateRef<{ $implicit: TimeRow<C>; index: number }>;

  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected drawn: ColumnWindow = { first: 0, end: 0 };
  protected shown: readonly TimeColumn[] = [];
  /** Number of the runner whose figure was tapped last. */
  protected highlight?: number;
  private marks = '';
  private raceId?: number;
  private next?: ReturnType<typeof setTimeout>;

  /** Another race begins with its newest column, and without a mark. */
  ngOnChanges({ columns }: SimpleChanges): void {
    const raceId = this.rows[0]?.runner.RaceID;
    if (raceId !== this.raceId) {
      this.raceId = raceId;
      this.highlight = undefined;
      this.host.scrollLeft = 0;
    }
    if (!columns) return;
    if (this.host.scrollLeft > 0) this.keepPlace(columns.previousValue);
    // From the newest on, wherever the grid is scrolled to: what lies before must not be missing.
    this.draw({
      ...columnWindow(this.host.scrollLeft, window.innerWidth, LEAST_COLUMN, this.columns.length),
      first: 0,
    });
  }

  /** The records of the runners are shared, and a mark changes on them without notice. */
  ngDoCheck(): void {
    const marks = this.rows.map(({ runner }) => `${this.tintOf(runner)} ${runner.HasRacingAlert}`).join();
    if (marks !== this.marks) this.changes.markForCheck();
    this.marks = marks;
  }

  ngAfterViewInit(): void {
    this.zone.runOutsideAngular(() => this.host.addEventListener('scroll', this.follow, { passive: true }));
  }

  ngOnDestroy(): void {
    this.host.removeEventListener('scroll', this.follow);
    clearTimeout(this.next);
  }

  /** Whole hours from the newest column to the start. */
  protected get timeInterval(): number {
    return Math.floor((this.columns[0]?.secs ?? 0) / HOUR);
  }

  protected readonly tintOf = Util.tintOf;
  protected readonly isHidden = ({ FavType }: TimedRunner) => FavType === HORSE_FAV_TYPE.HIDE;
  protected readonly longestWordOf = Util.longestWordOf;

  protected medalOf({ FinishPlace }: TimedRunner): string | undefined {
    return this.isRaceEnded ? Constants.raceSmallMedalImages[(FinishPlace ?? 0) - 1] : undefined;
  }

  /** Who rides and trains it, and its draw, where they have no columns of their own. */
  protected lineOf(runner: TimedRunner) {
    const { JockeyName: jockey, TrainerName: trainer, Draw } = runner;
    if (!Constants.isEnglish()) return { jockey, between: ' ', trainer, draw: Util.getDrawUnicode(Draw) };
    const { JockeyNameAbbr, TrainerNameAbbv } = runner;
    const between = JockeyNameAbbr && TrainerNameAbbv ? '/' : '';
    return { jockey: JockeyNameAbbr, between, trainer: TrainerNameAbbv, draw: Draw ? `(${Draw})` : '' };
  }

  protected tap({ target }: Event): void {
    const cell = (target as Element).closest<HTMLElement>('.cell');
    if (!cell) return;
    const [row, column] = this.placeOf(cell);
    this.highlight = row.runner.HorseNum;
    this.cellTap.emit({ row, column, cell: row.cells.get(column.time), target: cell });
  }

  /** Arrow keys go into the grid and from cell to cell, Enter asks about one. */
  protected step(event: KeyboardEvent): void {
    const cell = (event.target as Element).closest<HTMLElement>('.cell');
    const step = ARROW_STEPS[event.key];
    const isOutside = event.target !== this.host && !cell;
    if (isOutside || !(step || event.key === 'Enter')) return;
    event.preventDefault();
    if (!step) return this.tap(event);
    const lines = [...this.host.querySelectorAll('.row')];
    const line = cell ? lines.indexOf(cell.closest('.row')!) + step[0] : 0;
    const column = cell ? Number(cell.dataset['column']) + step[1] : 0;
    lines[line]?.querySelector<HTMLElement>(`[data-column="${column}"]`)?.focus();
  }

  private placeOf(cell: HTMLElement): [TimeRow<C>, TimeColumn] {
    const line = cell.closest<HTMLElement>('.row')!;
    return [this.rows[Number(line.dataset['row'])]!, this.columns[Number(cell.dataset['column'])]!];
  }

  /** Outside Angular's zone: a scroll concerns nothing but this grid. */
  private readonly follow = (): void => {
    const { scrollLeft, clientWidth } = this.host;
    this.extend(columnWindow(scrollLeft, clientWidth, this.columnWidth, this.columns.length).end);
  };

  /** Columns once drawn stay: a finger that comes back finds them. */
  private extend(end: number): void {
    if (end <= this.drawn.end) return;
    this.draw({ first: this.drawn.first, end });
    this.changes.detectChanges();
  }

  /** Newer moments come in front: whoever reads older ones goes on where they were. */
  private keepPlace(former: readonly TimeColumn[]): void {
    const added = this.columns.length - former.length;
    const isSameList = added > 0 && this.columns[added + 1]?.time === former[1]?.time;
    if (isSameList) this.host.scrollLeft += added * this.columnWidth;
  }

  private get columnWidth(): number {
    return this.host.querySelector<HTMLElement>('.time')?.offsetWidth ?? LEAST_COLUMN;
  }

  private draw(columns: ColumnWindow): void {
    this.drawn = columns;
    this.shown = this.columns.slice(columns.first, columns.end);
    this.host.style.setProperty('--before', String(columns.first));
    clearTimeout(this.next);
    if (columns.end === this.columns.length) return;
    // One after the other while nothing else happens, so that a scroll finds them drawn.
    this.zone.runOutsideAngular(() => {
      this.next = setTimeout(() => this.extend(this.drawn.end + 1), PAUSE);
    });
  }
}
