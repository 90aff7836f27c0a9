/** A place in the server's change log, and what came of the last batch. */
export class DbLogIndex {
  /** The batch was rolled back whole. */
  hasError = false;
  /** The database has changed. */
  hasUpdate = false;
  isSkipped = false;
  /** An entry names a statement that this file does not have. */
  isUnknownPredefined = false;

  constructor(
    /** The last entry applied; -1 for none. */
    public maxID: number,
    public version: string,
  ) {}

  clone(other: DbLogIndex): void {
    this.maxID = other.maxID;
    this.version = other.version;
    this.hasError = other.hasError;
    this.hasUpdate = other.hasUpdate;
    this.isUnknownPredefined = other.isUnknownPredefined;
  }
}
