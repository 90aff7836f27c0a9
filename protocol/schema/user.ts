import { createTable, table, type Table } from './table';

/**
 * The user's own file. None of these tables but `Param` may also stand in the racing file: a
 * statement that names a table without a schema finds the racing file's first.
 *
 * Row ids are never counted up, because two devices of one account write at the same time: see
 * `rowIdOf` in ../row-ids.
 */
export const USER_TABLES = {
  // `ID` counts on this device alone and only grows, also after a delete: the server tells a record that
  // is sent again by it. All devices of the account go by `ServerID`.
  ClientDbRecord: table(
    'ClientDbRecord',
    `
    ID INTEGER PRIMARY KEY AUTOINCREMENT
    UserID TEXT
    Query TEXT
    Date TEXT
    RollBackAction TEXT
    ServerID INTEGER                -- NULL while the record waits to be sent, 0 when the server refused it
    `,
    { indexes: ['ServerID'] },
  ),
  Param: table('Param', 'ID INTEGER PRIMARY KEY \n Name TEXT UNIQUE \n Value TEXT'),

  // Its writer inserts name and value alone, so the column itself must find an id no other device takes.
  ClientParam: table(
    'ClientParam',
    `
    ID INT NOT NULL ON CONFLICT REPLACE DEFAULT (abs(random()) % 281474976710656) PRIMARY KEY
    Name TEXT UNIQUE
    Value TEXT
    `,
  ),

  HorsePreferences: table(
    'HorsePreferences',
    `
    ID INTEGER PRIMARY KEY
    RaceID INTEGER
    HorseID INTEGER
    Type INTEGER
    Seq INTEGER
    Color INTEGER DEFAULT -1
    CreateDate TEXT
    `,
    { indexes: ['RaceID, HorseID'] },
  ),

  OddSettings: table(
    'OddSettings',
    `
    ID INTEGER PRIMARY KEY
    Type INTEGER                    -- 0 race day, 1 overnight
    OddDec INTEGER
    OddInc INTEGER
    WMaxDividend INTEGER DEFAULT 0
    PMaxDividend INTEGER DEFAULT 0
    QMaxDividend INTEGER DEFAULT 0
    QpMaxDividend INTEGER DEFAULT 0
    WinAlert INTEGER DEFAULT 1
    PlaceAlert INTEGER DEFAULT 1
    QuinellaAlert INTEGER DEFAULT 1
    QuinellaPlaceAlert INTEGER DEFAULT 1
    Sound INTEGER DEFAULT 1
    OddAlertWMinBetAmount INTEGER DEFAULT 0
    OddAlertPMinBetAmount INTEGER DEFAULT 0
    OddAlertQMinBetAmount INTEGER DEFAULT 0
    OddAlertQpMinBetAmount INTEGER DEFAULT 0
    AllUpAlertFinal INTEGER DEFAULT 0
    AllUpAlertWMinBetAmount INTEGER DEFAULT 0
    AllUpAlertPMinBetAmount INTEGER DEFAULT 0
    AllUpAlertQMinBetAmount INTEGER DEFAULT 0
    AllUpAlertQpMinBetAmount INTEGER DEFAULT 0
    `,
  ),

  NewUserNotes: table(
    'NewUserNotes',
    `
    ID INTEGER PRIMARY KEY
    NotesTypeID INTEGER
    KeyType INTEGER
    Key INTEGER
    KeyType2 INTEGER
    Key2 INTEGER
    Notes TEXT
    Category INTEGER
    ColorType INTEGER
    LastUpdateTime TEXT
    GeneralNoteID INTEGER
    IsMigrated INTEGER DEFAULT 0
    `,
    { indexes: ['KeyType, Key', 'GeneralNoteID'] },
  ),

  NewUserNotesOption: table(
    'NewUserNotesOption',
    `
    ID INTEGER PRIMARY KEY
    UserNotesID INTEGER
    NotesOptionID INTEGER
    Checked INTEGER
    IsMigrated INTEGER DEFAULT 0
    `,
    { indexes: ['UserNotesID'] },
  ),

  GeneralNotes: table(
    'GeneralNotes',
    `
    ID INTEGER PRIMARY KEY AUTOINCREMENT
    Type INTEGER
    TypeID INTEGER
    Notes TEXT
    Recording INTEGER DEFAULT 0
    RacingAlert INTEGER DEFAULT 0
    `,
    { indexes: ['Type, TypeID'] },
  ),

  // Notes as earlier versions of the app kept them; read once, when they are moved to the tables above.
  UserNotes: table(
    'UserNotes',
    `
    ID INTEGER PRIMARY KEY
    NotesTypeID INTEGER
    KeyType INTEGER
    Key INTEGER
    Notes TEXT
    ColorType INTEGER
    LastUpdateTime TEXT
    `,
  ),
  UserNotesOption: table(
    'UserNotesOption',
    'ID INTEGER PRIMARY KEY \n UserNotesID INTEGER \n NotesOptionID INTEGER \n Checked INTEGER',
  ),

  FinesseSetting: table(
    'FinesseSetting',
    `
    ID INTEGER PRIMARY KEY
    AlertID INTEGER UNIQUE
    Weight INTEGER DEFAULT 1        -- 0 off, 1 normal, 2 double
    Include INTEGER DEFAULT 1
    `,
  ),
  FinesseReaction: table(
    'FinesseReaction',
    'ID INTEGER PRIMARY KEY \n RaceHorseID INTEGER \n AlertID INTEGER \n FavType INTEGER',
    { indexes: ['RaceHorseID, AlertID'] },
  ),
  TipsterPreference: table(
    'TipsterPreference',
    'Tipster INTEGER PRIMARY KEY \n TipsterType INTEGER \n Seq INTEGER',
  ),
  ClientHorseSetting: table('ClientHorseSetting', 'RaceHorseID INTEGER PRIMARY KEY \n Status INTEGER'),

  ClientDbPredefinedQuery: table('ClientDbPredefinedQuery', 'ID INTEGER PRIMARY KEY \n Query TEXT'),
  ClientTest: table('ClientTest', 'ID INTEGER PRIMARY KEY'),

  RecordingSwitch: table(
    'RecordingSwitch',
    `
    Enabled INTEGER DEFAULT 1
    Replaced TEXT                   -- what the insert under way overwrites: see ./recording
    `,
  ),
} satisfies Record<string, Table>;

/** Per user and device: whose data lies here, and a second copy of the change records. */
export const LOCAL_TABLES = {
  LocalParam: table('LocalParam', 'Name TEXT PRIMARY KEY \n Value TEXT'),
  LocalClientDbRecord: table(
    'LocalClientDbRecord',
    'ID INTEGER PRIMARY KEY \n UserID TEXT \n Query TEXT \n Date TEXT \n RollBackAction TEXT \n ServerID INTEGER',
  ),
} satisfies Record<string, Table>;

export const localFileStatements = (): string[] =>
  Object.values(LOCAL_TABLES).map((entry) => createTable(entry));
