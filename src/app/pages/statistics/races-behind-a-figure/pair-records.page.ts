import { Component } from '@angular/core';
import { type ListedRace } from '#app/components/records/past-race-list/past-race-list.component';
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
  private readonly isJockey = !!this.get('isJockey');
  private readonly people = [this.get('id1') ?? -1, this.get('id2') ?? -1] as const;
  protected readonly title = this.isJockey ? 'statJockeyQuinellaTable' : 'statTrainerQuinellaTable';
  protected readonly isPair = true;
  protected override readonly tapped = tappedOf(this.get('tapped'));
  protected override names = [this.get('nameLeft') ?? '', this.get('nameRight') ?? ''];

  protected async read(limit: number, offset: number): Promise<readonly ListedRace[]> {
    const { db, raceID, people, isJockey } = this;
    const pair = await db.getQuinellaComboRecords(raceID, people, isJockey, limit, offset);
    if (pair.names) this.names = pair.names;
    if (pair.names || !offset) this.facts = factsOf(pair);
    return pair.records.map((record) => ({
      ...record,
      pairResult: record.isQuinella ? 'DividendShort_Quinella' : 'DividendShort_QuinellaPlace',
      formattedWinningOdds: `${record.displayedQOddsValue} / ${record.displayedQPOddsValue}`,
      computedWinningOddsColour: 0,
    }));
  }

  private get<K extends keyof PairRecordsParams>(name: K): PairRecordsParams[K] | null {
    return this.navParams.get<PairRecordsParams[K]>(name) ?? null;
  }
}

const factsOf = ({ QCount, QpCount }: Pick<PairFigure, 'QCount' | 'QpCount'>): Fact[] => [
  { label: 'Dividend_Quinella', value: QCount },
  { label: 'Dividend_QuinellaPlace', value: QpCount },
];

const tappedOf = (figure: PairFigure | null): TappedFigure | undefined =>
  figure ? { seasons: figure.seasons, facts: factsOf(figure) } : undefined;
