import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { Constants } from '#app/util/constants';
import { SharpMovesFilters, THRESHOLDS } from '../sharp-moves-filters';

const POOLS = [
  ['Dividend_Win', 'Dividend_Win_Short'],
  ['Dividend_Place', 'Dividend_Place_Short'],
  ['Dividend_Quinella', 'Dividend_Quinella_Short'],
  ['Dividend_QuinellaPlace', 'Dividend_QuinellaPlace_Short'],
] as const;
/** In the list of thresholds, in place of a percentage. */
const NO_RISES = 'none';

/** Which sharp moves show: of one runner, of some pools, from which size on. */
@Component({
  selector: 'sharp-moves-bar',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './sharp-moves-bar.component.html',
  styleUrl: './sharp-moves-bar.component.scss',
})
export class SharpMovesBarComponent {
  protected readonly filters = inject(SharpMovesFilters);
  private readonly responsive = inject(ResponsiveProvider);

  /** Of the race on screen, by number less one: there may be a number that nobody has. */
  @Input({ required: true }) runners: readonly Runner[] = [];

  protected readonly THRESHOLDS = THRESHOLDS;
  protected readonly NO_RISES = NO_RISES;
  protected readonly views = [
    { view: 0, icon: 'lines', label: 'oddsHistoryAsList' },
    { view: 1, icon: 'boxes', label: 'oddsHistoryAsCards' },
  ] as const;

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get pools(): readonly string[] {
    return POOLS.map(([name, short]) => (Constants.isEnglish() ? short : name));
  }

  protected get present(): readonly Runner[] {
    return this.runners.filter(Boolean);
  }

  protected get runner(): Runner | undefined {
    return this.present.find(({ HorseNum }) => HorseNum === this.filters.currentHorse);
  }

  protected changeHorse(horseNum: string): void {
    this.filters.currentHorse = horseNum === '' ? '' : Number(horseNum);
  }

  protected changeRises(choice: string): void {
    const { filters } = this;
    if (choice === NO_RISES) return filters.onChangeHideRise(true);
    if (filters.hideRise) filters.onChangeHideRise(false);
    filters.onChangeRisePercentage(Number(choice));
  }
}
