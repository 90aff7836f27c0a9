/*
 * Draws the button with a runner's number and name, then the user's mark and the alert sign, each
 * only where the horse has one. The button hands the runner and the page options to the link
 * directive, which does the rest. Under OnPush the marks are looked up anew when the parent passes
 * another runner object, which a reload of the result brings about.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { type RunnerInResult } from '#app/providers/data/racing-data/queries/race-results';
import { Util } from '#app/util/util';

/** Number and name of a runner, which lead to its page, with all that the user has put on the horse. */
@Component({
  selector: 'runner-name',
  imports: [AlertMarkComponent, HorseLinkDirective, TranslatePipe],
  template: `
    <button data-fits="always" [appHorseLink]="runner" [appHorseLinkWith]="page">
      <b>{{ runner.HorseNum }}</b> {{ runner.HorseName }}
    </button>
    @if (markOf(runner); as mark) {
      <img [src]="'./assets/imgs/' + mark" [alt]="'markedHorse' | translate" />
    }
    @if (runner.HasRacingAlert) {
      <alert-mark [horseId]="runner.HorseID" />
    }
  `,
  styles: `
    alert-mark {
      --reach: -6px -10px -4px -3px;

      display: inline-block;
      margin-inline-start: 3px;
      vertical-align: -0.125rem;
    }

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
  /**
   * Replace it rather than change it in place: a changed field alone does not make this component
   * draw again.
   */
  @Input({ required: true }) runner!: RunnerInResult;

  /** The finesse alerts are about the next race, not about this one. */
  protected readonly page = { isInRace: false, isHideFinesse: true };
  /**
   * Gives the file name of the icon, which the template puts behind the path of the images; an
   * empty result leaves the image out. Called from the template, it has this component as its
   * "this", not Util.
   */
  protected readonly markOf = Util.getMarkedIcon;
}
