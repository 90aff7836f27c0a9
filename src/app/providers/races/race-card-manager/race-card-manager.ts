import { inject, Injectable } from '@angular/core';
import { Util } from '#app/util/util';
import { DbAtStart } from '#app/providers/data/db-at-start';
import {
  NON_RACE_TIME_INTERVAL_REST,
  OddsOverRest,
  RACE_TIME_INTERVAL_REST,
} from '#app/providers/odds/odds-over-rest/odds-over-rest';
import { type RepeatingJob } from '#app/providers/base/repeating-job/repeating-job';
import { SessionProvider } from '#app/providers/base/session/session';
import { WebSocketService } from '#app/services/web-socket.service';
import { RaceCardState } from './race-card-state';

/** After its start a race gets its last odds. */
const LAST_ODDS_WAIT = 5000;

/** The race card that all screens share. */
@Injectable({ providedIn: 'root' })
export class RaceCardManagerProvider extends RaceCardState {
  private readonly db = inject(DbAtStart);
  private readonly server = inject(WebSocketService);
  private readonly session = inject(SessionProvider);
  private readonly oddsOverRest = new OddsOverRest(this);

  readonly RACE_ID_PREFIX = 'raceId_';
  readonly RACE_INTERVAL = RACE_TIME_INTERVAL_REST;
  readonly NON_RACE_INTERVAL = NON_RACE_TIME_INTERVAL_REST;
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

  // the odds while no socket brings them

  get updateOddsInterval(): RepeatingJob {
    return this.oddsOverRest.job;
  }

  get isStarted(): boolean {
    return this.oddsOverRest.isStarted;
  }

  get intervalTime(): number {
    return this.oddsOverRest.interval;
  }

  get changeDbComplete(): boolean {
    return this.oddsOverRest.isDataWhole;
  }

  get nextOddsTime(): number | null {
    return this.oddsOverRest.nextTime;
  }

  startUpdateOddsJob(): void {
    this.oddsOverRest.start();
  }

  stopUpdateOddsJob(): void {
    this.oddsOverRest.stop();
  }

  updateOdds(): Promise<void> {
    return this.oddsOverRest.updateOdds();
  }
}
