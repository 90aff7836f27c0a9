import { Directive, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { noteOnRace } from '#app/components/notes/hold-to-note/noted-records';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { DbProvider } from '#app/providers/data/db';
import { type RunnerInResult } from '#app/providers/data/racing-data/queries/race-results';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LatestRequest } from '#app/util/latest-request';

/** Whose runners a view has: those of its race, still those of the one before, or none yet. */
export type ShownRunners = 'current' | 'former' | 'none';

/** The base of all views of a result: the runners of one race, read anew whenever something about them may have changed. */
@Directive()
export abstract class ResultView<Runner extends RunnerInResult> implements OnChanges {
  protected readonly db = inject(DbProvider);
  protected readonly reading = new LatestRequest();

  @Input({ required: true }) raceID = -1;
  /** The horse to mark; -1 for none. */
  @Input() horseID = -1;

  /** Those of the former race hold the place, unseen, until the others are read. */
  protected runners: readonly Runner[] = [];
  /** Names the run of each to the user's notes. */
  protected notes: readonly RacingNotesParam[] = [];
  private shownRace?: number;

  constructor() {
    const onScreen = whileShown();
    for (const topic of ['db:updated', 'userSettings:changeLanguage', 'dataChanged:horse'] as const)
      onScreen.on(topic, () => this.reload());
  }

  ngOnChanges({ raceID }: SimpleChanges): void {
    if (raceID) void this.reload();
  }

  protected get shown(): ShownRunners {
    if (this.shownRace === this.raceID) return 'current';
    return this.runners.length ? 'former' : 'none';
  }

  protected reload(): Promise<boolean> {
    const { raceID } = this;
    return this.reading.run(
      () => this.read(raceID),
      (runners) => {
        this.runners = runners;
        this.notes = runners.map((runner) => noteOnRace(runner));
        this.shownRace = raceID;
      },
    );
  }

  protected abstract read(raceID: number): Promise<Runner[]>;
}
