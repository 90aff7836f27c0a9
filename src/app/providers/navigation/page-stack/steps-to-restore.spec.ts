/*
 * Plays Back on a page's recorded steps until none is left and compares the restored payloads with
 * the expected ones. The route is part of each case, because it decides how steps of different
 * kinds are undone. A separate test covers the parameters that are dropped from a stack of pages.
 */
import { expect, it } from 'vitest';
import { StackChildrenType, StacksRoute } from '#app/util/enums/index';
import {
  forgetOneTimeParams,
  removeNewestStep,
  type RouteStackEntry,
  stepToRestore,
} from './steps-to-restore';

const { Races, Horses, Category, JT_Order, JT_ViewMode } = StackChildrenType;

const entry = (route: string, steps: [StackChildrenType, string][] = [], params = {}): RouteStackEntry => ({
  route,
  state: { state: params },
  id: 0,
  children: steps.map(([type, payload]) => ({ type, state: { payload } })),
});

/** What each press of Back restores, until the page may be left. */
function presses(page: RouteStackEntry): unknown[] {
  const restored: unknown[] = [];
  while (page.children.length) {
    // The step has to be read before the removal, which shortens `page.children` in place. Each
    // removal pops at least one step, so the loop ends.
    restored.push(stepToRestore(page)!.state.payload);
    removeNewestStep(page);
  }
  return restored;
}

// In the fourth case Back gives h1, then h2 and h1 both go, since a horse after a race is a kind
// apart. Next it gives r1; r2 goes, and r1 with it because it follows h5. That leaves h3 and h5,
// so the last press gives h3.
it.each<[string, string, [StackChildrenType, string][], string[]]>([
  [
    'one kind of change',
    StacksRoute.RaceCards,
    [
      [Races, 'r1'],
      [Races, 'r2'],
      [Races, 'r3'],
    ],
    ['r2', 'r1'],
  ],
  ['a change that only recorded the state before it', StacksRoute.Stats, [[Races, 'r1']], ['r1']],
  [
    'a horse after a race',
    StacksRoute.HorseDetails,
    [
      [Races, 'r1'],
      [Races, 'r2'],
      [Horses, 'h1'],
      [Horses, 'h2'],
    ],
    ['h1', 'r1'],
  ],
  [
    'a race after a horse, who is found there again',
    StacksRoute.HorseDetails,
    [
      [Horses, 'h3'],
      [Horses, 'h5'],
      [Races, 'r1'],
      [Races, 'r2'],
      [Horses, 'h1'],
      [Horses, 'h2'],
    ],
    ['h1', 'r1', 'h3'],
  ],
  [
    'a tab after a race',
    StacksRoute.Odds,
    [
      [Races, 'r1'],
      [Races, 'r2'],
      [Category, 'live'],
      [Category, 'history'],
    ],
    ['live', 'r1'],
  ],
  [
    'an order after a view',
    StacksRoute.JockeyTrainer,
    [
      [JT_ViewMode, 'simple'],
      [JT_ViewMode, 'detailed'],
      [JT_Order, 'number'],
      [JT_Order, 'challenge'],
    ],
    ['number', 'simple'],
  ],
])('undoes %s', (_, route, steps, restored) => {
  expect(presses(entry(route, steps))).toEqual(restored);
});

it('forgets what held for one visit, in the oldest entry of the page', () => {
  // A function, so that each entry gets its own parameters: keys are deleted in place, and a
  // shared object would lose them for the newer entry too.
  const visit = () => entry(StacksRoute.HorseDetails, [], { horseId: 7, showAlertRecords: true });
  const [, older, newer] = forgetOneTimeParams([entry(StacksRoute.RaceCards), visit(), visit()]);
  expect(older.state?.state).toEqual({ horseId: 7 });
  expect(newer.state?.state).toEqual({ horseId: 7, showAlertRecords: true });
});
