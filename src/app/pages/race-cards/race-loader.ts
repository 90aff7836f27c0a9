import { inject, Injectable } from '@angular/core';
import { type RaceCardHorse } from '../../model/race-card-horse';
import { type Row } from '../../platform/sqlite/sqlite.types';
import { DbProvider } from '../../providers/db/db';
import { RaceCardManagerProvider } from '../../providers/race-card-manager/race-card-manager';
import { LatestRequest } from '../../util/latest-request';
import { Util } from '../../util/util';
import { CardShelf, type LoadedCard } from './card-shelf';

/**
 * Brings the meeting and the selected race into the race card state. Its loads are numbered: however fast the user
 * changes the race, only the last one is shown.
 */
@Injectable()
export class RaceLoader {
  private readonly db = inject(DbProvider);
  private readonly state = inject(RaceCardManagerProvider);
  private readonly shelf = inject(CardShelf);

  readonly meeting = new LatestRequest();
  readonly card = new LatestRequest();

  reserves: RaceCardHorse[] = [];
  replaced: RaceCardHorse[] = [];

  get isLoading(): boolean {
    return this.meeting.isLoading || this.card.isLoading;
  }

  get hasFailed(): boolean {
    return !!(this.meeting.error ?? this.card.error);
  }

  /** Reads everything anew. The race on screen stays if it belongs to the meeting; else the next one shows. */
  async reload(): Promise<boolean> {
    this.shelf.clear();
    const hasRead = await this.meeting.run(
      () => this.readMeeting(),
      (meeting) => Object.assign(this.state, meeting),
    );
    const race = this.selectedRace() ?? Util.getUpcomingRace(this.state) ?? this.state.races.at(-1);
    if (!hasRead || !race) return false;
    return this.open(race['RaceID']);
  }

  /** Resolves with true when the race is on screen, with false when another one was asked for meanwhile. */
  async open(raceId: number): Promise<boolean> {
    const card = this.shelf.find(raceId);
    this.select(raceId);
    if (card) {
      this.card.drop();
      this.show(card);
    } else if (
      !(await this.card.run(
        () => this.shelf.load(raceId),
        (loaded) => this.show(loaded),
      ))
    )
      return false;
    void this.shelf.readAhead(this.state.races.map((race) => race['RaceID']));
    return true;
  }

  private async readMeeting() {
    const raceDate = this.state.raceDate || ((await this.db.getLastRaceDate()) ?? '');
    const [races, racesInfo] = await Promise.all([
      this.db.getRaceNum(raceDate),
      this.db.getRacesInfo(raceDate),
    ]);
    return { raceDate, races, raceCardRaces: races, racesInfo };
  }

  private selectedRace(): Row | undefined {
    return this.state.races.find((race) => race['RaceID'] === this.state.selectedRaceId);
  }

  private select(raceId: number): void {
    if (this.state.raceCard?.['RaceID'] !== raceId) this.clear();
    this.state.selectedRaceId = raceId;
    this.state.selectedRaceNum = this.selectedRace()?.['RaceNum'] ?? 1;
  }

  /** Nothing of the former race may stay under the new one. */
  private clear(): void {
    this.state.raceCard = undefined;
    this.state.raceCardList = [];
    this.reserves = [];
    this.replaced = [];
  }

  private show(card: LoadedCard): void {
    this.state.raceCard = card.race;
    this.state.raceCardList = card.runners;
    this.reserves = card.reserves;
    this.replaced = card.replaced;
  }
}
