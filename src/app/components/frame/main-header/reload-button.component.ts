import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';

/** Stands beside a page's button while there is something newer than the page shows. */
@Component({
  selector: 'header-reload-button',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      [class]="isEnglish ? 'loadNewRaceCardsIconEn' : 'loadNewRaceCardsIcon'"
      [attr.aria-label]="label | translate"
      (click)="tapped.emit($event)"
    >
      <img src="assets/imgs/ico-load-new-race-card.svg" alt="" />
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: var(--touch);
      height: var(--touch);
      padding: 0;
      border: 0;
      background: none;
    }

    img {
      width: 24px;
      height: 24px;
    }
  `,
})
export class ReloadButtonComponent {
  /** What it loads, for those who can't see the arrow. */
  @Input({ required: true }) label = '';
  @Output() readonly tapped = new EventEmitter<Event>();

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }
}
