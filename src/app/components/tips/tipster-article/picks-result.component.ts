/*
 * Counts how many of a tipster's picks ran and were placed, and lists the race's dividends with
 * the rows that the picks hit. The counts come straight from the tip, the dividends from a request
 * that a new tip or a dividend broadcast starts.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type TipsterTip } from '#app/model/tipster-tips';
import { DbProvider } from '#app/providers/data/db';
import { type DividendGroup } from '#app/providers/data/racing-data/queries/dividends';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { DividendType } from '#app/util/enums/index';
import { hasStarted, isPlaced } from '#app/util/helpers/placing';
import { LatestRequest } from '#app/util/latest-request';

interface Pool {
  /** Translation key. */
  name: string;
  rows: { combination: string; amount: string | null; isHit: boolean }[];
}

/** How a tipster's picks have done, and what the race has paid. Nothing before there is a result. */
@Component({
  selector: 'picks-result',
  imports: [TranslatePipe],
  templateUrl: './picks-result.component.html',
  styleUrl: './picks-result.component.scss',
})
export class PicksResultComponent implements OnChanges {
  @Input({ required: true }) tip!: TipsterTip;

  private readonly db = inject(DbProvider);
  private readonly reading = new LatestRequest();
  private raceId?: number;
  /** Of the picks that ran. */
  protected count = 0;
  protected placed = 0;
  protected pools: Pool[] = [];

  constructor() {
    whileShown().on('dividend:broadcastReceived', () => this.read());
  }

  /** The host hands over a new tip also when its race has been read anew. */
  ngOnChanges(): void {
    const { raceId, horses } = this.tip;
    // Dividends of another race must not stand while the new ones load. For the same race they
    // stay until the answer replaces them.
    if (raceId !== this.raceId) this.pools = [];
    this.raceId = raceId;
    // A withdrawn horse can still carry a number in FinishPlace, so Scratched is tested as well.
    const runners = horses.filter(({ Scratched, FinishPlace }) => Scratched !== 1 && hasStarted(FinishPlace));
    this.count = runners.length;
    this.placed = runners.filter(({ FinishPlace }) => isPlaced(FinishPlace)).length;
    void this.read();
  }

  private async read(): Promise<void> {
    const { raceId, horses } = this.tip;
    const picks = horses.filter(({ Scratched }) => Scratched !== 1).map(({ HorseNum }) => HorseNum);
    // A broadcast can start a reading while an earlier one is under way, so all of them go through
    // the one LatestRequest.
    await this.reading.run(
      () => this.db.getDividends(raceId),
      ({ mainDividends }) => (this.pools = mainDividends.dividendList.map((group) => poolOf(group, picks))),
    );
  }
}

/**
 * A row is a hit when every number of its combination is among the picks: with 12, 7 and 1 picked,
 * '7,12' is one and '3,12' is not. The parts are text and the picks numbers, hence the conversion.
 * A type that the enum lacks gets an empty name.
 */
function poolOf({ dividend, dividendList }: DividendGroup, picks: readonly number[]): Pool {
  return {
    name: DividendType[dividend] ?? '',
    rows: dividendList.map(({ Combination, FormattedAmount }) => ({
      combination: Combination,
      amount: FormattedAmount,
      isHit: Combination.split(',').every((number) => picks.includes(Number(number))),
    })),
  };
}
