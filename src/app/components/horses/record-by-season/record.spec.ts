/*
 * Gives a handful of made-up runs to the function that tallies them and compares each tally,
 * written as a line of text.
 */
import { expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { recordOf } from './record';

/**
 * The defaults make a run that counts, under jockey 1 and on a going of 2.
 */
const run = (
  FinishPlace: number,
  SeasonDisplay: string,
  trackDisplayed: string,
  JockeyID = 1,
  Censored = 0,
  TrackCondition = 2,
) => ({ FinishPlace, SeasonDisplay, trackDisplayed, JockeyID, Censored, TrackCondition }) as HorseFormRecord;

it('counts every start once in its season and on its track', () => {
  // Five of the eight runs count. Place 16 is a start among the others; 19, 23 and the censored
  // run drop out, and with 23 goes the only run of the season "first".
  const { seasons, total, tracks, goings, jockey } = recordOf(
    [
      run(1, 'later', 'AllWeatherTrack', 1, 0, 10),
      run(3, 'later', 'RaceCourse_CongHua', 2),
      run(2, 'earlier', 'AllWeatherTrack', 1, 0, 10),
      run(14, 'earlier', 'ShaTinTurfTrack', 1, 0, 3),
      // fell
      run(16, 'earlier', 'ShaTinTurfTrack'),
      // took no part, withdrawn, void
      run(19, 'earlier', 'ShaTinTurfTrack'),
      run(23, 'first', 'ShaTinTurfTrack'),
      run(21, 'earlier', 'ShaTinTurfTrack', 1, 1),
    ],
    1,
  );
  const figures = ({ label, starts, firsts, seconds, thirds, others }: typeof total) =>
    `${label}: ${starts}, ${firsts}-${seconds}-${thirds}-${others}`;
  expect(seasons.map(figures)).toEqual(['later: 2, 1-0-1-0', 'earlier: 3, 0-1-0-2']);
  expect(figures(total)).toBe('total: 5, 1-1-1-2');
  // The three usual tracks are listed even with no starts; the fourth is there because of a run on
  // it.
  expect(tracks.map(figures)).toEqual([
    'ShaTinTurfTrack: 2, 0-0-0-2',
    'AllWeatherTrack: 2, 1-1-0-0',
    'HappyValleyTurfTrack: 0, 0-0-0-0',
    'RaceCourse_CongHua: 1, 0-0-1-0',
  ]);
  // The two runs on a going of 10 belong to neither group.
  expect(goings.map(figures)).toEqual(['firmTurf: 2, 0-0-1-1', 'yieldingTurf: 1, 0-0-0-1']);
  expect(figures(jockey)).toBe('jockey: 4, 1-1-0-2');
});
