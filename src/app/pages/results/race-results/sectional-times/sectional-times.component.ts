/*
 * Shows the positions and section times of the runners of one race. The base class reads them
 * through the query given here, and the columns are then worked out from the times that came.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { type RunnerSections } from '#app/providers/data/racing-data/queries/race-results';
import { ResultRunnersComponent } from '../runners/result-runners.component';
import { ResultView } from '../runners/result-view';
import { RunPositionsComponent } from '../runners/run-positions.component';
import { RunnerNameComponent } from '../runners/runner-name.component';
import { RunnerPlaceComponent } from '../runners/runner-place.component';

/**
 * "as const" keeps the numbers as literal types, so that the field names built from them below are
 * checked by the compiler.
 */
const SECTIONS = [1, 2, 3, 4, 5, 6] as const;

/** Where each horse lay at the calls, and how fast it ran each section. */
@Component({
  selector: 'sectional-time',
  imports: [
    RacingNotesFieldDirective,
    ResultRunnersComponent,
    RunPositionsComponent,
    RunnerNameComponent,
    RunnerPlaceComponent,
    TranslatePipe,
  ],
  templateUrl: './sectional-times.component.html',
  styleUrl: './sectional-times.component.scss',
})
export class SectionalTimeComponent extends ResultView<RunnerSections> {
  /** Those that the race has; all of them until it is read. */
  protected get sections(): readonly (typeof SECTIONS)[number][] {
    // One runner with a time is enough to keep a section, so a horse without times takes no column
    // away. If times exist for sections 1 to 4 only, the result is [1, 2, 3, 4].
    const had = SECTIONS.filter((section) =>
      this.runners.some((run) => run[`FormattedSectionTime${section}`]),
    );
    return had.length ? had : SECTIONS;
  }

  protected read(raceID: number): Promise<RunnerSections[]> {
    return this.db.getSectionalTime(raceID);
  }
}
