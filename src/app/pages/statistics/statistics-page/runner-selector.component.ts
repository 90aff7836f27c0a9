import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** Narrows the tables to one runner of the race, or lets them show all again. */
@Component({
  selector: 'stat-header',
  imports: [AnchoredOverlayComponent, IconComponent, TranslatePipe],
  templateUrl: './runner-selector.component.html',
  styleUrl: './runner-selector.component.scss',
})
export class StatHeaderComponent {
  @Input({ required: true }) raceHorses: readonly RaceCardHorse[] = [];
  /** Null for all of them. */
  @Input({ required: true }) selectedHorse: RaceCardHorse | null = null;
  @Output() readonly changeHorse = new EventEmitter<RaceCardHorse | null>();

  protected isOpen = false;
  protected readonly HIDE = HORSE_FAV_TYPE.HIDE;
  protected readonly tintOf = Util.getFavouriteType;

  /** Of the two columns, the first has one more. */
  protected get half(): number {
    return Math.ceil(this.raceHorses.length / 2);
  }

  protected choose(horse: RaceCardHorse | null): void {
    this.isOpen = false;
    this.changeHorse.emit(horse);
  }
}
