import { join } from 'node:path';

/** How a sample season is to be made. */
export interface SeasonOptions {
  /** The folder to write into; files of the same names are replaced. */
  folder: string;
  /** Holds the last season of the same data folder: this one goes on from it, and its seed holds. */
  former?: string;
  /** The moment that the sample day is laid around, milliseconds since the epoch. */
  now?: number;
  seed?: number;
  /** Race 1 starts about 20 minutes after `now`, in place of a meeting that is half over. */
  fromFirstRace?: boolean;
  /** Of the sample day: ten, or eleven. */
  races?: number;
  /** Keeps so many of the past meetings and fewer horses; without it there are three whole seasons and the present one. */
  meetings?: number;
  /** Adds to the change log one entry that fails and one whose number nobody knows. */
  brokenEntries?: boolean;
  /**
   * The racing file holds all that is known by now, finesse alerts included. Otherwise it is a while behind, as
   * a download always is, and devices get the rest from the change log and the feed.
   */
  upToDate?: boolean;
  /** Speed maps and faces; tests of data do without. */
  pictures?: boolean;
}

export const seasonFolder = (dataDir: string): string => join(dataDir, 'season');
