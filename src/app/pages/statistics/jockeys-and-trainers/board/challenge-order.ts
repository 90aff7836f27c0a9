import { type BoardRow, type BoardRunner } from '#app/model/board-row';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';

/** What a first, a second and a third place bring in the challenge. */
const POINTS = [12, 6, 4];

/** By the challenge, or by how many favourites of the user they have. A sorted copy. */
export function inOrder(
  rows: readonly BoardRow[],
  isChallenge: boolean,
  usesServerPoints: boolean,
): BoardRow[] {
  return rows
    .map((row) => {
      const runners = row.races.flat();
      const today = POINTS.map((_, i) => runners.filter(({ FinishPlace }) => FinishPlace === i + 1).length);
      const points = usesServerPoints
        ? (row.points ?? -1)
        : POINTS.reduce((sum, point, i) => sum + point * today[i]!, 0);
      // Before the first race all are level, and the season decides.
      return { row, keys: [isChallenge ? points : favourites(runners), ...today, ...row.season.slice(0, 3)] };
    })
    .sort(({ row: a, keys: first }, { row: b, keys: second }) => {
      const decides = first.findIndex((key, i) => key !== second[i]);
      return decides < 0 ? a.name.localeCompare(b.name) : second[decides]! - first[decides]!;
    })
    .map(({ row }) => row);
}

const favourites = (runners: readonly BoardRunner[]) =>
  runners.filter(({ FavType }) => FavType === HORSE_FAV_TYPE.FAV).length;
