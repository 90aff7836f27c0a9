import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { raceToday } from '#app/util/helpers/clock';

const KEY = Constants.STORAGE_KEY_RACE_CARD_RESULTS_HIDDEN;

interface Choice {
  raceDate: string;
  /** Earlier versions did not say when: on the day of the races, as a rule. */
  chosenOn?: string;
  /** Nor whose it was. */
  chosenBy?: string;
}

/**
 * Who hides how a day's races ended, to watch the replays first, finds it hidden on every page until their own day is
 * over. What the databases count and list leaves that day out, too: see `known-results.ts`.
 */
@Injectable({ providedIn: 'root' })
export class ShownResults {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private choice = this.readChoice();
  private former = this.hiddenDay;

  constructor() {
    // Every few minutes: whoever sits in front of the app at midnight gets the results as well.
    this.events.subscribe('db:completed', () => this.tell());
  }

  /** "YYYY-MM-DD", or null. Some pages ask with every pass. */
  get hiddenDay(): string | null {
    if (!this.choice) return null;
    const { raceDate, chosenOn = raceDate, chosenBy = this.member } = this.choice;
    return chosenOn === raceToday() && chosenBy === this.member ? raceDate : null;
  }

  areShown(raceDate: string): boolean {
    return this.hiddenDay !== raceDate;
  }

  /** Whoever looks at another day's results leaves those of the hidden one where they are. */
  show(raceDate: string, areShown: boolean): void {
    if (areShown === this.areShown(raceDate)) return;
    if (areShown) this.storage.remove(KEY);
    else this.storage.set(KEY, `${raceDate} ${raceToday()} ${this.member}`);
    this.choice = this.readChoice();
    this.tell();
  }

  private readChoice(): Choice | null {
    const stored = this.storage.get<string>(KEY);
    if (!stored) return null;
    const [raceDate, chosenOn, chosenBy] = stored.split(' ');
    return { raceDate: raceDate!, chosenOn, chosenBy };
  }

  /** Who signs in next on this device has hidden nothing. */
  private get member(): string {
    return String(this.storage.get(Constants.STORAGE_KEY_USER_ID) ?? '');
  }

  /** The databases have other things to tell now. */
  private tell(): void {
    if (this.hiddenDay === this.former) return;
    this.former = this.hiddenDay;
    this.events.publish('db:updated');
  }
}
