import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { COPYRIGHT_TYPE } from '#app/providers/media/copyright-manager/copyright-manager';
import { MediaOpenerProvider } from '#app/providers/media/media-opener/media-opener';

export interface FinishPhoto {
  url: string;
  /** The place that it decides. */
  place: string;
}

/** The finish photos of a race that has more than one. */
@Component({
  selector: 'page-race-finish-photo-popover',
  imports: [TranslatePipe],
  template: `
    @for (photo of finishPhoto; track photo.url) {
      <button type="button" (click)="showImage(photo)">
        {{ 'finishPhotoPlace' | translate: photo }}
        <img src="./assets/imgs/ico-image-white.svg" alt="" />
      </button>
    }
  `,
  styleUrl: './race-finish-photo-popover.page.scss',
})
export class RaceFinishPhotoPopoverPage {
  private readonly opener = inject(MediaOpenerProvider);

  @Input({ required: true }) finishPhoto: readonly FinishPhoto[] = [];
  /** Stands under each photo. */
  @Input({ required: true }) caption = '';

  /** The list stays: the next photo is one tap away. */
  protected async showImage({ url }: FinishPhoto): Promise<void> {
    await this.opener.open({ type: COPYRIGHT_TYPE.RACE_FINISH_PHOTO, address: url, title: this.caption });
  }
}
