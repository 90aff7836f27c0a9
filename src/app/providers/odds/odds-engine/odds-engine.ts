import { Injectable } from '@angular/core';
import { type FinalOddsReply, type OddsFramesReply } from '#protocol/odds-replies';
import * as records from '#protocol/odds-records';
import { type LastOdds } from '#app/model/last-odds';
import { type SharpMoveRow } from '#app/providers/data/racing-data/queries/odds-storage';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { ClientDbError, EventTopic, type OddsHotTrendTabs } from '#app/util/enums/index';
import { parserClourCode } from '#app/util/helpers/odds-colours';
import { OneAtATime } from '#app/util/one-at-a-time';
import * as decoded from './decoded-odds';
import * as display from './display-odds';
import * as meeting from './races-and-runners';
import { OddsFeed } from './receive-odds';
import { type RaceOverseasOdds, refill } from './odds-in-memory';
import * as overseas from './overseas-odds';
import * as moves from './sharp-moves';
import { type OvernightOdds, readOvernightOdds } from './overnight-odds';
import { restoreRacesOdds } from './restore-odds';
import * as single from './single-records';

/** Milliseconds after which the start of a race is no news any more. */
const START_NEWS = 300_000;

/** The arguments after the engine's state, which every topic function takes first. */
type Rest<F> = F extends (state: never, ...rest: infer R) => unknown ? R : never;

/**
 * The odds engine: it owns the live odds of the current meeting and keeps them right. The work is done in the
 * topic files beside this one; here is what the app can ask of it.
 */
@Injectable({ providedIn: 'root' })
export class OddsChangeProvider extends OddsFeed {
  /** The user has heard of their start. */
  private readonly startedRaces = new Set<number>();
  private readonly news = new OneAtATime(() => this.readNews());

  constructor() {
    super();
    this.events.subscribe('userSettings:changeLanguage', () => this.refreshHorseName('changeLanguage'));
    this.events.subscribe('dataChanged:horse', () => {
      void this.refreshHorseFav();
      void meeting.updateRacingAlerts(this, this.store, this.raceDate);
      // So the records of another device announce themselves, and limits may be among them.
      void this.applyOddSettings();
    });
    this.events.subscribe('db:updated', () => this.news.run());
    this.events.subscribe('db:raceDateChanged', () => this.forgetSharpMoves());
    this.events.subscribe(BroadcastTopic.Final, (reply) => {
      this.events.publish('dividend:broadcastReceived');
      this.tellOfStart(reply as FinalOddsReply);
    });
  }

  // the meeting

  /** Makes the engine that of the given day's meeting. Its newest odds follow as soon as the server gives them. */
  async updateRaceDate(raceDate: string, isDbUpdated = false): Promise<void> {
    const races = await this.store.getRaceNum(raceDate);
    const isOtherDay = raceDate !== this.raceDate && !!this.raceDate;
    const isNewMeeting = raceDate !== this.raceDate || !this.races.length;
    // So it takes over nothing of the former one.
    if (isNewMeeting) refill(this.raceIds, []);
    this.races = races;
    this.raceDate = raceDate;
    this.setRaceIDs();
    // Those of the former meeting were stored until now.
    if (isOtherDay) this.forgetSharpMoves();
    await this.loadOddSettings();
    // The odds come first: names and marks are put on them as soon as they are read.
    this.subscribeOddsEvent('updateRaceDate');
    // All members hear of a result or a reserve at the same moment, and the odds have been pushed to them.
    if (!this.isWhole('odds')) void this.catchUp();
    // On each "db:updated", `readNews` reads the runners of the meeting that the engine already holds.
    if (isNewMeeting || !isDbUpdated) await this.readRunners('updateRaceDate');
    if (isNewMeeting) {
      // Unless the server was faster.
      if (!this.racesOddsTenMinBefore.some(({ hasData }) => hasData)) this.resetTenMinOdd();
      // The server has newer ones: a table that cannot be read must not keep the meeting from opening.
      await Promise.all([restoreRacesOdds(this, this.store), this.restoreSharpMoves()]).catch((error) =>
        console.error('[OddsChangeProvider.updateRaceDate]', error),
      );
    }
  }

  setRaceIDs(): void {
    const former = [...this.raceIds];
    meeting.setRaceIDs(this);
    const changed = this.raceIds.flatMap((raceId, i) => (raceId === former[i] ? [] : i + 1));
    // What came for the new ones until now was not taken in.
    if (this.raceIds.some((raceId) => !former.includes(raceId))) this.missFrames();
    // The stored ones name their race by number alone. Of a new meeting, nothing has been read yet.
    if (former.length) changed.forEach((raceNum) => this.sharpMovesChanged(raceNum));
  }

