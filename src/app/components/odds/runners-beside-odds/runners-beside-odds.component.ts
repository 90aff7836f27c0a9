import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { type HorseFavRequest } from '#app/components/odds/odds-requests';
import { type LastOdds } from '#app/model/last-odds';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** Who the numbers beside are. A column where there is room for one, else side by side. */
@Component({
  selector: 'odds-trend-horse-list',
  imports: [HorseLinkDirective, TranslatePipe],
  templateUrl: './runners-beside-odds.component.html',
  styleUrl: './runners-beside-odds.component.scss',
})
export class OddsTrendHorseListComponent {
  private readonly oddsChange = inject(OddsChangeProvider);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  /** By number less one, where they are not those that the odds engine has. */
  @Input() known?: readonly Runner[];
  /** The win odds: they tell who does not start. */
  @Input({ required: true }) oddsList: readonly LastOdds[] = [];
  @Input() isRaceEnded = false;
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected readonly tintOf = Util.tintOf;

  protected get runners(): readonly Runner[] {
    return (this.known ?? this.oddsChange.raceHorseNames[this.raceNum - 1] ?? []).filter(Boolean);
  }

  protected medalOf({ FinishPlace }: Runner): string | undefined {
    return this.isRaceEnded ? Constants.raceMedalImages[(FinishPlace ?? 0) - 1] : undefined;
  }

  protected isScratched({ HorseNum, Scratched }: Runner): boolean {
    return Scratched === 1 || !!this.oddsList[HorseNum - 1]?.scratched;
  }
}
