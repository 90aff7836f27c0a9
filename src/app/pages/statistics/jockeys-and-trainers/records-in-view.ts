import { inject, Injectable } from '@angular/core';
import { DbProvider } from '#app/providers/data/db';
import { type RunnerRecord } from '#app/providers/data/racing-data/queries/runner-records';
import { LatestRequest } from '#app/util/latest-request';
import { type Board } from './board/board-reader';
import { type BoardKey } from './board-in-view';

/** By race and horse, as `recordKeyOf` names them. */
export type RunnerRecords = ReadonlyMap<string, RunnerRecord>;

export const recordKeyOf = ({ RaceID, HorseID }: Pick<RunnerRecord, 'RaceID' | 'HorseID'>) =>
  `${RaceID}-${HorseID}`;

/** What the runners on the board have done so far, read when the user asks for it. */
@Injectable()
export class RecordsInView {
  private readonly db = inject(DbProvider);
  private readonly reading = new LatestRequest();
  private board?: Board & BoardKey;

  now: RunnerRecords = new Map();

  /** Each reading of the board brings a reading of the records with it, once they show. */
  follow(board: (Board & BoardKey) | undefined, isWanted: boolean): void {
    if (!isWanted || board === this.board) return;
    this.board = board;
    if (!board) return this.reading.drop();
    void this.reading.run(
      () => this.db.getRunnerRecords(board.races, board.isEntryCard),
      (records) => (this.now = new Map(records.map((record) => [recordKeyOf(record), record]))),
    );
  }
}