  getRaceDateByRaceId(raceId: number): string | undefined {
    return this.races.findLast((race) => race.RaceID === raceId)?.RaceDateTime;
  }

  getRaceIDFromNum(raceNum: number): number {
    return this.raceIds[raceNum - 1] ?? -1;
  }

  getRaceNumFromID(raceId: number): number {
    return this.raceIds.indexOf(raceId) + 1;
  }

  async refreshHorseName(cmd = '', isInitRefreshOddsChange = false, raceNum?: number): Promise<void> {
    const only = raceNum && !isInitRefreshOddsChange ? [raceNum - 1] : this.raceIds.map((_, i) => i);
    for (const raceIdx of only) {
      const replaced = await meeting.getHorseName(this, this.store, raceIdx);
      if (replaced.length) void this.readAnew(raceIdx);
    }
    if (!this.socketService.isConnected()) return;
    const details = `cmd: ${cmd} , raceNum: ${raceNum} , isInitRefreshOddsChange: ${isInitRefreshOddsChange}`;
    this.socketService
      .systemLog(-5, `[refreshHorseName] : ${details}`, ClientDbError.DebugInfo)
      .catch((error) => console.error('[OddsChangeProvider.refreshHorseName]', error));
  }

  changeLangRacesOdds(raceIdx: number): void {
    display.renameOdds(this, raceIdx);
  }

  changeLangRacesOddsKeyRecords(raceIdx: number): void {
    display.renameSharpMoves(this, raceIdx);
  }

  async refreshHorseFav(): Promise<void> {
    for (const [raceIdx, raceId] of this.raceIds.entries()) await this.updateHorseFav(raceId, raceIdx);
  }

  updateHorseFav(raceId: number, raceIdx: number): Promise<void> {
    return meeting.updateHorseFav(this, this.store, raceId, raceIdx);
  }

  setOddChangePage(tab: OddsHotTrendTabs, _isShown?: boolean, raceId?: number, _raceNum?: number): void {
    this.curOddPage = tab;
    if (raceId !== undefined) this.raceId = raceId;
    if (this.isTenMinuteTableShown) void this.takeTenMinuteTable().then(() => this.tellScreens());
  }

  // live odds

  formatOdds(...odds: Rest<typeof display.formatOdds>): LastOdds[] {
    return display.formatOdds(this, ...odds);
  }
  sortOdds = display.sortOdds;
  sortTenMinQQPOdds = display.sortTenMinQQPOdds;
  parserClourCode = parserClourCode;

  mapHorseOdds<T extends display.OddsRow>(horse: T): T {
    return display.mapHorseOdds(this, horse);
  }

  renewHorseOdds<T extends display.OddsRow>(horse: T): T {
    return display.renewHorseOdds(this, horse);
  }

  isRaceOddsComplete(): boolean {
    const haveOdds = this.racesOdds.map((race) => !!race.oddW[0]);
    return haveOdds.includes(true) && haveOdds.includes(false);
  }

  resetTenMinOdd(): void {
    meeting.resetTenMinOdd(this);
  }

  resetTenMinOddQQP(): void {
    meeting.resetTenMinOddQQP(this);
  }

  async setRacesOdds(raceId: number, isInitRaceCards = false): Promise<void> {
    const raceIdx = this.raceIds.indexOf(raceId);
    if (raceIdx < 0) return;
    const race = this.racesOdds[raceIdx];
    const isEmpty = race && [race.oddW, race.oddP, race.oddQ, race.oddQP].every((list) => !list.length);
    if (isEmpty || !this.socketService.isConnectedToWebSocket)
      await restoreRacesOdds(this, this.store, isInitRaceCards ? raceIdx : undefined);
  }

  setAllRacesOdds(): void {
    for (const raceId of this.raceIds) void this.setRacesOdds(raceId);
  }

  // the user's limits

  /** Puts the stored limits to use: after a save, and whenever others may have come. Known odds are judged anew. */
  async applyOddSettings(): Promise<void> {
    if (!(await this.loadOddSettings())) return;
    // A loop would stop at a number that the meeting lacks.
    this.racesOddsKeyRecords.forEach((lists, raceIdx) =>
      moves.judgeAgain(this, lists, this.raceIds[raceIdx]),
    );
    this.publish('oddsSettings:update');
    this.publish('oddsChange:keyRecords');
    await this.takeAllOddsAgain();
  }

  // sharp moves

