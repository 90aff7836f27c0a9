import { type BoardRow } from '#app/model/board-row';
import { Util } from '#app/util/util';

/**
 * Style classes for those whom one meets again and again on a board: the trainers of its jockeys' horses, or the riders of
 * its trainers'. There are ten colours, free again for each board: they go to those with the most runners.
 */
export function partnerColours(rows: readonly BoardRow[], isTrainers: boolean): ReadonlyMap<string, string> {
  const runners = new Map<string, number>();
  for (const { JockeyName, TrainerName } of rows.flatMap((row) => row.races.flat())) {
    const name = isTrainers ? JockeyName : TrainerName;
    if (name) runners.set(name, (runners.get(name) ?? 0) + 1);
  }
  const names = [...runners].filter(([, count]) => count > 1).sort((a, b) => b[1] - a[1]);
  Util.resetJTbackupColorConstant();
  return new Map(
    names.map(([name]) => [
      name,
      Util.setJockeyTrainerNameBackgroundColor(isTrainers, name) ??
        Util.setJockeyTrainerNameBackgroundColor(isTrainers, name, true) ??
        '',
    ]),
  );
}
