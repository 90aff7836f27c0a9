/*
 * Reads a race from the database and adds to it the programme videos that suit its date and time
 * of day. An unknown race gives a null card and no videos; a race without a start time keeps its
 * card, but its videos are undefined.
 */
import { inject, Injectable } from '@angular/core';
import { type SelectedAnalysis } from '#app/model/race-analyses';
import { VIRARaceVideo } from '#app/model/vira-race-video';
import { type RaceCourse } from '#app/util/enums/course';
import { DbProvider } from '#app/providers/data/db';

/**
 * The first hour that no longer counts as day: 17:59 is day, 18:00 is night.
 */
const EVENING = 18;

/** What the experts say of a race: the tipsters, and the racing authority's programmes. */
@Injectable({ providedIn: 'root' })
export class ProAnalysisProvider {
  private readonly db = inject(DbProvider);

  async retrieveSelectedAnalysis(raceId: number): Promise<SelectedAnalysis> {
    const race = await this.db.getRaceAnalyses(raceId);
    if (!race) return { proAnalysisRaceCard: null };
    const { raceNum, raceDateTime, RaceCourse: course, raceCount, programmeVideos } = race;
    return {
      proAnalysisRaceCard: race,
      proAnalysisViraVideo: this.getVIRAVideosForOneRace(
        raceNum,
        raceDateTime,
        course as RaceCourse,
        raceCount,
        programmeVideos,
      ),
    };
  }

  /** The racing authority's programmes about the race. */
  getVIRAVideosForOneRace(
    raceNum: number,
    raceDateTime: string | null | undefined,
    track: RaceCourse,
    raceCount: number,
    programmeVideos: number,
  ): VIRARaceVideo | undefined {
    if (!raceDateTime) return undefined;
    const [raceDate = '', time = ''] = raceDateTime.split(' ');
    // `parseInt` stops at the colon, so "17:59:00" gives 17. An empty time gives NaN, which is not
    // below 18 and so counts as night.
    const isDayRace = parseInt(time, 10) < EVENING;
    return new VIRARaceVideo(raceDate, isDayRace, raceNum, track, raceCount, programmeVideos);
  }
}
