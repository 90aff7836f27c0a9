/*
 * Lists the races behind the quinella figure of a pair, on top of the paging that RecordsPage
 * does. The parameters of the opening fill the title, the names and the tapped figure before
 * anything is read. Then read brings each piece of races and replaces names and facts with what
 * the query tells.
 */
import { Component } from '@angular/core';
import { type ListedRace } from '#app/components/records/past-race-list/past-race-list.component';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import {
  type PairFigure,
  type PairRecordsParams,
} from '#app/providers/statistics/stat-records-opener/stat-records-opener';
import { type Fact, RECORDS_PAGE_PARTS, RecordsPage, type TappedFigure } from './records.page';

/** The races of the last three seasons in which two jockeys, or two trainers, came in among the first three. */
@Component({
  selector: 'page-stat-quinella-combo-records',
  imports: RECORDS_PAGE_PARTS,
  templateUrl: './records.page.html',
  styleUrl: './records.page.scss',
})
export class StatQuinellaComboRecordsPage extends RecordsPage {
  /**
   * Fields are set from top to bottom, so this reader must stand above those that call it, and
   * isJockey above title.
   */
  private readonly param = openedWith<PairRecordsParams>();
  private readonly isJockey = !!this.param('isJockey');
  private readonly people = [this.param('id1') ?? -1, this.param('id2') ?? -1] as const;
  protected readonly title = this.isJockey ? 'statJockeyQuinellaTable' : 'statTrainerQuinellaTable';
  protected readonly isPair = true;
  protected override readonly tapped = tappedOf(this.param('tapped'));
  protected override names = [this.param('nameLeft') ?? '', this.param('nameRight') ?? ''];

  protected async read(limit: number, offset: number): Promise<readonly ListedRace[]> {
    const { db, raceID, people, isJockey } = this;
    const pair = await db.getQuinellaComboRecords(raceID, people, isJockey, limit, offset);
    if (pair.names) this.names = pair.names;
    // The first piece sets the facts even without names. A later one without names, say at offset
    // 25, leaves the earlier facts alone.
    if (pair.names || !offset) this.facts = factsOf(pair);
    // Both odds go into one text: 12 and 4.5 give "12 / 4.5".
    return pair.records.map((record) => ({
      ...record,
      pairResult: record.isQuinella ? 'DividendShort_Quinella' : 'DividendShort_QuinellaPlace',
      formattedWinningOdds: `${record.displayedQOddsValue} / ${record.displayedQPOddsValue}`,
      computedWinningOddsColour: 0,
    }));
  }
}

/**
 * Asks for no more than the two counts, so the query's result and the tapped figure both fit.
 */
const factsOf = ({ QCount, QpCount }: Pick<PairFigure, 'QCount' | 'QpCount'>): Fact[] => [
  { label: 'Dividend_Quinella', value: QCount },
  { label: 'Dividend_QuinellaPlace', value: QpCount },
];

const tappedOf = (figure: PairFigure | null): TappedFigure | undefined =>
  figure ? { seasons: figure.seasons, facts: factsOf(figure) } : undefined;
