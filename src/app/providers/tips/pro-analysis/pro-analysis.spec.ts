/*
 * Runs the analysis of a single race against a stubbed database, to pin the hour at which a race
 * counts as a night race and the answer for an unknown race.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { ProAnalysisProvider } from './pro-analysis';

function analysisOf(race: object | null) {
  TestBed.configureTestingModule({
    providers: [{ provide: DbProvider, useValue: { getRaceAnalyses: async () => race } }],
  });
  return TestBed.inject(ProAnalysisProvider).retrieveSelectedAnalysis(40);
}

// The two times lie one minute apart on either side of the limit, so a shift of the hour or of the
// comparison fails here.
it.each([
  ['2026-01-08 17:59:00', 'day'],
  ['2026-01-08 18:00:00', 'night'],
])('a race at %s has the programmes of a %s race', async (raceDateTime, time) => {
  const race = { raceNum: 3, raceDateTime, RaceCourse: 1, raceCount: 10, programmeVideos: 1 };
  const { proAnalysisViraVideo: films } = await analysisOf(race);
  expect(films).toMatchObject({ showEarlyProgramBtn: true, showBankerProgramBtn: false });
  expect(films!.earlyProgramVideoUrl).toContain(`early_20260108_${time}_02_chi`);
});

it('knows nothing of a race that does not exist', async () => {
  expect(await analysisOf(null)).toEqual({ proAnalysisRaceCard: null });
});
