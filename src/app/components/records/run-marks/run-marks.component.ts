import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type HorseInjury } from '#app/model/horse-injury';

/** What was out of the ordinary about a run, in the corner of its line, where no column has to make room. */
@Component({
  selector: 'run-marks',
  imports: [TranslatePipe],
  template: `
    @if (isReserve) {
      <b class="reserve"
        ><span aria-hidden="true">R</span
        ><span class="ui-hidden">{{ 'remarkReplacement' | translate }}</span></b
      >
    }
    @if (injury) {
      <img
        src="./assets/imgs/ico-veterinary-in-race-day-white.svg"
        [alt]="('calendarVet' | translate) + ': ' + injury.Details"
      />
    }
  `,
  styles: `
    :host {
      position: absolute;
      inset: auto 0 0 auto;
      z-index: 1;
      display: flex;
      gap: 1px;
      pointer-events: none;
    }

    b,
    img {
      box-sizing: border-box;
      width: 0.8125rem;
      height: 0.8125rem;
      border-radius: 2px;
    }

    b {
      background: var(--ink-soft);
      color: var(--card);
      font-size: 0.625rem;
      line-height: 0.8125rem;
      text-align: center;
    }

    img {
      background: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunMarksComponent {
  /** It was a reserve that got into the race. */
  @Input() isReserve = false;
  /** What a vet found on that day. */
  @Input() injury?: HorseInjury;
}
