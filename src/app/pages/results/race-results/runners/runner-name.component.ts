import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { type RunnerInResult } from '#app/providers/data/racing-data/queries/race-results';
import { Util } from '#app/util/util';

/** Number and name of a runner, which lead to its page, with all that the user has put on the horse. */
@Component({
  selector: 'runner-name',
  imports: [HorseLinkDirective, TranslatePipe],
  template: `
    <button data-fits="always" [appHorseLink]="runner" [appHorseLinkWith]="page">
      <b>{{ runner.HorseNum }}</b> {{ runner.HorseName }}
    </button>
    @if (markOf(runner); as mark) {
      <img [src]="'./assets/imgs/' + mark" [alt]="'markedHorse' | translate" />
    }
    @if (runner.HasRacingAlert) {
      <img src="./assets/imgs/ico-notification-on.svg" [alt]="'rowAlert' | translate" />
    }
  `,
  styles: `
    button {
      font-size: var(--text-m);
      font-weight: var(--bold);
      line-height: var(--lead-tight);
    }

    b {
      color: var(--ink-faint);
      font-weight: normal;
    }

    img {
      width: 1rem;
      margin-inline-start: 3px;
      vertical-align: -0.125rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunnerNameComponent {
  @Input({ required: true }) runner!: RunnerInResult;

  /** The finesse alerts are about the next race, not about this one. */
  protected readonly page = { isInRace: false, isHideFinesse: true };
  protected readonly markOf = Util.getMarkedIcon;
}
