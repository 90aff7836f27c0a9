import { type BoardRow } from '#app/model/board-row';
import { type EntryTab, type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { RaceClassShort } from '#app/util/enums/race';
import { raceNow } from '#app/util/helpers/clock';
import { placeOf } from '#app/util/helpers/placing';
import { nextToStart } from '#app/util/helpers/race-times';

/** A race of a meeting, or of the entries, whose races have no time yet. */
export type BoardRace = EntryTab & Partial<Pick<RaceTab, 'RaceDateTime' | 'IsOver'>>;

export interface BoardColumn {
  race: BoardRace;
  /** Translation key. */
  raceClass: string;
  /** Or runs now, or was declared void. */
  hasRun: boolean;
}

export function columnOf(race: BoardRace, place: number, rows: readonly BoardRow[]): BoardColumn {
  return {
    race,
    raceClass: RaceClassShort[race.Class] ?? '',
    // Also without places: the user may have hidden them.
    hasRun:
      hasStarted(race) ||
      rows.some(({ races }) => races[place]?.some(({ FinishPlace }) => placeOf(FinishPlace))),
  };
}

/** The race that one can still bet on next; none when the last has started, and none among entries. */
export function nextRaceOf(races: readonly BoardRace[]): BoardRace | undefined {
  return nextToStart(races, ({ RaceDateTime }) => RaceDateTime);
}

const hasStarted = ({ RaceDateTime, IsOver }: BoardRace) =>
  !!IsOver || (!!RaceDateTime && RaceDateTime <= raceNow());
