import { type Database } from '../store/database';
import { succeeded, type CommandHandlers } from './handler';
import { text } from './payload';

/** The keep-alive, and how often something was opened. */
export const counts: CommandHandlers = {
  WS_CODE_PING_REQUEST: () => succeeded(),
  WS_CODE_LOG_LIVE_STREAMING_REQUEST: (_, { server: { db } }) => count(db, 'live-streaming'),
  WS_CODE_SEND_VIEW_COUNT_REQUEST: (payload, { server: { db } }) =>
    count(db, `race ${String(payload['name']).slice(0, 10)} ${String(payload['nickname']).slice(0, 20)}`),
  WS_CODE_SEND_STICKER_VIEW_COUNT_REQUEST: (payload, { server: { db } }) =>
    count(db, `stickers ${text(payload, 'nickname')}`),
  WS_CODE_SEND_ODDS_TREND_ERROR: (_, { server: { db } }) => count(db, 'odds-trend-errors'),
};

/** The rest of the names is somebody's invention: a season has some nine hundred races. */
const NAMES = 2_000;

function count(db: Database, name: string) {
  db.run(
    'INSERT INTO ViewCount (Name, Views) VALUES (?, 1) ON CONFLICT DO UPDATE SET Views = Views + 1',
    name,
  );
  db.run(
    `DELETE FROM ViewCount WHERE rowid IN
       (SELECT rowid FROM ViewCount ORDER BY Views DESC, rowid DESC LIMIT -1 OFFSET ${NAMES})`,
  );
  return succeeded();
}
