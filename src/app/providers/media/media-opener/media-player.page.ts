/*
 * Shows one photo or film from the params that its modal was created with, above the title and a
 * close button. An error event from the image or the video sets `hasFailed`, which replaces the
 * element with a message. Nothing here sets it back, so another try needs a new modal.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';

/** A film or a photo on the whole screen, for as long as the user looks at it. */
@Component({
  selector: 'app-media-player',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content>
      <figure>
        @if (hasFailed) {
          <p role="alert">{{ 'mediaNotThere' | translate }}</p>
        } @else if (isPhoto) {
          <img [src]="address" [alt]="title" (error)="hasFailed = true" />
        } @else {
          <video
            [src]="address"
            [attr.aria-label]="title"
            controls
            autoplay
            playsinline
            (error)="hasFailed = true"
          ></video>
        }
        <figcaption>
          <span>{{ title }}</span>
          <button type="button" class="ui-button" (click)="dialog.close()">
            {{ 'close' | translate }}
          </button>
        </figcaption>
      </figure>
    </ion-content>
  `,
  styleUrl: './media-player.page.scss',
})
export class MediaPlayerPage {
  /**
   * Has to stay above the fields below, since initialisers run in order and those read its params.
   */
  protected readonly dialog = inject(OpenModal);
  protected readonly address = String(this.dialog.topParams['address']);
  protected readonly title = String(this.dialog.topParams['title']);
  /**
   * Only a strict true gives the image; any other value, or none, leads to the video element.
   */
  protected readonly isPhoto = this.dialog.topParams['isPhoto'] === true;
  protected hasFailed = false;
}
