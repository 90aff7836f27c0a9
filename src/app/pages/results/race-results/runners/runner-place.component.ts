import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { type RunnerInResult } from '#app/providers/data/racing-data/queries/race-results';
import { Constants } from '#app/util/constants';

/** Where a runner came in, or why it did not. */
@Component({
  selector: 'runner-place',
  template: `
    @let medal = medals[(runner.finishPlace ?? 0) - 1];
    <span data-fits="always" [class.word]="!runner.finishPlace">
      {{ runner.isDeadHeat ? '=' : '' }}
      @if (medal) {
        <img [src]="medal" [alt]="runner.place" />
      } @else {
        {{ runner.place }}
      }
    </span>
  `,
  styles: `
    span {
      display: inline-flex;
      align-items: center;
      font-size: var(--text-l);
      font-weight: var(--bold);
    }

    /* "DISQ" */
    .word {
      color: var(--ink-soft);
      font-size: 0.6875rem;
    }

    img {
      width: 1.375rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunnerPlaceComponent {
  @Input({ required: true }) runner!: RunnerInResult;
  protected readonly medals = Constants.raceSmallMedalImages;
}
