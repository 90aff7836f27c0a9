import { inject, Injectable } from '@angular/core';
import { Constants } from '#app/util/constants';
import { SleepConfig } from '#app/util/enums/index';
import { raceToday } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';
import { AmbientSettingsProvider } from '#app/providers/base/keep-screen-on/keep-screen-on';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';

const MINUTE = 60_000;
/** The screen stays on from so long before the first start to so long after the last one. */
const BEFORE_FIRST_RACE = 30 * MINUTE;
const AFTER_LAST_RACE = 35 * MINUTE;

/** Keeps the screen on between the races of a meeting. */
@Injectable({ providedIn: 'root' })
export class AwakeBetweenRaces {
  private readonly storage = inject(CustomStorageProvider);
  private readonly raceCards = inject(RaceCardManagerProvider);
  private readonly ambientSettings = inject(AmbientSettingsProvider);

  /** The checker's timer while it runs. */
  ambientInterval: ReturnType<typeof setInterval> | null = null;
  /** What was stored says nothing about this run of the app: the browser gives the screen back at its end. */
  private isHeld = false;

  /** Starts the checker anew; it ends by itself after the last race. */
  sleepChecker(): void {
    this.stopChecker();
    this.ambientInterval = setInterval(() => {
      const raceDate: string | undefined = this.raceCards.raceCard?.RaceDate;
      if (raceDate && raceDate.slice(0, 10) !== raceToday()) this.letSleep();
      else this.preventSleepBetweenRaces();
    }, Constants.THREE_MINUTES);
    this.preventSleepBetweenRaces();
  }

  preventSleepBetweenRaces(): void {
    const { races } = this.raceCards;
    const first = races.find((race) => Number(race.RaceNum) === 1)?.RaceDateTime;
    const last = races.at(-1)?.RaceDateTime;
    if (!first || !last) return;
    const now = Util.raceNowDate().getTime();
    const from = Util.convertStringToDate(first).getTime() - BEFORE_FIRST_RACE;
    const to = Util.convertStringToDate(last).getTime() + AFTER_LAST_RACE;
    if (now < from || now > to) {
      if (this.isHeld) this.letSleep();
    } else if (!this.isHeld) {
      this.isHeld = true;
      this.storage.set(Constants.STORAGE_KEY_ALLOW_SLEEP, SleepConfig.Disabled);
      void this.ambientSettings.preventSleep();
    }
  }

  /** Ends the checker. The screen may go dark again. */
  letSleep(): void {
    this.stopChecker();
    this.isHeld = false;
    this.storage.set(Constants.STORAGE_KEY_ALLOW_SLEEP, SleepConfig.Allowed);
    void this.ambientSettings.allowSleep();
  }

  private stopChecker(): void {
    if (this.ambientInterval !== null) clearInterval(this.ambientInterval);
    this.ambientInterval = null;
  }
}
