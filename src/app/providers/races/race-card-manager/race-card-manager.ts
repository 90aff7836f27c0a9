import { inject, Injectable } from '@angular/core';
import { Util } from '#app/util/util';
import { OddsOverRest } from '#app/providers/odds/odds-over-rest/odds-over-rest';
import { SessionProvider } from '#app/providers/base/session/session';

/** After its start a race gets its last odds. */
const LAST_ODDS_WAIT = 5000;

/** The race card that all screens share. */
@Injectable({ providedIn: 'root' })
export class RaceCardManagerProvider extends OddsOverRest {
  private readonly session = inject(SessionProvider);

  readonly RACE_ID_PREFIX = 'raceId_';
  /** The time from which `getNextRaceTime` looks for the next race. */
  nextRaceDateTime?: Date;

  /** Finds out which races are run, for those who need to know before a race card is on screen. */
  async loadRaces(): Promise<void> {
    if (this.races.length) return;
    const raceDate = (await this.db.getLastRaceDate()) ?? '';
    const races = await this.db.getRaceNum(raceDate);
    if (!this.races.length) Object.assign(this, { raceDate, races });
  }

  async getRaceNumByRaceId(raceId?: number | null): Promise<number> {
    const key = this.RACE_ID_PREFIX + raceId;
    const known = this.session.get<number>(key);
    if (known !== null) return known;
    const isNone = raceId == null || raceId === -1;
    const raceNum = isNone ? 1 : await this.db.getRaceNumByRaceId(raceId);
    this.session.put(key, raceNum);
    return raceNum;
  }

  /** Five seconds after the start of the next race, when its last odds are there. */
  getNextRaceTime(): Date | undefined {
    const from = this.nextRaceDateTime ?? Util.raceNowDate();
    const start = this.raceCardRaces
      .map((race) => Util.convertStringToDate(race.RaceDateTime))
      .find((time) => time > from);
    return start && new Date(start.getTime() + LAST_ODDS_WAIT);
  }

  /** Rejects when the server cannot be asked; what was known then stays. */
  async checkNewRaceCard(): Promise<void> {
    const raceDate = (await this.db.getLastRaceDate()) ?? '';
    this.hasNewRaceCard = (await this.server.hasNewRaceCard(raceDate)).returnInfo === 'Y';
  }
}
