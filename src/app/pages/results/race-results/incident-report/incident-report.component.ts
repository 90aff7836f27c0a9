/*
 * Shows the incident report of a race. The class itself adds only the query and the type of its
 * rows; the database handle it uses is inherited from ResultView.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { RemoveHorseCommentHorsePrefixCnPipe } from '#app/pipes/remove-horse-comment-horse-prefix-cn.pipe';
import { type RunnerIncident } from '#app/providers/data/racing-data/queries/race-results';
import { ResultRunnersComponent } from '../runners/result-runners.component';
import { ResultView } from '../runners/result-view';
import { RunnerNameComponent } from '../runners/runner-name.component';
import { RunnerPlaceComponent } from '../runners/runner-place.component';

/** What the stewards wrote about the race. */
@Component({
  selector: 'race-incident-report',
  imports: [
    RemoveHorseCommentHorsePrefixCnPipe,
    RacingNotesFieldDirective,
    ResultRunnersComponent,
    RunnerNameComponent,
    RunnerPlaceComponent,
    TranslatePipe,
  ],
  templateUrl: './incident-report.component.html',
  styleUrl: './incident-report.component.scss',
})
export class RaceIncidentReportComponent extends ResultView<RunnerIncident> {
  /**
   * Nothing is caught here, so a failed query reaches the caller as a rejected promise. The rows
   * are passed on just as the database gives them, with no sorting or filtering.
   */
  protected read(raceID: number): Promise<RunnerIncident[]> {
    return this.db.getRaceIncidentReport(raceID);
  }
}
