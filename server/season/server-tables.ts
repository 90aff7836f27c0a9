import { createIndexes, createTable } from '#protocol/schema/index';
import { table } from '#protocol/schema/table';

/**
 * `server.db`, what the server plays out over the sample day. The generator writes it once with the
 * racing file; the server reads it and may add to `LogEntry`. Times are milliseconds since the epoch,
 * odds are tenths, texts come in the three languages of the app.
 */

/** File names under `<DATA_DIR>/season/`. The racing file itself is `RACING_FILE`. */
export const SEASON_FILES = {
  server: 'server.db',
  userTemplate: 'ClientDb.zip',
  trackwork: 'trackwork.db',
  trackworkText: 'trackwork.csv',
  /** What the season of the next day goes on from. */
  state: 'state.json',
  /** A folder; each picture is named as the last part of `SpeedArticle.ImgUrl`. */
  speedMaps: 'speedmaps',
  /** A folder; files are named by `tipsterIconFile`. */
  tipsterIcons: 'tipsters',
} as const;

/** Names in `Setting`. */
export type SettingName =
  /** Day of the sample meeting, "YYYY-MM-DD" in Hong Kong. */
  | 'raceDate'
  /** Day of the meeting in the entry cards. */
  | 'entryDate'
  /** The forced-update version that the racing file belongs to. */
  | 'version'
  | 'seed';

/** What a planned entry belongs to. */
export type PlannedKind =
  | 'scratched'
  | 'replaced'
  | 'jockey'
  | 'going'
  /** Odds of the hours before a race, at the time of their capture. */
  | 'capture'
  /** Places, margins and times, three minutes after the start. */
  | 'result'
  /** Dividends, final odds, comments and photos, five minutes after the start. */
  | 'dividend'
  /** The next meeting's declared runners take the place of its entries, after the last race. */
  | 'raceCard';

/**
 * An entry that joins the change log when its time has come, under the next free number there. Entries
 * of the same time belong together: they go out in one step, in the order of their ids.
 */
export interface PlannedEntryRow {
  ID: number;
  DueTime: number;
  RaceNum: number | null;
  Kind: PlannedKind;
  Mode: number;
  Ordinal: number;
  Query: string;
}

/** What the odds player needs of a race, today's only. */
export interface OddsRaceRow {
  RaceID: number;
  RaceNum: number;
  StartTime: number;
  /** Final pool totals in dollars. */
  WinPool: number;
  PlacePool: number;
  QuinellaPool: number;
  QuinellaPlacePool: number;
  ForecastPool: number;
}

/**
 * What it needs of a runner. The chance of winning gives the odds of every pair; the odds move from the
 * opening value to the final one, which is also what the result entry stores.
 */
export interface OddsRunnerRow {
  RaceID: number;
  HorseNum: number;
  /** 0 to 1; over a race's runners they add up to 1. */
  WinChance: number;
  OpenWin: number;
  FinalWin: number;
  OpenPlace: number;
  FinalPlace: number;
  /** Overseas ranking, 0 (none) to 3. */
  WinRanking: number;
  PlaceRanking: number;
  /** When the runner was or will be withdrawn; its odds are 0 from then on. */
  ScratchedTime: number | null;
  /** When a reserve took over the number: the odds before were another horse's. */
  ComesInTime: number | null;
}

/** A tipster's article for one race of today, with the texts of the racing file's row and its pictures. */
export interface ArticleRow {
  ID: number;
  RaceID: number;
  RaceNum: number;
  TipsterID: number;
  Name_ZH_TW: string;
  Name_ZH_CN: string;
  Name_EN: string;
  Title_ZH_TW: string;
  Title_ZH_CN: string;
  Title_EN: string;
  Text_ZH_TW: string;
  Text_ZH_CN: string;
  Text_EN: string;
  /** Picked horse numbers as a JSON array, the best first. */
  Picks: string;
  /** Paths on the server as a JSON array. */
  Pictures: string;
  VideoUrl: string | null;
  /** Seconds. */
  VideoLength: number | null;
  ModifiedTime: number;
}

