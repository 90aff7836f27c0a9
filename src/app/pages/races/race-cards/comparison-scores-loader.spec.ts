/*
 * Checks the loader against database answers that the test releases by hand, so that reads can
 * overlap and end in another order than they began.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { ComparisonScoresLoader } from './comparison-scores-loader';
import { RaceLoadingMessage } from './race-loading-message';
import { ToLoadSections } from './sections-to-load';

it('shows no scores of another race, and the runners without scores when they cannot be read', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // One resolver for each read, in the order of the calls: index 1 is race 2, index 2 is race 3.
  // The test answers without waiting, so `load` has to reach the database before it first yields.
  const answers: ((scores: unknown) => void)[] = [];
  const getRaceCardFinesseScores = () => new Promise((resolve) => answers.push(resolve));
  const progress = { sectionLoadingComplete: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      ComparisonScoresLoader,
      { provide: DbProvider, useValue: { getRaceCardFinesseScores } },
      { provide: RaceLoadingMessage, useValue: progress },
    ],
  });
  const loader = TestBed.inject(ComparisonScoresLoader);
  const first = loader.load(1);
  answers[0]!('race 1');
  await first;
  expect([loader.scores, loader.isReady]).toEqual(['race 1', true]);

  const late = loader.load(2);
  const failed = loader.load(3);
  expect([loader.scores, loader.isReady]).toEqual([null, false]);
  // Resolving with a rejected promise makes the read itself fail.
  answers[2]!(Promise.reject(new Error('disk')));
  await failed;
  // Race 2 answers after race 3 was asked for: its scores are dropped and the failure stands.
  answers[1]!('race 2');
  await late;
  expect([loader.scores, loader.isReady, loader.hasFailed]).toEqual([null, true, true]);
  expect(progress.sectionLoadingComplete).toHaveBeenLastCalledWith(ToLoadSections.CompareFinesseSetting);
});
