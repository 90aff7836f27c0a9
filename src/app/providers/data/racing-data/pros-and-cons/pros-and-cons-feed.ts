import { inject, Injectable } from '@angular/core';
import { type RaceHorseAlertPage } from '#protocol/sync';
import { isClosed, isOfTheFile } from '#app/platform/sqlite/sqlite-error';
import { type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbError } from '#app/util/enums/index';
import { unlessAborted } from '#app/util/in-time';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { getRows } from '#app/providers/data/connection/query';
import { DbConnection } from '#app/providers/data/connection/open-files';

type FeedEntry = RaceHorseAlertPage['DbLog'][number];

interface FeedRace {
  RaceID: number;
  RaceNum: number;
  /** How far this device has come. It is kept by race number, and counts only while the race has rows. */
  maxID: number | null;
  /** The last entry of the race's feed, where the server has announced it. */
  lastID: number | null;
}

/** The races in their order: of the latest meeting, or the one that is bound. */
const feedRaces = (isAllRaces: boolean) => `
  SELECT ID AS RaceID, RaceNum,
    CASE WHEN EXISTS (SELECT 1 FROM RaceHorseAlert WHERE RaceHorseAlert.RaceID = Race.ID) THEN
      (SELECT CAST(Value AS INTEGER) FROM Param WHERE Name = 'RaceHorseAlert.MaxRace' || RaceNum || 'ID')
    END AS maxID,
    (SELECT CAST(Value AS INTEGER) FROM Param WHERE Name = 'RaceHorseAlert.LastID.' || Race.ID) AS lastID
  FROM Race
  WHERE ${isAllRaces ? 'RaceDateTime >= (SELECT DATE(MAX(RaceDateTime)) FROM Race)' : 'ID = ?'} ORDER BY RaceNum`;

/** What the server has for a race beyond the position of this device. */
interface News {
  entries: FeedEntry[];
  /** The feed has moved on in another way than by growing: these entries take the place of all rows. */
  isReset: boolean;
}

/** Fills the racing file with the finesse alerts, race by race. */
@Injectable({ providedIn: 'root' })
export class FinesseFeed {
  private readonly sql = inject(DbConnection);
  private readonly server = inject(WebSocketService);
  private readonly events = inject(TempCustomEventService);
  private lastPass: Promise<unknown> = Promise.resolve();

  /**
   * Brings the alerts of all races of the meeting up to date, or those of one race. Passes wait for each other.
   * A race that fails is left as it was and fetched again in the next pass.
   */
  async getRaceHorseAlertFromServer(
    loginProvider: unknown,
    isAllRaces: boolean,
    raceId: number,
    isShowLoading: boolean,
  ): Promise<void> {
    const showsProgress = isAllRaces && loginProvider != null && isShowLoading;
    const pass = this.lastPass.then(() =>
      this.sql.longWork((db) => this.run(db, isAllRaces, raceId, showsProgress)),
    );
    this.lastPass = pass.catch(() => {});
    await pass;
  }

  private async run(
    db: MemberDb,
    isAllRaces: boolean,
    raceId: number,
    showsProgress: boolean,
  ): Promise<void> {
    const races = await getRows<FeedRace>(db, feedRaces(isAllRaces), isAllRaces ? [] : [raceId]);
    let hasUpdate = false;
    for (const [i, race] of races.entries()) {
      if (showsProgress) {
        this.events.publish('finesse:updateProgress', {
          percentage: String(Math.round((i * 100) / races.length)),
        });
      }
      if (race.maxID && race.maxID === race.lastID) continue;
      try {
        const news = await unlessAborted(this.fetch(race, !isAllRaces), db.signal);
        await this.apply(db, race, news);
        hasUpdate ||= news.entries.length > 0;
      } catch (error) {
        if (isClosed(error)) break;
        console.error('[getRaceHorseAlertFromServer]', race.RaceNum, error);
      }
    }
    if (showsProgress) this.events.publish('finesse:completed');
    if (hasUpdate) this.events.publish('db:updated');
  }

  /** All pages, before anything is applied: no screen sees half a race. */
  private async fetch(race: FeedRace, showsLoading: boolean): Promise<News> {
    const known = race.maxID;
    const news: News = { entries: [], isReset: false };
    let position = known;
    for (;;) {
      let page = await this.ask(race, position, showsLoading);
      if (known && !news.isReset && isGiven(page.maxLogId) && page.maxLogId !== known) {
        news.isReset = true;
        news.entries = [];
        position = 0;
        page = await this.ask(race, position, showsLoading);
      }
      news.entries.push(...page.DbLog);
      const reached = positionAfter(page.DbLog, position);
      // A page that leads nowhere would come again and again.
      if (!page.hasNext || reached === position) return news;
      position = reached;
    }
  }

  /** Rows and position in one transaction, and for a reset the removal of the old rows, too. */
  private async apply(db: MemberDb, race: FeedRace, { entries, isReset }: News): Promise<void> {
    const position = positionAfter(entries, isReset ? 0 : race.maxID);
    if (position === null) return;
    const items: SqlBatchItem[] = entries.map(({ id, query }) => ({
      sql: query,
      onError: (error) => isOfTheFile(error) || this.skip(id, query, error),
    }));
    if (isReset && entries.length) {
      const removals = [Constants.SQL_DELETE_FINESSE(), 'DELETE FROM RaceHorseAlertGrade WHERE RaceID = ?'];
      items.unshift(...removals.map((sql) => ({ sql, params: [race.RaceID] })));
    }
    const row = `RaceHorseAlert.MaxRace${race.RaceNum}ID`;
    items.push({ sql: Constants.SQL_SET_FINESSE_MAX_ID(), params: [String(position), row] });
    await db.batch(items);
  }

  private async ask(
    race: FeedRace,
    startIdx: number | null,
    showsLoading: boolean,
  ): Promise<RaceHorseAlertPage> {
    const reply = await this.server.getRaceHorseAlert(race.RaceID, startIdx, showsLoading);
    return reply as RaceHorseAlertPage;
  }

  private skip(id: number, query: string, error: Error): boolean {
    this.server
      .systemLog(id, `[RaceHorseAlert] ${error.message} | ${query}`, ClientDbError.DebugInfo)
      .catch((failure) => console.error('[RaceHorseAlert]', failure));
    return false;
  }
}

/** An entry with id -1 does not count. */
function positionAfter(entries: readonly FeedEntry[], before: number | null): number | null {
  return entries.findLast(({ id }) => id !== -1)?.id ?? before;
}

const isGiven = (id: number | string | null | undefined) => id != null && id !== '' && id !== -1;
