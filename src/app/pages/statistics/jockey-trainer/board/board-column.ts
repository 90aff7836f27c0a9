import { type BoardRow } from '#app/model/board-row';
import { type EntryTab } from '#app/providers/data/racing-data/queries/races';
import { RaceClassShort } from '#app/util/enums/race';
import { raceNow } from '#app/util/helpers/clock';

/** A race of a meeting, or of the entries, whose races have no time yet. */
export type BoardRace = EntryTab & { RaceDateTime?: string };

export interface BoardColumn {
  race: BoardRace;
  /** Translation key. */
  raceClass: string;
  hasRun: boolean;
}

export function columnOf(race: BoardRace, place: number, rows: readonly BoardRow[]): BoardColumn {
  return {
    race,
    raceClass: RaceClassShort[race.Class] ?? '',
    hasRun: rows.some(({ races }) => races[place]?.some(({ FinishPlace }) => (FinishPlace ?? 0) > 0)),
  };
}

/** The race that one can still bet on next; none when the last has started, and none among entries. */
export function nextRaceOf(races: readonly BoardRace[]): BoardRace | undefined {
  const now = raceNow();
  return races.find(({ RaceDateTime }) => RaceDateTime && RaceDateTime > now);
}
