/** Bytes of a row: some hundred, besides what its member can make long. */
const SIZES = {
  // The argument is the name of the row in SQL: the table itself when old rows are summed, `new`
  // and `old` inside the triggers. Sharing one formula means that an unchanged row takes off at
  // its delete just what it added at its insert. A Query of 20 bytes and a Date of 10 without a
  // RollBackAction make 100 + 20 + 10 + 0 = 130. RollBackAction may be null, and without ifnull
  // the whole sum would be null too, which Stored.Bytes refuses.
  UserRecord: (row: string) =>
    `100 + octet_length(${row}.Query) + octet_length(${row}.Date) + ifnull(octet_length(${row}.RollBackAction), 0)`,
  // Neither column may be null, so ifnull is not needed here. Kind is not measured and falls under
  // the fixed hundred: a Name of 9 bytes with a Content of 2000 comes to 2109.
  UserFile: (row: string) => `100 + octet_length(${row}.Name) + octet_length(${row}.Content)`,
  // A key has to be the exact name of its table, as it goes into FROM, ON and the names of the
  // triggers. The trigger CommentAdded is also the mark that the old rows were summed: a second
  // start finds it and adds nothing. A changed formula does not reach a file that has its triggers
  // already, because IF NOT EXISTS leaves those as they are.
  Comment: (row: string) => `100 + octet_length(${row}.Topic) + octet_length(${row}.Message)`,
};

/** What a file holds from before a table was counted is added up once. */
const counted = Object.entries(SIZES).map(
  ([table, size]) => `
INSERT INTO Stored SELECT UserID, sum(${size(table)}) FROM ${table}
  WHERE NOT EXISTS (SELECT 1 FROM sqlite_master WHERE type = 'trigger' AND name = '${table}Added') GROUP BY UserID
  ON CONFLICT DO UPDATE SET Bytes = Bytes + excluded.Bytes;
CREATE TRIGGER IF NOT EXISTS ${table}Added AFTER INSERT ON ${table} BEGIN
  INSERT INTO Stored VALUES (new.UserID, ${size('new')}) ON CONFLICT DO UPDATE SET Bytes = Bytes + excluded.Bytes;
END;
CREATE TRIGGER IF NOT EXISTS ${table}Removed AFTER DELETE ON ${table} BEGIN
  UPDATE Stored SET Bytes = Bytes - (${size('old')}) WHERE UserID = old.UserID;
END;`,
);

/** What the server keeps of its users. Ids of accounts are never given twice: devices know their files by them. */
export const TABLES = `
BEGIN IMMEDIATE;
CREATE TABLE IF NOT EXISTS Account (
  ID INTEGER PRIMARY KEY AUTOINCREMENT,
  Phone TEXT UNIQUE,
  PasswordHash TEXT NOT NULL,
  Nickname TEXT COLLATE NOCASE UNIQUE,
  Email TEXT,
  Profile TEXT NOT NULL DEFAULT '{}',
  Settings TEXT NOT NULL DEFAULT '{}'
);
-- Numbers of members whom an older copy of this file lacks: see passOverLostAccounts.
CREATE TABLE IF NOT EXISTS Lost (First INTEGER NOT NULL, Last INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS SignIn (
  UserID INTEGER PRIMARY KEY, SecretHash BLOB NOT NULL, Device TEXT NOT NULL, Started TEXT NOT NULL
);
-- ID is the number that all devices of the account go by, SentID the one under which the record came.
CREATE TABLE IF NOT EXISTS UserRecord (
  UserID INTEGER NOT NULL, ID INTEGER NOT NULL, SentID INTEGER NOT NULL,
  Query TEXT NOT NULL, Date TEXT NOT NULL, RollBackAction TEXT, Hash BLOB NOT NULL,
  PRIMARY KEY (UserID, ID)
) WITHOUT ROWID;
-- Its former one held the hash alone: a thousand equal changes were all looked through for the next one.
DROP INDEX IF EXISTS UserRecordByHash;
CREATE INDEX IF NOT EXISTS UserRecordByContent ON UserRecord (UserID, Hash, SentID);
-- Voice memos and the profile picture.
CREATE TABLE IF NOT EXISTS UserFile (
  UserID INTEGER NOT NULL, Kind TEXT NOT NULL, Name TEXT NOT NULL, Content BLOB NOT NULL,
  PRIMARY KEY (UserID, Kind, Name)
);
CREATE TABLE IF NOT EXISTS Reaction (
  UserID INTEGER NOT NULL, RaceHorseID INTEGER NOT NULL, TipsterID INTEGER NOT NULL,
  Liked INTEGER NOT NULL DEFAULT 0, Disliked INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY (RaceHorseID, TipsterID, UserID)
) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS Comment (
  ID INTEGER PRIMARY KEY AUTOINCREMENT, Topic TEXT NOT NULL, UserID INTEGER NOT NULL, Message TEXT NOT NULL,
  RefCommentID INTEGER, Censored INTEGER NOT NULL DEFAULT 0, Date TEXT NOT NULL
);
CREATE INDEX IF NOT EXISTS CommentByTopic ON Comment (Topic, ID);
CREATE INDEX IF NOT EXISTS CommentByWriter ON Comment (UserID);
-- How much all that is. Who is in here without an account has left, and what they stored is still to go.
CREATE TABLE IF NOT EXISTS Stored (UserID INTEGER PRIMARY KEY, Bytes INTEGER NOT NULL);
${counted.join('')}
CREATE TABLE IF NOT EXISTS Push (UserID INTEGER PRIMARY KEY, Registration TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS ViewCount (Name TEXT PRIMARY KEY, Views INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS ClientReport (
  ID INTEGER PRIMARY KEY AUTOINCREMENT, UserID INTEGER NOT NULL, Line TEXT NOT NULL, Date TEXT NOT NULL
);
COMMIT;
`;
