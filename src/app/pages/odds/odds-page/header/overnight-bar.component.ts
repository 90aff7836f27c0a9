import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { PoolType } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';

const TEN_THOUSAND = 10_000;
/** Of these pools the money is known that has come in a rush: win and place. */
const POOLS_WITH_HOT_MONEY = 2;

/** Which odds of the night show, and the money in each pool so far. */
@Component({
  selector: 'overnight-bar',
  imports: [IconComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './overnight-bar.component.html',
  styleUrl: './overnight-bar.component.scss',
})
export class OvernightBarComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly odds = inject(OddsChangeProvider);

  @Input({ required: true }) raceId = -1;
  @Input({ required: true }) raceNum = 0;
  /** 0 win, 1 place, 2 quinella, 3 quinella place. */
  @Input({ required: true }) currentToggle = 0;
  /** 0 the captures of key times, 1 those of every hour. */
  @Input({ required: true }) listingType = 0;
  @Output() readonly currentToggleChange = new EventEmitter<number>();
  @Output() readonly listingTypeChange = new EventEmitter<number>();

  protected readonly pools = [
    'Dividend_Win_Short',
    'Dividend_Place_Short',
    'Dividend_Quinella_Short',
    'Dividend_QuinellaPlace_Short',
  ];
  protected readonly listings = ['overnightKeyTimes', 'overnight24Hours'];
  protected readonly poolTotalText = Util.poolTotalText;
  protected readonly FORECAST = PoolType.Dividend_Forecast - 1;
  /** Ten-thousands of dollars; -1 for none. */
  protected totalHotMoney = -1;
  private readonly hotMoney = new LatestRequest();
  private shownFor = '';

  constructor() {
    whileShown().on('db:updated', () => this.getTotalHotMoney());
  }

  ngOnChanges(): void {
    const wanted = `${this.raceId} ${this.currentToggle}`;
    if (wanted === this.shownFor) return;
    this.shownFor = wanted;
    this.totalHotMoney = -1;
    void this.getTotalHotMoney();
  }

  protected changeToggle(toggle: number): void {
    if (toggle === this.currentToggle) return;
    this.currentToggle = toggle;
    this.currentToggleChange.emit(toggle);
  }

  /** The money in a pool as it is now, by its number less one; nothing for a pool without any. */
  protected total(pool: number): number {
    return this.odds.betMoneys[this.raceNum - 1]?.[pool] ?? 0;
  }

  private async getTotalHotMoney(): Promise<void> {
    const { raceId, currentToggle } = this;
    if (currentToggle >= POOLS_WITH_HOT_MONEY) return this.hotMoney.drop();
    await this.hotMoney.run(
      () => this.db.getTotalHotMoney(raceId, currentToggle + 1),
      (dollars) => (this.totalHotMoney = dollars < 0 ? -1 : Math.round(dollars / TEN_THOUSAND)),
    );
  }
}