  getUserOddChange<T extends moves.Move>(oddChanges: readonly T[], poolType: number, raceId: number): T[] {
    return moves.getUserOddChange(this, oddChanges, poolType, raceId);
  }
  checkOddChangeDataAgainstUserSettings(oddChange: moves.Move, poolType: number): boolean {
    return moves.checkOddChangeDataAgainstUserSettings(this, oddChange, poolType);
  }
  checkIfUpdateKeyRecords = moves.checkIfUpdateKeyRecords;
  sortSharpMovesRacesOdds = moves.sortSharpMovesRacesOdds;
  getOddsChangeKeyRecordsFromDB(rs: readonly SharpMoveRow[], raceIdx: number) {
    return moves.getOddsChangeKeyRecordsFromDB(this, rs, raceIdx);
  }

  /** The server's last odds of a race hold all its sharp moves so far. */
  async getOddsSharpMovesByRace(raceId: number, _raceNum?: number): Promise<void> {
    const reply = await this.getLastMinOdds(raceId).catch(() => null);
    if (reply) this.takeReply(reply);
    // Of a reserve, nothing may be known: the next news has all fetched.
    else this.missFrames();
  }
  async getOddsSharpMoves(_isInitial = false): Promise<void> {
    await this.takeLastOdds();
  }

  /** Other odds are pushed again and again, a sharp move once: those of the time of the sign-in are asked for after it. */
  takeMissedMoves(): void {
    const raceIds = [...this.missedMoves].map((raceNum) => this.getRaceIDFromNum(raceNum));
    this.missedMoves.clear();
    for (const raceId of raceIds) if (raceId > 0) void this.getOddsSharpMovesByRace(raceId);
  }

  /**
   * For a view of the sharp moves; it calls what it gets when it closes. Pushed or polled, new moves come with the odds.
   * Over REST the last poll may be a minute old, so the first view to open has them fetched.
   */
  followSharpMoves(): () => void {
    if (++this.sharpMoveViews === 1 && !this.socketService.isConnectedToWebSocket)
      void this.getOddsSharpMoves(true);
    return () => this.sharpMoveViews--;
  }

  // overseas odds

  setOverseasOdds(odds: RaceOverseasOdds): void {
    this.overseasOdds = overseas.takeOverseasOdds(odds);
  }
  extractFromTwoMinMark = overseas.extractFromTwoMinMark;
  getOverseasRealtimeSummary = overseas.getOverseasRealtimeSummary;
  getLatestOverseasOdds(raceNum: number) {
    return overseas.getLatestOverseasOdds(this, raceNum);
  }

  async getRaceOverseasScratched(raceId: number): Promise<number[]> {
    const runners = await this.store.getOverseasOddsRacerInfo(raceId);
    return runners.filter((row) => row.Scratched === 1).map((row) => row.HorseNum);
  }

  /** Loads the overseas odds of the meeting, or of one race: what is stored here, and what the server has on top. */
  async setAllOverseasOdds(raceId?: number, _isRaceOnly = false): Promise<void> {
    const wanted = this.races.filter((race) => raceId === undefined || race.RaceID === raceId);
    const stored = await this.store.getLatestOverseasScores(this.raceDate, raceId).catch(() => []);
    for (const race of wanted) {
      const rows = stored.filter((row) => row.RaceID === race.RaceID);
      const scratched = await this.getRaceOverseasScratched(race.RaceID).catch(() => []);
      // The engine may have gone on to another meeting.
      const raceNum = this.getRaceNumFromID(race.RaceID);
      if (raceNum) overseas.addItems(this, raceNum, overseas.itemsOfRows(rows), scratched);
    }
    if (this.isLive && (raceId !== undefined || !this.isWhole('overseas')))
      await this.takeOverseasOdds(raceId);
    this.publish('oddsChange:overseasOdds');
  }

  // overnight odds

  /** Reads the captures of a race into `oddsList`. What another race had there is gone at once. */
  async loadOvernightOdds(raceId: number): Promise<OvernightOdds> {
    if (this.oddsList.raceId !== raceId) this.oddsList = { raceId, captures: [], runners: [] };
    const held = this.raceHorseNames[this.getRaceNumFromID(raceId) - 1];
    const night = await readOvernightOdds(this.store, raceId, held);
    if (this.oddsList.raceId === raceId) this.oddsList = night;
    return night;
  }

  // refresh

  /**
   * Fetches the newest odds of the meeting; `reloadNames` reads the runners again as well. False when the server was
   * not reached.
   */
  async refreshOddsChange(
    cmd: string,
    isInitRefreshOddsChange = false,
    _isRaceCard = false,
    reloadNames = false,
    _isOverseas = false,
  ): Promise<boolean> {
    const isReached = await this.takeLastOdds();
    this.keepOdds();
    if (reloadNames) await this.refreshHorseName(cmd, isInitRefreshOddsChange);
    this.publish(EventTopic.RefreshOddsCompleted);
    return isReached;
  }

  // single records: part of the engine's interface, though the app itself reads whole frames

