/*
 * Puts the finished race on the page row by row, with some rows opened for details. The base class
 * does the loading: a new race ID or one of its topics makes it call read(), and it then swaps in
 * the runners. What is added here is the query, the set of opened horses and a few helpers for the
 * template.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { drawOf } from '#app/components/records/past-race-row/past-race';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type RunnerResult } from '#app/providers/data/racing-data/queries/race-results';
import { Util } from '#app/util/util';
import { ResultRunnersComponent } from '../runners/result-runners.component';
import { ResultView } from '../runners/result-view';
import { RunPositionsComponent } from '../runners/run-positions.component';
import { RunnerNameComponent } from '../runners/runner-name.component';
import { RunnerPlaceComponent } from '../runners/runner-place.component';
import { RunDetailsComponent } from './run-details.component';

/** Who finished where: places, times, margins, odds, and how each horse ran. */
@Component({
  selector: 'race-history-result',
  imports: [
    IconComponent,
    MarkupDirective,
    RacingNotesFieldDirective,
    ResultRunnersComponent,
    RunDetailsComponent,
    RunPositionsComponent,
    RunnerNameComponent,
    RunnerPlaceComponent,
    TranslatePipe,
  ],
  templateUrl: './result-table.component.html',
  styleUrl: './result-table.component.scss',
})
export class RaceHistoryResultComponent extends ResultView<RunnerResult> {
  /**
   * A template reaches only what its class has, so the imported functions are made fields.
   */
  protected readonly drawOf = drawOf;
  protected readonly longestWordOf = Util.longestWordOf;
  /** Of whom more is shown than a line. */
  protected readonly opened = new Set<number>();

  protected read(raceID: number): Promise<RunnerResult[]> {
    return this.db.getRaceHistoryResult(raceID);
  }

  protected toggle({ HorseID }: RunnerResult): void {
    // Set.delete tells whether the ID was there, so one call both closes a row and finds out
    // whether to open it. With 7 in the set, a toggle leaves it empty, and the next one adds 7
    // again. IDs, unlike the runner objects, stay the same when a reload replaces the list.
    if (!this.opened.delete(HorseID)) this.opened.add(HorseID);
  }

  /**
   * The odds helper reads the colour as ColourCode, so the runner's field is renamed on the way.
   */
  protected oddsMarkOf({ WinningOddsColour: ColourCode }: RunnerResult): string {
    return Util.oddsMarkOf({ ColourCode });
  }
}
