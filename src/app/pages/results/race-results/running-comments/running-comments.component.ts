/*
 * Lists the runners of a race with the comments on their runs. Loading, reloading and the state of
 * the request are left to the base class, and the only thing supplied here is the query.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { type RunnerComment } from '#app/providers/data/racing-data/queries/race-results';
import { ResultRunnersComponent } from '../runners/result-runners.component';
import { ResultView } from '../runners/result-view';
import { RunnerNameComponent } from '../runners/runner-name.component';
import { RunnerPlaceComponent } from '../runners/runner-place.component';

/** How each horse ran, in words. */
@Component({
  selector: 'run-comments',
  imports: [
    RacingNotesFieldDirective,
    ResultRunnersComponent,
    RunnerNameComponent,
    RunnerPlaceComponent,
    TranslatePipe,
  ],
  templateUrl: './running-comments.component.html',
  styleUrl: './running-comments.component.scss',
})
export class RunCommentsComponent extends ResultView<RunnerComment> {
  /**
   * Called by reload() with the race ID it noted at the start, so use the argument and not
   * this.raceID, which may have moved on.
   */
  protected read(raceID: number): Promise<RunnerComment[]> {
    return this.db.getRaceHistoryRunComments(raceID);
  }
}
