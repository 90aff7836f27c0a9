/*
 * Counts the tipsters who pick one runner and opens the list of them beside the button. The
 * component provides its own RaceTips, which the list in the overlay injects as well, so count and
 * list rest on the same reading. A count of 0 hides the button just as an unknown one does; if the
 * reading has an error then, a button to read again appears instead.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { TipsOnRunnerComponent } from './tips-on-runner.component';
import { RaceTips } from './race-tips';

/** How many tipsters pick a runner, as the way to who they are. Nothing before the race has tips. */
@Component({
  selector: 'tips-count',
  imports: [AnchoredOverlayComponent, TipsOnRunnerComponent, IconComponent, TranslatePipe],
  providers: [RaceTips],
  template: `
    @if (race.count; as all) {
      <button #bar type="button" aria-haspopup="dialog" (click)="isOpen = true">
        <span data-fits="always">{{
          'pickedBy' | translate: { count: race.of(horseId).length, all: all }
        }}</span>
        <app-icon name="down" />
      </button>
      @if (isOpen) {
        <app-anchored-overlay [label]="'proAnalysis' | translate" [anchor]="bar" (closed)="isOpen = false">
          <tips-on-runner [horseId]="horseId" />
        </app-anchored-overlay>
      }
    } @else if (race.reading.error) {
      <button type="button" (click)="race.read()">
        {{ 'tipsNotRead' | translate }} {{ 'loadAgain' | translate }}
      </button>
    }
  `,
  styleUrl: './tips-count.component.scss',
})
export class TipsCountComponent implements OnChanges {
  @Input({ required: true }) raceId = -1;
  @Input({ required: true }) horseId?: number;

  protected readonly race = inject(RaceTips);
  protected isOpen = false;

  ngOnChanges(): void {
    // A list left open would otherwise switch to another runner under the reader's eyes.
    this.isOpen = false;
    // Another runner in the same race costs no new reading, since open() returns at once for the
    // race it already has.
    this.race.open(this.raceId);
  }
}
