/*
 * Turns the overseas ratings of one race into the columns and rows of a time grid, and looks up
 * the local win and place odds to go beside them. `ngDoCheck` compares the engine's lists with
 * those of the pass before: a change in the table's own makings rebuilds the grid through
 * `loadData`, while a change in odds or runner marks only has the view drawn again. Columns and
 * rows come from one list of times, so the keys of the cells match the columns. Odds are read
 * through `linesOf`, where a runner's place is its number less one.
 */
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  type DoCheck,
  EventEmitter,
  inject,
  Input,
  Output,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { beforeStart } from '#app/components/odds/scrolling-time-grid/before-start';
import { TimeGridComponent } from '#app/components/odds/scrolling-time-grid/time-grid.component';
import {
  type TimeCell,
  type TimeColumn,
  type TimeRow,
} from '#app/components/odds/scrolling-time-grid/time-table';
import { type LastOdds } from '#app/model/last-odds';
import { Odd } from '#app/model/odd';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE, OddsPopoverType, PoolType, PoolTypeShort } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import {
  NOW,
  overseasRows,
  overseasTimes,
  type OverseasTime,
  rawValuesOf,
  type Signs,
} from './overseas-table';

/** By rating. */
const RATINGS = ['overseasLegendBad', 'overseasLegendAverage', 'overseasLegendGood', 'overseasLegendBest'];
/**
 * Place in `RATINGS`. A runner rated so in both pools gets a cell with a label but without images.
 */
const AVERAGE = 1;
const MINUTE = 60;

