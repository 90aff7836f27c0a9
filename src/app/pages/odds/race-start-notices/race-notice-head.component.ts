/*
 * Renders the top of a race notice: title, race number and close button, with an icon, class and
 * distance where they are known. Class and distance come in as codes, which the setters turn into
 * translation keys when an input changes, so the template has to test and translate the keys
 * alone.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { RaceClass, RaceDistanceShort } from '#app/util/enums/index';

/** What a notice is about, and which race. */
@Component({
  selector: 'race-notice-head',
  imports: [CloseNavModalButtonComponent, TranslatePipe],
  template: `
    <div data-fits-row>
      <h1 data-fits="always">{{ title | translate }}</h1>
      <p>
        <b data-fits="always">{{ 'raceNum' | translate: { raceNum } }}</b>
        @if (isKeyRace) {
          <img src="./assets/imgs/cup_round_Icon.svg" alt="" />
        }
        @if (classKey) {
          <span data-fits="always">{{ classKey | translate }}</span>
        }
        @if (distanceKey) {
          <span data-fits="always">{{ distanceKey | translate }}</span>
        }
      </p>
    </div>
    <close-nav-modal-button />
  `,
  styleUrl: './race-notice-head.component.scss',
})
export class RaceNoticeHeadComponent {
  @Input({ required: true }) title = '';
  @Input() raceNum?: number;
  @Input() isKeyRace = false;
  /** Codes of `RaceClass` and `RaceDistanceShort`. */
  @Input() set raceClass(code: number | undefined) {
    // Goes from the number back to the name in the enum. A missing code is looked up as -1, and a
    // code without an entry gives an empty key.
    this.classKey = RaceClass[code ?? -1] ?? '';
  }
  @Input() set distance(code: number | undefined) {
    this.distanceKey = RaceDistanceShort[code ?? -1] ?? '';
  }

  /**
   * While a key is empty, its span is left out.
   */
  protected classKey = '';
  protected distanceKey = '';
}
