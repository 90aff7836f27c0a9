import { type DbLogPage, type RaceHorseAlertPage } from '#protocol/sync';
import { DOWNLOADS } from '#protocol/downloads';
import { succeeded, type CommandHandlers, type Payload, type Session } from './handler';
import { integer, optionalText, text } from './payload';

const LOG_PAGE = 500;
/** From here on one file is quicker than the pages. */
const LOG_FILE_FROM = 5000;
const FEED_PAGE = 200;

/** How a device's racing file stays current: the change log, the finesse feed, the question for a new race card. */
export const sync: CommandHandlers = {
  WS_GET_DB_TRANSACTION_LOGS_REQUEST: logPage,
  WS_GET_DB_TRANSACTION_LOGS_REQUEST2: logPage,

  // Its two code names stand the wrong way round; this one is the request.
  WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE: (payload, { server: { season } }): RaceHorseAlertPage => {
    const raceId = integer(payload, 'raceId');
    const startIdx = integer(payload, 'startIdx', 0);
    const entries = season.db.all<{ id: number; query: string }>(
      'SELECT ID id, Query query FROM FinesseEntry WHERE RaceID = ? AND ID > ? ORDER BY ID LIMIT ?',
      raceId,
      startIdx,
      FEED_PAGE + 1,
    );
    const maxLogId = season.db.get<{ ID: number | null }>(
      'SELECT MAX(ID) ID FROM FinesseEntry WHERE RaceID = ?',
      raceId,
    )?.ID;
    const hasNext = entries.length > FEED_PAGE;
    return { ...succeeded(), DbLog: entries.slice(0, FEED_PAGE), hasNext, maxLogId: maxLogId ?? -1 };
  },

  WS_CODE_GET_NEW_RACE_CARD_BOOL: (payload, { server }) => {
    const known = text(payload, 'raceDate').slice(0, 10);
    return succeeded({ returnInfo: server.season.latestRaceDay() > known ? 'Y' : 'N' });
  },

  WS_CODE_REPORT_CLIENT_DB_ERROR_REQUEST: (payload, { server: { db }, userId }) => {
    const lines = Array.isArray(payload['DbLog']) ? payload['DbLog'].slice(0, 50) : [];
    db.transaction(() => {
      for (const line of lines) {
        db.run(
          "INSERT INTO ClientReport (UserID, Line, Date) VALUES (?, ?, datetime('now'))",
          userId,
          JSON.stringify(line).slice(0, 4000),
        );
      }
      // More would take too much of the room that uploads leave: the longest have twelve kilobytes.
      db.run('DELETE FROM ClientReport WHERE ID <= (SELECT MAX(ID) FROM ClientReport) - 1000');
    });
    return succeeded();
  },
};

function logPage(payload: Payload, { server }: Session): DbLogPage {
  const { season } = server;
  const startId = integer(payload, 'startId');
  const version = season.setting('version');
  const maxLogId = season.maxLogId();
  // A file of another season, or one ahead of this log, can't be mended entry by entry.
  const fullUpdate = startId < 0 || startId > maxLogId || optionalText(payload, 'version') !== version;
  const page = { ...succeeded(), DbLog: [], hasNext: false, maxLogId, version, fullUpdate };
  if (fullUpdate) return page;
  if (maxLogId - startId > LOG_FILE_FROM) {
    return { ...page, logFile: `${DOWNLOADS.changeLog}/${startId}-${maxLogId}.json` };
  }
  const entries = season.logAfter(startId, LOG_PAGE + 1);
  return { ...page, DbLog: entries.slice(0, LOG_PAGE), hasNext: entries.length > LOG_PAGE };
}
