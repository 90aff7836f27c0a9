import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { Constants } from '#app/util/constants';
import { raceToday } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';

/** Milliseconds before a race in which members look at odds and runners, and at nothing else. */
const LAST_LOOK = 5 * 60_000;
/** Milliseconds from the start until the result is in and was read. */
const RACE_AND_RESULT = 7 * 60_000;

/**
 * When no notice may open over the page: from just before a race until its result was read, and while a note is being
 * written. It waits in the inbox.
 */
@Injectable({ providedIn: 'root' })
export class QuietTimes {
  private readonly storage = inject(CustomStorageProvider);
  private readonly db = inject(DbProvider);
  private readonly login = inject(LoginProvider);
  private readonly notes = inject(NotesOpener);
  /** A new member wants to see the races first. Whoever only looked at the sign-in page is as new the next time. */
  private readonly isFirstRun = !this.storage.get(Constants.STORAGE_KEY_HAS_HAD_MEMBER);

  /** A member is signed in: the next start is no first run. */
  endFirstRun(): void {
    this.storage.set(Constants.STORAGE_KEY_HAS_HAD_MEMBER, true);
  }

  /** Milliseconds from now until notices are welcome: 0 when they are, Infinity when that is not known. */
  async left(): Promise<number> {
    if (this.isFirstRun || this.notes.isOpen.value) return Infinity;
    if (!this.login.isSignedIn()) return 0;
    const races = await this.db.getRacesInfo(raceToday());
    const now = Util.raceNowDate().getTime();
    const waits = races
      .map(({ RaceDate, IsOver }) => ({ start: Util.createDateFromString(RaceDate).getTime(), IsOver }))
      // One that is over before its time will not be run.
      .filter(({ start, IsOver }) => !IsOver || start <= now)
      .map(({ start }) => start + RACE_AND_RESULT - now);
    return Math.max(0, ...waits.filter((wait) => wait <= LAST_LOOK + RACE_AND_RESULT));
  }
}
