import { Component, EventEmitter, inject, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingMoreComponent } from '#app/components/controls/loading-more/loading-more.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { TrackworkFileProvider } from '#app/providers/data/racing-data/trackwork/older-trackwork-file';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';

/**
 * Stands where the trackwork on the device ends. The older part comes after all else: until it is there this tells how
 * far it is, or that it has failed. Then what stands inside shows.
 */
@Component({
  selector: 'older-trackwork',
  imports: [LoadingMoreComponent, NotReadComponent, TranslatePipe],
  template: `
    @if (trackwork.progress !== undefined) {
      <loading-more role="status">
        {{ 'trackworkImportProgress' | translate: { value: trackwork.progress } }}
      </loading-more>
    } @else if (trackwork.hasFailed) {
      <not-read message="olderTrackworkFailed" (again)="trackwork.downloadTrackwork()" />
    } @else {
      <ng-content />
    }
  `,
})
export class OlderTrackworkComponent {
  /** There is more to read than before. */
  @Output() readonly arrived = new EventEmitter<void>();
  protected readonly trackwork = inject(TrackworkFileProvider);

  constructor() {
    // Whoever stands here hears of each step, and so is drawn anew.
    whileShown().on(
      'readLine:trackworkImportProgress',
      ({ progress = 0 }) => progress >= 99 && this.arrived.emit(),
    );
  }
}
