import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { PointerSide } from '#app/util/enums/index';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { DbProvider } from '#app/providers/data/db';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { ProAnalysisProvider } from './pro-analysis';

function analysisOn(width: number, isMobile: boolean, platform = 'browser') {
  const documentElement = Object.assign(document.createElement('html'));
  Object.defineProperty(documentElement, 'clientWidth', { value: width });
  TestBed.configureTestingModule({
    providers: [
      { provide: DOCUMENT, useValue: { documentElement, querySelectorAll: () => [], defaultView: window } },
      {
        provide: CustomPlatformService,
        useValue: { width: () => width, is: (name: string) => name === platform },
      },
      { provide: DbProvider, useValue: { getRaceAnalyses: async () => ({ raceId: 40, raceNum: 3 }) } },
      { provide: ResponsiveProvider, useValue: { isMobile: () => isMobile } },
    ],
  });
  return TestBed.inject(ProAnalysisProvider);
}

it.each([
  [500, 487.5, 37.5],
  [1000, 987.5, 159],
  [1010, 999, 159],
  [10, 10, 0],
])('points from the box to a tap at %d on a tablet', (clientX, arrow, box) => {
  const place = analysisOn(1024, false).getAnalysisPopoverParam({ clientX }, 60, 64);
  expect(place).toEqual({ pointer: { x: arrow, y: 64 }, position: { x: box, y: 74 } });
});

it('keeps to the right edge for the right half of an iPhone', () => {
  const tap = { clientX: window.innerWidth - 20 };
  const place = (platform: string) => analysisOn(390, true, platform).getAnalysisPopoverParam(tap, 0, 35);
  expect(place('ios').position).toMatchObject({ x: 0, side: PointerSide.Right });
});

it.each([
  ['2026-01-08 17:59:00', true],
  ['2026-01-08 18:00:00', false],
  [null, undefined],
])('a race at %s is a day race: %s', (start, isDayRace) => {
  const video = analysisOn(1024, false).getVIRAVideosForOneRace(3, start, [], 0, 10, 1);
  expect(video?.isDayRace).toBe(isDayRace);
});

it("gives a race's articles with the programmes of that race", async () => {
  const analysis = analysisOn(1024, false);
  const videos = [2, 3].map((race) =>
    analysis.getVIRAVideosForOneRace(race, '2026-01-08 13:00:00', [], 0, 10, 1)!,
  );
  expect(await analysis.retrieveSelectedAnalysis(40, videos)).toMatchObject({
    proAnalysisRaceCard: { raceId: 40 },
    proAnalysisViraVideo: { raceNum: 3 },
  });
});
