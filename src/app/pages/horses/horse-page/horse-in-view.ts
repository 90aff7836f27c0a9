import { inject, Injectable } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
import { type AlertGrades } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { LatestRequest } from '#app/util/latest-request';
import { HorseCache, type HorseKey } from './horse-cache';

/** What the page shows of its horse, and of the race as far as the horse needs it. */
@Injectable()
export class HorseInView {
  private readonly db = inject(DbProvider);
  private readonly cache = inject(HorseCache);
  private readonly odds = inject(OddsChangeProvider);

  /** The horse read last: see `isShown`. */
  horse?: HorseHeader;
  isRaceVoided = 0;
  /** Of all runners. */
  grades: readonly AlertGrades[] = [];
  readonly reading = new LatestRequest();
  private readonly grading = new LatestRequest();
  private key: Partial<HorseKey> = {};

  /**
   * The record is that of the horse asked for. Until then the page keeps the former one's room, empty: nothing of it
   * may stand under another name, and nothing jumps when the new one comes.
   */
  get isShown(): boolean {
    const { horse, key } = this;
    return !!horse && horse.HorseID === key.horseId && horse.RaceID === key.raceId;
  }

  /** "A" to "D", or nothing for a horse without alerts. */
  get gradeIco(): string {
    return this.grades.find(({ HorseID }) => HorseID === this.key.horseId)?.AlertTotalIco ?? '';
  }

  /** Without a horse, the race alone is known yet. */
  async show(key: Omit<HorseKey, 'horseId'> & Partial<HorseKey>): Promise<void> {
    const isOtherRace = key.raceId !== this.key.raceId;
    this.key = key;
    if (isOtherRace) this.grades = [];
    // The horse first: the database answers one after the other.
    const horse = this.readHorse();
    if (isOtherRace) void this.readGrades();
    await horse;
  }

  /** As the data are now. What is on screen stays until they have been read. */
  async reload(): Promise<void> {
    this.cache.expire();
    await Promise.all([this.readHorse(), this.readGrades()]);
  }

  followOdds(): void {
    const { horse } = this;
    if (horse && horse.HorseNum > 0 && !this.key.isEntryCard) this.odds.renewHorseOdds(horse);
  }

  private async readHorse(): Promise<void> {
    const { key } = this;
    if (!key.horseId) return this.reading.drop();
    await this.reading.run(
      () => this.cache.load(key as HorseKey),
      ({ horse, isRaceVoided, addLateMarks }) => {
        this.horse = horse ?? undefined;
        this.isRaceVoided = isRaceVoided;
        addLateMarks();
        this.followOdds();
      },
    );
  }

  /** Entries have none yet. */
  private async readGrades(): Promise<void> {
    const { raceId, isEntryCard } = this.key;
    if (!raceId || isEntryCard) return;
    await this.grading.run(
      () => this.db.getAlertGrade(raceId),
      (grades) => (this.grades = grades),
    );
  }
}
