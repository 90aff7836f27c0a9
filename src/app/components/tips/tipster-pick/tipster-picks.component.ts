import { Component, Input } from '@angular/core';
import { type OverseasIcons } from '#app/components/odds/odds-list/overseas-icons';
import { type TipsterPick } from '#app/model/tipster-tips';
import { TipsterPickComponent } from './tipster-pick.component';

/** What one tipster picks in a race, in columns that stand in line from tipster to tipster. */
@Component({
  selector: 'tipster-picks',
  imports: [TipsterPickComponent],
  template: `
    <div class="picks">
      @for (horse of horses; track $index) {
        <tipster-pick
          [horse]="horse"
          [tipsterId]="tipsterId"
          [icons]="icons?.get(horse.HorseNum)"
          [isResultShown]="isResultShown"
          [keyRace]="keyRace"
        />
      }
    </div>
  `,
  styleUrl: './tipster-picks.component.scss',
})
export class TipsterPicksComponent {
  @Input({ required: true }) horses: readonly TipsterPick[] = [];
  @Input({ required: true }) tipsterId!: number;
  /** By runner number, see `overseasIcons`. */
  @Input() icons?: OverseasIcons;
  @Input() isResultShown = true;
  /** See `TipsterPickComponent`: for those who have room for the marks. */
  @Input() keyRace?: number;
}
