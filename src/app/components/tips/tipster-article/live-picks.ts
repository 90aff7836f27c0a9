import { inject } from '@angular/core';
import { type OverseasIcons, overseasIcons } from '#app/components/odds/odds-list/overseas-icons';
import { type TipsterTip } from '#app/model/tipster-tips';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';

/**
 * Keeps the odds of the picks on show, and what the markets abroad say of them. A part makes one for itself:
 * `protected readonly live = new LivePicks();`
 */
export class LivePicks {
  private readonly odds = inject(OddsChangeProvider);
  private readonly iconsOf = overseasIcons({ showsNeutral: true });
  private tips: readonly TipsterTip[] = [];
  /** By race number, then by runner number. */
  icons: ReadonlyMap<number, OverseasIcons> = new Map();

  constructor() {
    const shown = whileShown();
    shown.on('odds:updated', () => this.followOdds());
    shown.on('oddsChange:overseasOdds', () => this.readIcons());
  }

  follow(tips: readonly TipsterTip[]): void {
    this.tips = tips;
    this.followOdds();
    this.readIcons();
  }

  private followOdds(): void {
    const horses = this.tips.flatMap((tip) => tip.horses);
    for (const horse of horses) this.odds.renewHorseOdds(horse);
  }

  private readIcons(): void {
    const races = new Map(this.tips.map(({ raceNum, raceId }) => [raceNum, raceId]));
    this.icons = new Map([...races].map(([raceNum, raceId]) => [raceNum, this.iconsOf(raceId)]));
  }
}