/** How the markets abroad rated the runners up to the start, beside what the runners pay here. */
@Component({
  selector: 'overseas-odds-win-place',
  imports: [TimeGridComponent, TranslatePipe],
  templateUrl: './overseas-odds-win-place.component.html',
  styleUrl: './overseas-odds-win-place.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OverseasOddsWinPlaceComponent implements DoCheck {
  private readonly odds = inject(OddsChangeProvider);
  private readonly translate = inject(TranslateService);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly storage = inject(CustomStorageProvider);
  private readonly screen = inject(ResponsiveProvider);
  /**
   * Read once, when the component is created; it decides whether `overseasTimes` may put the `NOW`
   * column in front.
   */
  private readonly isFrequentUser = Util.isCloudDataFrequentUser(
    this.storage.get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER),
  );
  private readonly isDebugged = Util.isEnableFlareDataDebug(this.storage);

  @Input({ required: true }) raceNum = 0;
  /** "YYYY-MM-DD HH:mm:ss" */
  @Input({ required: true }) raceDateTime = '';
  @Input() isRaceEnded = false;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected readonly pools = [
    { pool: PoolType.Dividend_Win, label: PoolTypeShort[PoolType.Dividend_Win]! },
    { pool: PoolType.Dividend_Place, label: PoolTypeShort[PoolType.Dividend_Place]! },
  ];
  protected columns: TimeColumn[] = [];
  protected rows: TimeRow[] = [];
  /**
   * Starts empty, while the table compared with it has at least three entries: so the first pass
   * builds the grid.
   */
  private seenTable: unknown[] = [];
  private seenOdds: unknown[] = [];

  /** The engine fills its lists in place: a pass only compares what was there before. */
  ngDoCheck(): void {
    const { odds, raceNum, raceDateTime } = this;
    const [wins, places] = [this.linesOf(PoolType.Dividend_Win), this.linesOf(PoolType.Dividend_Place)];
    const runners = odds.raceHorseNames[raceNum - 1] ?? [];
    // `loadData` copies this flag into the rows, so a runner scratched later needs a rebuild and
    // not just a new drawing.
    const isOut = wins.map((line) => line?.scratched);
    // The screen size belongs here because `signOf` words the column heads by it.
    const table = [odds.overseasRevision, raceDateTime, this.screen.isMobile(), ...runners, ...isOut];
    // Runner objects are compared by identity, so a mark changed inside one would go unnoticed
    // unless its value is listed by itself.
    const marks = runners.flatMap((runner) => [runner?.FavType, runner?.favColor, runner?.HasRacingAlert]);
    const live = [...wins, ...places, ...marks];
    const isNewTable = differ(table, this.seenTable);
    if (!isNewTable && !differ(live, this.seenOdds)) return;
    // Both are kept whichever of them changed, so that the next pass reports only what comes after
    // this one.
    [this.seenTable, this.seenOdds] = [table, live];
    if (isNewTable) this.loadData();
    // With OnPush, lists filled in place change no input and would leave the view as it is. This
    // hook runs before the component's own view is refreshed, so the mark still counts in the same
    // pass.
    this.changes.markForCheck();
  }

  protected textOf(pool: PoolType, horseNum: number): string {
    const line = this.linesOf(pool)[horseNum - 1];
    return Util.oddsTextOf(line && new Odd(line.odd, line.oddFormatted, null));
  }

  /** A runner that the user has hidden must not catch the eye, nor anything once the race is over. */
  protected markOf(pool: PoolType, { HorseNum, FavType }: TimeRow['runner']): string {
    const line = this.linesOf(pool)[HorseNum - 1];
    const isQuiet = this.isRaceEnded || FavType === HORSE_FAV_TYPE.HIDE;
    return isQuiet ? '' : Util.oddsMoveMarkOf(line?.oddChangeType);
  }

  protected overseasPopup(target: Element, pool: PoolType, horseNum: number): void {
    const idx = horseNum - 1;
    const line = this.linesOf(pool)[idx];
    // Without a line, or with odds of 0 or less, there is nothing to open and the tap is dropped.
    if (!line || line.odd <= 0) return;
    const oddsDetail = { type: pool, idx, fromLastOdds: true };
    this.showPopup.emit({ target, type: OddsPopoverType.HotTrend, odds: line, oddsDetail });
  }

  private linesOf(pool: PoolType): readonly LastOdds[] {
    // Races count from 1: race 3 is at index 2. The initial 0 reads index -1, which is undefined
    // and ends as an empty list.
    const race = this.odds.racesOdds[this.raceNum - 1];
    return (pool === PoolType.Dividend_Win ? race?.oddW : race?.oddP) ?? [];
  }

  private loadData(): void {
    const { odds, raceNum } = this;
    // Without ratings there are no times and no columns, yet each known runner still gets a row,
    // with no cells.
    const horses = odds.overseasOddsAll[raceNum - 1]?.horses ?? [];
    const times = overseasTimes(horses, this.isFrequentUser);
    const columns = times.map((time) => this.columnOf(time));
    // Near the start ratings come every few seconds: the grid draws its columns anew only for a new one.
    if (differ(columns.flatMap(textsOf), this.columns.flatMap(textsOf))) this.columns = columns;
    const wins = this.linesOf(PoolType.Dividend_Win);
    // Rows are replaced on each load, even where the columns stay. The scratched flag is found by
    // the runner's number and not by the row's place, as gaps among the runners are left out of
    // the rows.
    this.rows = overseasRows(times, odds.raceHorseNames[raceNum - 1] ?? [], horses, this.signs()).map(
      (row) => ({
        ...row,
        isScratched: !!wins[row.runner.HorseNum - 1]?.scratched,
      }),
    );
  }

  private columnOf(time: OverseasTime): TimeColumn {
    if (time === NOW)
      return { time, before: '', clock: this.translate.instant('cloudDataRealtime'), secs: 0 };
    const start = Util.createDateFromString(this.raceDateTime);
    const [, clock] = Util.getCurrentDateTimeFormat2(new Date(start.getTime() + time * 1000)).split(' ');
    // Seconds are shown only off the full minute: with a start at 13:00:00, -90 gives 12:58:30 and
    // `secs` 90, while -120 gives 12:58 and `secs` 120.
    return {
      time,
      before: this.signOf(time) + beforeStart(Math.abs(time), this.translate),
      clock: clock!.slice(0, time % MINUTE ? 8 : 5),
      secs: -time,
    };
  }

  /** Chinese has a word for it, where there is room. */
  private signOf(time: number): string {
    const hasWords = !this.screen.isMobile() && !Constants.isEnglish();
    if (time < 0) return hasWords ? '前' : '-';
    // The start itself has no sign. Without words, a time after it has none either: only the minus
    // tells -90 from 90.
    if (time === 0 || !hasWords) return '';
    return Constants.LANG_NAME === Constants.LANG_ZH_CN ? '开' : '開';
  }

  /** Cells that look alike are one: hardly anything is left to compare when new ratings come. */
  private signs(): Signs {
    // Lives for one load, so labels are translated afresh with the next. The key is the pair of
    // ratings: four for each pool make at most sixteen cells.
    const known = new Map<string, TimeCell>();
    const say = (pool: string, rating: number) =>
      `${this.translate.instant(pool)}: ${this.translate.instant(RATINGS[rating]!)}`;
    return (win, place, item) => {
      const key = `${win} ${place}`;
      let cell = known.get(key);
      if (!cell) {
        const label = `${say('Dividend_Win', win)}, ${say('Dividend_Place', place)}`;
        const images = [Util.getOddsImageFullPath(win, true)!, Util.getOddsImageFullPath(place, false)!];
        known.set(key, (cell = win === AVERAGE && place === AVERAGE ? { label } : { label, images }));
      }
      // The raw values are those of one item, so they go on a copy: on the shared cell they would
      // show for each runner with the same ratings. The `NOW` cells come without an item and get
      // none.
      return this.isDebugged && item ? { ...cell, raw: rawValuesOf(item) } : cell;
    };
  }
}

function textsOf({ time, before, clock }: TimeColumn): (string | number)[] {
  return [time, before, clock];
}

function differ(a: readonly unknown[], b: readonly unknown[]): boolean {
  // Lengths first, as the walk follows `a` alone: [1] against [1, 2] would otherwise pass as
  // equal.
  return a.length !== b.length || a.some((value, i) => value !== b[i]);
}
