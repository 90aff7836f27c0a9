import { inject, Injectable } from '@angular/core';
import { type OverseasIcons, overseasIcons } from '#app/components/odds/odds-list/overseas-icons';
import { type BoardRow } from '#app/model/board-row';
import { DbProvider } from '#app/providers/data/db';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { classOfMove } from '#app/providers/odds/odds-engine/odds-thresholds';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { PoolType } from '#app/util/enums/odds';
import { type BoardRace } from './board-column';

/** Whose rows they are: the header's two tables. */
export const BoardCategory = { Jockeys: 0, Trainers: 1 } as const;
export type BoardCategory = (typeof BoardCategory)[keyof typeof BoardCategory];

export interface Board {
  /** The columns. Those of a race day know when they start. */
  races: readonly BoardRace[];
  /** In no order: see `inOrder`. */
  rows: BoardRow[];
  /** The server counts the points of this challenge. */
  usesServerPoints: boolean;
}

/** Reads the board. Each reading is complete in itself: the page drops those that it no longer wants. */
@Injectable()
export class BoardReader {
  private readonly db = inject(DbProvider);
  private readonly marks = inject(HorseMarksProvider);
  private readonly odds = inject(OddsChangeProvider);
  private readonly iconsOf = overseasIcons({ showsNeutral: true });

  async read(
    category: BoardCategory,
    raceDate: string,
    isEntryCard: boolean,
    isSuper: boolean,
  ): Promise<Board> {
    const { db } = this;
    const addLateMarks = this.marks.startReading();
    const [challenge, races] = await Promise.all([
      db.checkJockeyTrainerPoints(raceDate),
      isEntryCard ? db.getEntryNum(raceDate) : db.getRaceNum(raceDate),
    ]);
    const read = category === BoardCategory.Jockeys ? db.getJockeyRides : db.getTrainerEntry;
    const rows = await read(raceDate, races, isEntryCard, isSuper);
    if (isSuper) this.classMoves(rows);
    addLateMarks(rows.flatMap((row) => row.races.flat()));
    if (!isEntryCard) this.putOdds(rows);
    return { races, rows, usesServerPoints: (challenge?.MaxChallengePoint ?? 0) > 0 };
  }

  /** By the user's limits for the time before the races, as among the odds of the night. */
  private classMoves(rows: readonly BoardRow[]): void {
    const limits = this.odds.getUserOddSettings(PoolType.Dividend_Win, 1);
    for (const runner of rows.flatMap((row) => row.races.flat()))
      runner.move = classOfMove(limits, runner.OddChange ?? 0, runner.Odds?.at(-1) ?? 0, 0, true);
  }

  /** Those of here and of the markets abroad, onto the runners, in place: there the table finds them. */
  putOdds(rows: readonly BoardRow[]): void {
    const icons = new Map<number, OverseasIcons>();
    for (const runner of rows.flatMap((row) => row.races.flat())) {
      const { HorseNum, RaceID, Scratched } = runner;
      if (HorseNum < 0) continue;
      if (!icons.has(RaceID)) icons.set(RaceID, this.iconsOf(RaceID));
      // A reserve may have the number of a horse that was withdrawn.
      runner.icons = Scratched === 1 ? undefined : icons.get(RaceID)!.get(HorseNum);
      this.odds.mapHorseOdds(runner);
    }
  }
}