  parseShort = records.readShort;
  parseFourBytes = records.readInt;
  parseLong = records.readLong;
  parseLess = records.readUnsigned;
  parseToSigned = records.toSigned;
  isBigChange = decoded.isBigChange;

  parseOdd(record: Uint8Array): decoded.DecodedOdd {
    return single.parseOdd(this, record);
  }
  parseSharpMovesOdd(record: Uint8Array): decoded.DecodedSharpMove {
    return single.parseSharpMovesOdd(this, record);
  }
  parseOddsHistory(...history: Rest<typeof single.parseOddsHistory>): decoded.DecodedHistory {
    return single.parseOddsHistory(this, ...history);
  }
  parsePool(...pool: Rest<typeof single.parsePool>) {
    return single.parsePool(this, ...pool);
  }
  parseSharpMovesPool(...pool: Rest<typeof single.parseSharpMovesPool>) {
    return single.parseSharpMovesPool(this, ...pool);
  }

  /** Starts, runners and who has which number now: whatever page is open, the next one to show odds needs them. */
  private async readNews(): Promise<void> {
    const { raceDate } = this;
    const races = raceDate ? await this.store.getRaceNum(raceDate) : [];
    // Another meeting may have come meanwhile.
    if (!races.length || raceDate !== this.raceDate) return;
    if (races.length !== this.races.length) return this.updateRaceDate(raceDate);
    this.races = races;
    this.setRaceIDs();
    await this.readRunners('db:updated');
    this.tellScreens();
  }

  private async readRunners(cmd: string): Promise<void> {
    await this.refreshHorseName(cmd, true);
    await this.refreshHorseFav();
  }

  /** A reserve has come in: what is known of it by now may have gone together with what was said of the former horse. */
  private async readAnew(raceIdx: number): Promise<void> {
    const raceId = this.raceIds[raceIdx];
    this.sharpMovesChanged(raceIdx + 1);
    await this.getOddsSharpMovesByRace(raceId);
    if (this.isTenMinuteTableShown) await this.takeTenMinuteTable();
    await this.setAllOverseasOdds(raceId);
    this.tellScreens();
  }

  /** The final odds come when a race starts, and again with everything that becomes known of it. */
  private tellOfStart(race: FinalOddsReply): void {
    const known = this.races.find(({ RaceID }) => RaceID === race.raceId);
    if (!race.finalOdds || race.isOver || !known || known.IsOver || this.startedRaces.has(race.raceId))
      return;
    if ((moves.timeSinceStart(this, race.raceId, Date.now()) ?? 0) > START_NEWS) return;
    this.startedRaces.add(race.raceId);
    this.events.publish(EventTopic.AllUpHotMoneyAlertChecker, race);
  }

  /** True when other limits than the former ones hold from now on. */
  private async loadOddSettings(): Promise<boolean> {
    try {
      return this.takeOddSettings(await this.store.getOddSettings());
    } catch (error) {
      console.error('[OddsChangeProvider.loadOddSettings]', error);
      return false;
    }
  }

  /** Moves that did not count under the former limits are known to the server alone, also those of races that are over. */
  private async takeAllOddsAgain(): Promise<void> {
    // Unlike a spread, this asks for nothing where the meeting lacks a number.
    const raceIds = this.raceIds.slice();
    const replies = (await this.requestLastMinuteOddsInParallel(raceIds)) ?? [];
    for (const [raceIdx, reply] of replies.entries()) {
      if (!(reply as OddsFramesReply | null)?.frames.length || this.raceIds[raceIdx] !== raceIds[raceIdx])
        continue;
      for (const list of Object.values(this.racesOddsKeyRecords[raceIdx]))
        if (Array.isArray(list)) refill(list, []);
      this.takeReply(reply);
    }
    this.tellScreens();
  }

  /** The stored ones name their race by number alone: they end with their meeting. */
  private forgetSharpMoves(): void {
    this.store.clearOddHist().catch((error) => console.error('[OddsChangeProvider.forgetSharpMoves]', error));
  }

  /** Those that the server has sent meanwhile are newer, and complete. */
  private async restoreSharpMoves(): Promise<void> {
    const rows = await this.store.getOddHist();
    this.raceIds.forEach((raceId, raceIdx) => {
      const lists = this.racesOddsKeyRecords[raceIdx];
      if (lists.odd.length) return;
      // The app may have ended before it could forget those of the former meeting.
      const ofRace = rows.filter((row) => moves.isOfMarket(this, raceId, row.Time));
      refill(lists.odd, this.getOddsChangeKeyRecordsFromDB(ofRace, raceIdx).odd);
      moves.fillPoolLists(lists);
    });
    this.publish('oddsChange:keyRecords');
  }
}
