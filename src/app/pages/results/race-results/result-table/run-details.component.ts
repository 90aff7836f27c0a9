/*
 * Lays out the details of one run as a list of labelled figures, then the pace, the comments and
 * the incident, each of these three only where there is one. The parent hands over the run; every
 * new one makes ngOnChanges rebuild the figures before the template draws them. Under OnPush a run
 * altered in place would leave the old figures standing, so it has to be replaced by another
 * object.
 */
import { ChangeDetectionStrategy, Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseFigureComponent } from '#app/components/horses/horse-figure/horse-figure.component';
import { RemoveHorseCommentHorsePrefixCnPipe } from '#app/pipes/remove-horse-comment-horse-prefix-cn.pipe';
import { type RunnerResult } from '#app/providers/data/racing-data/queries/race-results';
import { PaceColor } from '#app/util/enums/race';
import { figuresOf } from './run-figures';

/** What its line in the result does not say of a runner: how it ran, and on a phone the figures without a column. */
@Component({
  selector: 'run-details',
  imports: [HorseFigureComponent, RemoveHorseCommentHorsePrefixCnPipe, TranslatePipe],
  template: `
    <dl>
      @for (figure of figures; track figure.label) {
        <div [class.hasColumn]="figure.hasColumn">
          <dt data-fits>{{ figure.label | translate }}</dt>
          <dd data-fits><horse-figure [figure]="figure" /></dd>
        </div>
      }
    </dl>
    @if (pace) {
      <span data-fits>{{ pace | translate }}</span>
    }
    @if (run.RunCommentsMsg) {
      <p data-fits="always">
        <b>{{ 'runComments' | translate }}</b> {{ run.RunCommentsMsg }}
      </p>
    }
    @if (run.RaceIncidentMsg) {
      <p data-fits="always">
        <b>{{ 'raceReportShortForm' | translate }}</b>
        {{ run.RaceIncidentMsg | removeHorseCommentHorsePrefixCn }}
      </p>
    }
  `,
  styleUrl: './run-details.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunDetailsComponent implements OnChanges {
  @Input({ required: true }) run!: RunnerResult;
  /**
   * Kept as a field, so that the list is built once for a run and not at each check of the
   * template.
   */
  protected figures: ReturnType<typeof figuresOf> = [];

  /** A word, for a colour among the times means the fastest. */
  protected get pace(): string {
    // A translation key: fast and slow have one, and any other colour gives the empty string, for
    // which the template leaves the line out.
    const { PaceColour } = this.run;
    if (PaceColour === PaceColor.Fast) return 'fastPace';
    return PaceColour === PaceColor.Slow ? 'slowPace' : '';
  }

  /**
   * The run is the only input, so there is no need to ask which one changed.
   */
  ngOnChanges(): void {
    this.figures = figuresOf(this.run);
  }
}
