/*
 * Keeps the ids of the last started and the last ended race, and derives from them the status of a
 * race and the number of the one to show. The ids are worked out anew from the database whenever
 * 'db:completed' is published. The race cards come from the server instead and go into storage,
 * where each lookup reads them afresh. Until cards have been stored, getHorse therefore answers
 * null and getActiveRaceNum 0.
 */
import { inject, Injectable } from '@angular/core';
import { type CommandReply } from '#protocol/commands';
import { type RaceDayInfo } from '#protocol/race-day';
import { type HorseModel, type HorseRaceModel } from '#app/model/horse';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { listed, type CodeOf } from '#app/util/enums/enum';
import { Util } from '#app/util/util';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { HorseDataConverterProvider } from '#app/providers/races/server-race-cards/server-race-cards';

export const HORSE_RACE_STATUS = listed(
  'HORSE_RACE_NOT_STARTED',
  'HORSE_RACE_START_SOON',
  'HORSE_RACE_ENDED',
);
export type HORSE_RACE_STATUS = CodeOf<typeof HORSE_RACE_STATUS>;

const NONE = -1;
/** Minutes before the first race from which it is the active one. */
const EARLY = 30;

/** Which races of the meeting are over, and which one counts now. */
@Injectable({ providedIn: 'root' })
export class HorseRaceDataProvider {
  private readonly webSocketService = inject(WebSocketService);
  private readonly customStorageProvider = inject(CustomStorageProvider);
  private readonly horseDataConverterProvider = inject(HorseDataConverterProvider);
  private readonly db = inject(DbProvider);

  /** -1 while there is none. */
  lastStartedRaceId = NONE;
  lastEndedRaceId = NONE;

  constructor() {
    // A failed read only leaves a warning: both ids are assigned after the reads have succeeded,
    // so they keep their former values.
    inject(TempCustomEventService).subscribe('db:completed', () =>
      this.noteProgress().catch((error) => console.warn('[HorseRaceDataProvider.noteProgress]', error)),
    );
  }

  /**
   * Compares ids by size, so they must rise in the order of the races. With 102 started and 101
   * ended, 101 is ENDED, 102 is START_SOON and 103 is NOT_STARTED.
   */
  getRaceStatus(raceId: number): HORSE_RACE_STATUS {
    if (this.lastStartedRaceId <= 0 || this.lastStartedRaceId < raceId)
      return HORSE_RACE_STATUS.HORSE_RACE_NOT_STARTED;
    return this.lastStartedRaceId === raceId && this.lastEndedRaceId !== raceId
      ? HORSE_RACE_STATUS.HORSE_RACE_START_SOON
      : HORSE_RACE_STATUS.HORSE_RACE_ENDED;
  }

  /** Fetches the meeting's race cards and keeps them on the device. */
  getRaceCards(includeTipsPackage = true): Promise<HorseRaceModel[]> {
    const language =
      this.customStorageProvider.get<string>(Constants.STORAGE_KEY_LANG) ?? Constants.LANG_NAME;
    const request = this.webSocketService.getHorseRaceCards(language, true);
    return this.processDataFromServer(request, language, includeTipsPackage);
  }

  /**
   * When the request fails, the cards stored before stay. A reply without RaceCards counts as an
   * empty list, and that does replace them.
   */
  async processDataFromServer(
    request: Promise<CommandReply>,
    _language: string,
    includeTipsPackage: boolean,
  ): Promise<HorseRaceModel[]> {
    const { RaceCards } = (await request) as RaceDayInfo;
    const cards = this.horseDataConverterProvider.convertRawDataToRaceCards(
      RaceCards ?? [],
      includeTipsPackage,
    );
    this.customStorageProvider.set(Constants.STORAGE_KEY_RACE_CARDS, cards);
    return cards;
  }

  getHorse(raceNum: number, horseNum: number): HorseModel | null {
    const runners = this.stored()
      .filter((race) => race.raceNum === raceNum)
      .flatMap(({ horses }) => horses);
    return runners.find(({ num }) => num === horseNum) ?? null;
  }

  /** 0 stands for the tips package: before the first race and after the last. */
  getActiveRaceNum(): number {
    const cards = this.stored();
    // Passes over the tips package, whose raceId is 0, to reach the first real race.
    const first = cards.find(({ raceId }) => raceId > 0);
    const last = cards.at(-1);
    if (!first || !last) return 0;
    // Left over from an earlier meeting.
    if (this.lastStartedRaceId < first.raceId) this.lastStartedRaceId = NONE;
    if (this.lastEndedRaceId < first.raceId) this.lastEndedRaceId = NONE;

    const start = Util.convertStringToDate(`${first.raceDate} ${first.raceTime}:00`);
    const minutes = (start.getTime() - Util.raceNowDate().getTime()) / 60_000;
    // With a first race at 13:00, 12:31 leaves 29 minutes and gives race 1, while 12:30 leaves
    // exactly 30 and falls through to the ids.
    if (minutes > 0 && minutes < EARLY) return 1;
    if (this.lastEndedRaceId === last.raceId) return 0;
    // The race after the last ended one counts even before it starts: with race 3 ended, that is
    // 4. An ended id without a number counts as 0 and leads to race 1.
    if (this.lastEndedRaceId !== NONE)
      return Math.min((this.getRaceNum(this.lastEndedRaceId) ?? 0) + 1, last.raceNum);
    // No result is in yet, so the race that has started stays the active one.
    return this.lastStartedRaceId === NONE ? 0 : (this.getRaceNum(this.lastStartedRaceId) ?? 0);
  }

  getRaceNum(raceId: number): number | undefined {
    return Util.getRaceNum(this.stored(), raceId);
  }

  getRaceId(raceNum: number): number | undefined {
    return Util.getRaceId(this.stored(), raceNum);
  }

  /** A race has started when its time has come, and ended when its result is in. */
  private async noteProgress(): Promise<void> {
    const raceDate = (await this.db.getLastRaceDate()) ?? '';
    const [races, ended] = await Promise.all([
      this.db.getRaceNum(raceDate),
      this.db.getFinishPlaceLastRaceNum(raceDate),
    ]);
    const now = Util.raceNow();
    // The last match is the latest start only because the races are listed in order of time.
    this.lastStartedRaceId = races.findLast((race) => race.RaceDateTime <= now)?.RaceID ?? NONE;
    this.lastEndedRaceId = races.find((race) => race.RaceNum === ended)?.RaceID ?? NONE;
  }

  private stored(): HorseRaceModel[] {
    return this.customStorageProvider.get<HorseRaceModel[]>(Constants.STORAGE_KEY_RACE_CARDS) ?? [];
  }
}