/** A tipster's words on one runner, with what all users made of them before the server opened. */
export interface RunnerCommentRow {
  RaceHorseID: number;
  TipsterID: number;
  Text_ZH_TW: string;
  Text_ZH_CN: string;
  Text_EN: string;
  LikeCount: number;
  DislikeCount: number;
}

export interface NoticeRow {
  ID: number;
  /** A server notice type; 2 and 4 announce versions. */
  Type: number;
  Time: number;
  Header_ZH_TW: string;
  Header_ZH_CN: string | null;
  Header_EN: string;
  Text_ZH_TW: string;
  Text_ZH_CN: string | null;
  Text_EN: string;
}

const texts = (...names: string[]) =>
  names.map((name) => `${name}_ZH_TW TEXT \n ${name}_ZH_CN TEXT \n ${name}_EN TEXT`).join('\n');

export const SERVER_TABLES = {
  Setting: table('Setting', 'Name TEXT PRIMARY KEY \n Value TEXT'),
  // The change log, as `DbLogEntry` of the protocol carries it.
  LogEntry: table('LogEntry', 'ID INTEGER PRIMARY KEY \n Mode INTEGER \n Ordinal INTEGER \n Query TEXT'),
  PlannedEntry: table(
    'PlannedEntry',
    `
    ID INTEGER PRIMARY KEY
    DueTime INTEGER
    RaceNum INTEGER
    Kind TEXT
    Mode INTEGER
    Ordinal INTEGER
    Query TEXT
    `,
    { indexes: ['DueTime'] },
  ),
  // The statements of each race's finesse feed; `ID` rises within the race.
  FinesseEntry: table('FinesseEntry', 'RaceID INTEGER \n ID INTEGER \n Query TEXT', {
    constraints: ['PRIMARY KEY (RaceID, ID)'],
  }),
  OddsRace: table(
    'OddsRace',
    `
    RaceID INTEGER PRIMARY KEY
    RaceNum INTEGER
    StartTime INTEGER
    WinPool INTEGER
    PlacePool INTEGER
    QuinellaPool INTEGER
    QuinellaPlacePool INTEGER
    ForecastPool INTEGER
    `,
  ),
  OddsRunner: table(
    'OddsRunner',
    `
    RaceID INTEGER
    HorseNum INTEGER
    WinChance REAL
    OpenWin INTEGER
    FinalWin INTEGER
    OpenPlace INTEGER
    FinalPlace INTEGER
    WinRanking INTEGER
    PlaceRanking INTEGER
    ScratchedTime INTEGER
    ComesInTime INTEGER
    `,
    { constraints: ['PRIMARY KEY (RaceID, HorseNum)'] },
  ),
  Article: table(
    'Article',
    `
    ID INTEGER PRIMARY KEY
    RaceID INTEGER
    RaceNum INTEGER
    TipsterID INTEGER
    ${texts('Name', 'Title', 'Text')}
    Picks TEXT
    Pictures TEXT
    VideoUrl TEXT
    VideoLength INTEGER
    ModifiedTime INTEGER
    `,
  ),
  RunnerComment: table(
    'RunnerComment',
    `
    RaceHorseID INTEGER
    TipsterID INTEGER
    ${texts('Text')}
    LikeCount INTEGER
    DislikeCount INTEGER
    `,
    { constraints: ['PRIMARY KEY (RaceHorseID, TipsterID)'] },
  ),
  Notice: table(
    'Notice',
    `ID INTEGER PRIMARY KEY \n Type INTEGER \n Time INTEGER \n ${texts('Header', 'Text')}`,
  ),
};

export function serverFileStatements(): string[] {
  return Object.values(SERVER_TABLES).flatMap((entry) => [createTable(entry), ...createIndexes(entry)]);
}
