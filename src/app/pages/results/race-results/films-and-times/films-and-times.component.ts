/*
 * Sets out the times of a race over up to six sections and fetches separately how far they differ
 * from the usual ones. The times come with the input and are ready at once; the differences follow
 * from the database, and for a new race a placeholder stands in until then. Each new input starts
 * this round again.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { LeaderTimesComponent } from '#app/components/results/leader-times/leader-times.component';
import { ReplaysAndPhotosComponent } from '#app/components/results/replays-and-photos/replays-and-photos.component';
import { DbProvider } from '#app/providers/data/db';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';
import { LatestRequest } from '#app/util/latest-request';

/**
 * Kept as literal numbers, so that names such as FormattedSectionTime3 can be built from them and
 * still be checked by the type system.
 */
const SECTIONS = [1, 2, 3, 4, 5, 6] as const;

interface Differences {
  cumulative: string[];
  sections: string[];
}

/** They keep their room, for nearly every race has some. */
const STILL_TO_COME: Differences = { cumulative: [], sections: [] };

/** How fast the race was run, section by section, with its photos and films. On a phone the times are folded. */
@Component({
  selector: 'race-history-info',
  imports: [IconComponent, LeaderTimesComponent, ReplaysAndPhotosComponent, TranslatePipe],
  templateUrl: './films-and-times.component.html',
  styleUrl: './films-and-times.component.scss',
})
export class RaceHistoryInfoComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly comparing = new LatestRequest();
  private compared = -1;

  @Input({ required: true }) raceHistoryInfo!: RaceHistoryInfo;

  protected showDropdown = false;
  protected race!: { RaceID: number; RaceDateTime: string; RaceNum: number };
  protected cumulative: (string | null)[] = [];
  protected sections: (string | null)[] = [];
  protected finishTime = '';
  /** To the usual times. */
  protected differences?: Differences = STILL_TO_COME;

  ngOnChanges(): void {
    const { RaceID, RaceDate, RaceNum } = this.raceHistoryInfo;
    this.race = { RaceID, RaceDateTime: RaceDate, RaceNum };
    this.cumulative = SECTIONS.map((i) => this.raceHistoryInfo[`FormattedCumulativeTime${i}`]);
    this.sections = SECTIONS.map((i) => this.raceHistoryInfo[`FormattedSectionTime${i}`]);
    // Empty times are skipped. With the first four of six filled, the fourth is the finish time;
    // with none it is an empty string.
    this.finishTime = this.cumulative.filter(Boolean).at(-1) ?? '';
    // A fresh object for the same race keeps the differences on show until new ones arrive; only
    // another race goes back to the placeholder.
    if (RaceID !== this.compared) this.differences = STILL_TO_COME;
    this.compared = RaceID;
    // The field thus has three states: the placeholder while waiting, the values when found, and
    // undefined when the query finds nothing.
    void this.comparing.run(
      () => this.db.getTimeDifferences(RaceID),
      (found) =>
        (this.differences = found
          ? {
              cumulative: SECTIONS.map((i) => found[`CumulativeTime${i}`]),
              sections: SECTIONS.map((i) => found[`SectionTime${i}`]),
            }
          : undefined),
    );
  }
}
