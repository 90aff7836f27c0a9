/*
 * Checks `standingsOf` on small made-up races, in which one list of trackwork balances sets the
 * order of the field. `standingsIn` turns the balances into score rows and runners, and the cases
 * then look at verdicts, rivals, sums and groups. Entries of the result are taken by position: the
 * total first, then the categories in the order of FINESSE_CATEGORIES, with trackwork second among
 * them.
 */
import { expect, it } from 'vitest';
import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { FINESSE_CATEGORIES } from '#app/util/constants/pros-and-cons-categories';
import { standingsOf } from './standings';

/**
 * A race in which only the trackwork differs. Runner 9, scratched, and reserve -1 would lead it. `plain` is what the
 * alerts say before the user weighs them.
 */
function standingsIn(balances: readonly number[], horseNum: number, plain: object = {}) {
  // Horse numbers start at 1 and follow the balances; the two that are no starters come last.
  const numbers = [...balances.map((_, i) => i + 1), 9, -1];
  const runners = numbers.map((HorseNum) => ({
    ...{ HorseID: HorseNum * 10, HorseNum, HorseName: '', Scratched: Number(HorseNum === 9) },
  }));
  const horseFinesseScoresList = runners.map(({ HorseID }, i) => {
    // The two extra runners have no balance of their own. They get 50, more than any starter here,
    // but 0 when all balances are 0, so that such a race is wholly without alerts.
    const balance = balances[i] ?? (balances.some(Boolean) ? 50 : 0);
    const zeros = FINESSE_CATEGORIES.flatMap(({ score, weight }) => [
      ...[`${score}Pro`, `${score}Con`].flatMap((name) => [
        [name, 0],
        [`Plain${name}`, 0],
      ]),
      [`${weight}Weight`, 1],
    ]);
    // A balance of 4 becomes 4 for and 0 against; -2 becomes 0 for and 2 against.
    const work = { TrackworkPro: Math.max(0, balance), TrackworkCon: Math.max(0, -balance) };
    // Later spreads win: `plain` replaces the zeros, and does so for every runner alike.
    return { ...Object.fromEntries(zeros), ...work, ...plain, HorseID };
  });
  const table = { horseFinesseScoresList, highestScoreList: {} } as unknown as FinesseScoreTable;
  return standingsOf(table, runners, horseNum * 10);
}

// A verdict is written as tone, space, key, so one without a tone starts with a space. In the last
// case three of four are level: 3 is more than 2 and more than 4 / 3, which makes it
// `finesseLevel` even at the top.
it.each([
  ['leads alone', [4, 1, 0, -2], 1, 'strong finesseBest', [2]],
  ['leads with another', [4, 4, 0, -2], 1, 'strong finesseJointBest', [2]],
  ['leads with nothing for it', [-1, -2, -2, -3], 1, ' finesseBest', [2, 3]],
  ['trails', [4, 1, 0, -2], 4, 'weak finesseWorst', [1]],
  ['stands between', [4, 2, 1, -2], 3, ' finessePlace', [1]],
  ['is level with most, though nobody leads', [-1, -1, -1, -2], 1, ' finesseLevel', [2, 3]],
])('says of a horse that it %s', (_, balances, horse, verdict, rivals) => {
  const [total, , work] = standingsIn(balances, horse);
  const said = [total, work].map((standing) => `${standing!.verdict!.tone} ${standing!.verdict!.key}`);
  expect(said).toEqual([verdict, verdict]);
  expect(total!.rivals.map(({ HorseNum }) => HorseNum)).toEqual(rivals);
});

it('adds up the scores as they are, and ranks them as the user weighs them', () => {
  const plain = { PlainTrackworkPro: 5, PlainTrackworkCon: 1, PlainRunCon: 3 };
  // Horse 4 is last by its weighed balance of -2, though its plain scores are 5 for and 1 + 3 = 4
  // against.
  const [total, run, work] = standingsIn([4, 1, 0, -2], 4, { ...plain, FinesseSettingWeightTrackworkPro: 2 });
  expect(total).toMatchObject({ pro: 5, con: 4, verdict: { key: 'finesseWorst' } });
  expect(run).toMatchObject({ pro: 0, con: 3, isConDoubled: false });
  expect(work).toMatchObject({ pro: 5, con: 1, isProDoubled: true, isConDoubled: false });
});

it('ranks no horse without alerts, but leaves it in the field', () => {
  // Horse 1 has a balance of 0, which puts it between 1 and -1.
  const [total, , work] = standingsIn([0, 1, -1], 1);
  expect([total!.verdict!.key, work!.verdict]).toEqual(['finesseNone', undefined]);
  expect(total!.field.map((group) => group.map(({ HorseNum }) => HorseNum))).toEqual([[2], [1], [3]]);
});

it('compares starters alone, and has nothing to say of a race without alerts', () => {
  // Horse 9 is scratched, so it is missing from the field and gets no verdict.
  const [total] = standingsIn([1, 3, 3], 9);
  expect(total!.verdict).toBeUndefined();
  expect(total!.field.map((group) => group.map(({ HorseNum }) => HorseNum))).toEqual([[2, 3], [1]]);
  expect(standingsIn([0, 0], 1)).toEqual([]);
});
