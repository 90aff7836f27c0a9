import { Component, inject, type OnDestroy } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LiveRadioProvider, STREAMING_STATUS } from '#app/providers/media/live-radio/live-radio';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** How many controls there are: pages below the top of the stack keep theirs. */
let controls = 0;

/**
 * The button of the live radio, for a bar in the brand's colour. All of them show the one player of the app, which
 * plays on from page to page and falls silent with the last button: a header need not stop it.
 */
@Component({
  selector: 'live-streaming',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './live-radio-button.component.html',
  styleUrl: './live-radio-button.component.scss',
})
export class LiveStreamingComponent implements OnDestroy {
  private readonly radio = inject(LiveRadioProvider);

  constructor() {
    controls++;
  }

  ngOnDestroy(): void {
    if (--controls === 0 && this.look !== 'off') this.playerPause();
  }

  get status(): STREAMING_STATUS {
    return this.radio.status;
  }

  protected get look(): 'off' | 'waiting' | 'playing' | 'stopped' {
    if (this.status === STREAMING_STATUS.DISABLED) return 'off';
    if (this.radio.hasError || this.status === STREAMING_STATUS.LOADING_PLAY) return 'waiting';
    return this.status === STREAMING_STATUS.PLAYING ? 'playing' : 'stopped';
  }

  playerPlay(): void {
    this.radio.playerPlay();
  }

  playerPause(): void {
    this.radio.playerPause();
  }
}
