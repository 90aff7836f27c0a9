import { Directive, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { figureOf } from '#app/components/odds/pair-grid/pair-figures';
import { type Figure } from '#app/components/odds/pair-grid/pair-grid';
import { PersonNameComponent } from '#app/components/statistics/statistics-table/person-name.component';
import { StatTableHeaderComponent } from '#app/components/statistics/statistics-table/stat-table-header.component';
import {
  type StatBox,
  StatisticsTable,
  type StatOrder,
} from '#app/components/statistics/statistics-table/statistics-table';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type PairResults, type QuinellaPair } from '#app/providers/data/racing-data/queries/quinella-pairs';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { StatRecordsOpener } from '#app/providers/statistics/stat-records-opener/stat-records-opener';
import { Util } from '#app/util/util';

// The compiler finds the parts of other directories' components only where the list of them stands.
export { NotReadComponent, PersonNameComponent, StatTableHeaderComponent };

/** What `pair-table.html` is made of. */
export const PAIR_TABLE_PARTS = [
  NotReadComponent,
  PersonNameComponent,
  StatTableHeaderComponent,
  TranslatePipe,
];

/** The whole list. Further down stand those who have hardly ever come in together. */
const TOP = 20;

/** Two jockeys, or two trainers. */
type Pair = PairResults & Partial<QuinellaPair<'Jockey'> & QuinellaPair<'Trainer'>>;

/** The pools that pay for pairs, each with its figures in a row and the order by them. */
const POOLS = [
  {
    name: 'Q',
    head: 'Dividend_Quinella_Short',
    count: 'QCount',
    rate: 'QPercentage',
    order: { name: 'Q_PERCENTAGE', by: ['-QCount', '-QPercentage'] },
  },
  {
    name: 'QP',
    head: 'Dividend_QuinellaPlace_Short',
    count: 'QpCount',
    rate: 'QpPercentage',
    order: { name: 'QP_PERCENTAGE', by: ['-QpCount', '-QpPercentage'] },
  },
] as const;

/** Who of the race's jockeys, or trainers, have come in together: first and second, or both in the first three. */
@Directive()
export abstract class PairTable extends StatisticsTable<Pair> {
  private readonly odds = inject(OddsChangeProvider);
  private readonly opener = inject(StatRecordsOpener);

  protected abstract readonly person: 'Jockey' | 'Trainer';
  /** This season, and the one before it. */
  abstract override readonly boxes: readonly [StatBox, StatBox];

  override readonly note = 'statPairsNote';
  protected readonly pools = POOLS;

  protected override get orders(): readonly StatOrder[] {
    return POOLS.map(({ order }) => order);
  }

  protected get subject(): string {
    return this.person === 'Jockey' ? 'jockey' : 'trainer';
  }

  protected async read(): Promise<Pair[]> {
    const latest = (await this.db.getLatestRaceSeason()) ?? 0;
    const [isThisSeason, isLastSeason] = this.boxes.map(({ key }) => this.isTicked(key));
    const seasons = isThisSeason && isLastSeason ? 'MoreSeason' : '';
    return this.db[`getQuinella${this.person}Combo${seasons}`](
      isThisSeason ? latest : latest - 1,
      this.raceId,
    );
  }

  protected isAbout({ HorseId1, HorseId2 }: Pair, { HorseID }: RaceCardHorse): boolean {
    return HorseID === HorseId1 || HorseID === HorseId2;
  }

  protected override get shownRows(): readonly Pair[] {
    return super.shownRows.slice(0, TOP);
  }

  protected sidesOf(row: Pair) {
    return ([1, 2] as const).map((side) => {
      const horseID = row[`HorseId${side}`];
      const horse = this.horses.find((runner) => runner.HorseID === horseID);
      return {
        horseID,
        number: row[`HorseNum${side}`],
        name: row[`${this.person}Name${side}`] ?? null,
        short: row[`${this.person}NameAbbr${side}`] ?? null,
        horseName: horse?.HorseName,
        isScratched: !!row[`RaceHorse${side}Scratched`],
        mark: Util.tintOf(horse),
      };
    });
  }

  /** As they are now; the stored ones while the race has none. */
  protected oddsOf(row: Pair, pool: 'Q' | 'QP'): Figure {
    const race = this.odds.racesOdds.find((odds) => odds?.raceID === this.raceId);
    const place = Util.getQpIdx(row.HorseNum1, row.HorseNum2, race?.oddW.length ?? 0);
    const line = race?.[`odd${pool}`][place];
    return line ? figureOf(line, false) : { text: row[`displayed${pool}OddsValue`], mark: '' };
  }

  protected tap({ horseID, isScratched }: { horseID: number; isScratched: boolean }, event: Event): void {
    if (isScratched) return;
    this.showFavPopover.emit({ horseID, anchor: event.currentTarget as Element });
  }

  protected openRecords(row: Pair): void {
    const { person } = this;
    void this.opener.openPair({
      raceID: this.raceId,
      isJockey: person === 'Jockey',
      id1: row[`${person}1`]!,
      id2: row[`${person}2`]!,
      nameLeft: row[`${person}Name1`] ?? '',
      nameRight: row[`${person}Name2`] ?? '',
      tapped: {
        seasons: this.filters.flatMap(({ label, checked }) => (checked ? label : [])),
        QCount: row.QCount,
        QpCount: row.QpCount,
      },
    });
  }
}
