/*
 * Turns the numbers of a race into what its summary shows: names for course, track, class and
 * going, the full distance, and the reading of the ground. The getters derive all this from the
 * race on demand and store nothing. With OnPush, a changed race must come as a new object to be
 * noticed.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';
import { RaceCourse, RaceTrack } from '#app/util/enums/course';
import { TrackConditionWithoutTrack } from '#app/util/enums/going';
import { RaceClass } from '#app/util/enums/race';
import { Util } from '#app/util/util';

/** Which race it was, over which ground, and how long such a race usually takes. */
@Component({
  selector: 'past-race-summary',
  imports: [TranslatePipe],
  templateUrl: './race-summary.component.html',
  styleUrl: './race-summary.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PastRaceSummaryComponent {
  @Input({ required: true }) race!: RaceHistoryInfo;
  @Input({ required: true }) standardTime!: string | null;

  protected readonly goings = TrackConditionWithoutTrack;

  /** Translation keys of course and track. */
  protected get ground(): string[] {
    // Renamed, since RaceCourse is already the enum that the next line looks the number up in.
    const { RaceCourse: course, Track } = this.race;
    return [RaceCourse[course]!, RaceTrack[Track]!];
  }

  protected get raceClass(): string {
    // A class without an entry gives an empty string instead of undefined.
    return RaceClass[this.race.Class] ?? '';
  }

  protected get metres(): string {
    const { RaceCourse: course, Track, RaceDistance } = this.race;
    return Util.getRaceCourseDisplayed(course, Track, RaceDistance).raceDistanceDisplayedFull;
  }

  protected get isAllWeather(): boolean {
    return this.race.Track === RaceTrack.RaceTrack_AllWeather;
  }

  /** The all-weather track is measured by another instrument. */
  protected get reading(): string {
    // An all-weather race takes the Clegg hammer reading, a race on any other track the
    // penetrometer reading.
    return this.race[this.isAllWeather ? 'CleggHammerReadingDisplayed' : 'PenetrometerReadingDisplayed'];
  }
}
