import { table } from './table';

/** Races, their runners and what is published about them. */
export const RACES = {
  Race: table(
    'Race',
    `
    ID INTEGER PRIMARY KEY          -- consecutive within a meeting: the next race has the next id
    RaceNum INTEGER
    RaceDateTime TEXT
    Season INTEGER                  -- 0 is 2015/16
    Class INTEGER
    RaceClass INTEGER               -- 1 to 5; 99 marks griffins
    Track INTEGER
    RaceDistance INTEGER            -- code of course and distance
    RaceCourse INTEGER
    KeyRace INTEGER DEFAULT 0
    FinishPhoto TEXT                -- names joined by ","
    RunningPosPhoto TEXT
    TrackCondition INTEGER
    PenetrometerReading TEXT
    CleggHammerReading TEXT
    SeasonRaceNum INTEGER
    Censored INTEGER DEFAULT 0      -- above 0: the race was voided
    RaceNameMsgID INTEGER
    RaceCommentMsgID INTEGER
    SectionTime1..6 INTEGER         -- the leader's; null where the race has no such section
    CumulativeTime1..6 INTEGER
    PaceColour INTEGER
    First1HorseID INTEGER           -- the second id of a place is set only on a dead heat
    First2HorseID INTEGER
    Second1HorseID INTEGER
    Second2HorseID INTEGER
    Third1HorseID INTEGER
    Third2HorseID INTEGER
    ProgrammeVideos INTEGER DEFAULT 0 -- what the authority shows of it: 1 early, 2 in English, 4 bankers, 8 trials
    `,
    { indexes: ['RaceDateTime', 'Season, RaceDistance'] },
  ),

  Entry: table(
    'Entry',
    `
    ID INTEGER PRIMARY KEY          -- never the id of a race
    RaceNum INTEGER
    Class INTEGER
    RaceClass INTEGER
    Track INTEGER
    RaceDistance INTEGER
    RaceCourse INTEGER
    RaceDateTime TEXT
    RaceNameMsgID INTEGER
    `,
    { indexes: ['RaceDateTime'] },
  ),

  RaceHorse: table(
    'RaceHorse',
    `
    ID INTEGER PRIMARY KEY
    RaceID INTEGER
    HorseID INTEGER
    HorseNum INTEGER                -- negative for a reserve
    StandByOrder INTEGER
    FinishPlace INTEGER             -- a place, or why there is none: see placing.ts
    Scratched INTEGER DEFAULT 0
    TrackworkRating INTEGER
    JockeyID INTEGER
    TrainerID INTEGER
    OldJockeyID INTEGER
    Draw INTEGER
    Weight INTEGER
    Allowance INTEGER DEFAULT 0
    HorseRating INTEGER
    HorseWeight INTEGER
    HorseGear TEXT                  -- codes joined by "/"
    RunOrder1..6 INTEGER DEFAULT -1 -- -1 where there is no such call
    LoseLength INTEGER              -- hundredths of a length; 9999 none
    SelfSectionTime1..6 INTEGER     -- -1 in the first when the horse has none
    SelfCumulativeTime3..6 INTEGER
    PaceColour INTEGER
    RaceHorseFastestLastSection INTEGER DEFAULT 0
    WinningOdds INTEGER
    WinningOddsColour INTEGER
    Last5MinWinningOdds INTEGER
    PrevNightWinningOdds INTEGER
    RunCommentsMsgID INTEGER
    ShortCommentMsgID INTEGER
    RaceIncidentMsgID INTEGER
    Priority INTEGER DEFAULT 0
    Preference INTEGER DEFAULT 0
    Trump INTEGER DEFAULT 0
    Extension INTEGER DEFAULT 0
    ClassChange INTEGER DEFAULT 0
    IsChangeJockey INTEGER DEFAULT 0
    IsReplaced INTEGER DEFAULT 0
    Bonus INTEGER DEFAULT 0
    BonusImportType INTEGER         -- 1 to 3, which bonus it is; Horse.ImportType is the text on the card
    IsPace INTEGER DEFAULT 0
    IsOffPace INTEGER DEFAULT 0
    IsCloser INTEGER DEFAULT 0
    `,
    {
      indexes: [
        'RaceID, HorseNum',
        'HorseID, RaceID',
        'JockeyID, FinishPlace, RaceID',
        'TrainerID, FinishPlace, RaceID',
      ],
    },
  ),

  RaceHorseReplaced: table(
    'RaceHorseReplaced',
    `
    ID INTEGER PRIMARY KEY
    RaceID INTEGER
    HorseID INTEGER
    HorseNum INTEGER
    JockeyID INTEGER
    TrainerID INTEGER
    Draw INTEGER
    Weight INTEGER
    HorseRating INTEGER
    HorseWeight INTEGER
    `,
    { indexes: ['RaceID'] },
  ),

  EntryHorse: table(
    'EntryHorse',
    `
    ID INTEGER PRIMARY KEY
    EntryID INTEGER
    HorseID INTEGER
    HorseNum INTEGER
    JockeyID INTEGER
    TrainerID INTEGER
    Weight INTEGER
    HorseRating INTEGER
    HorseGear TEXT
    Priority INTEGER DEFAULT 0
    Preference INTEGER DEFAULT 0
    Trump INTEGER DEFAULT 0
    ClassChange INTEGER DEFAULT 0
    StandByOrder INTEGER
    `,
    { indexes: ['EntryID, HorseNum', 'HorseID'] },
  ),

  Dividend: table(
    'Dividend',
    `
    RaceID INTEGER
    Pool INTEGER
    Seq INTEGER
    Combination TEXT
    Amount INTEGER                  -- tenths of a dollar for $10; null when nobody won
    `,
    { constraints: ['PRIMARY KEY (RaceID, Pool, Seq)'] },
  ),

  RaceChange: table('RaceChange', 'ID INTEGER PRIMARY KEY \n RaceID INTEGER \n ChangeMsgID INTEGER', {
    indexes: ['RaceID'],
  }),

  JockeySuspension: table(
    'JockeySuspension',
    'ID INTEGER PRIMARY KEY \n RaceID INTEGER \n SuspensionType TEXT \n JockeyID INTEGER',
    { indexes: ['RaceID'] },
  ),

  StandardTime: table(
    'StandardTime',
    'RaceDistance INTEGER \n RaceClass INTEGER \n StandardTime INTEGER -- hundredths; -1 none',
    { constraints: ['PRIMARY KEY (RaceDistance, RaceClass)'] },
  ),

  SpeedArticle: table(
    'SpeedArticle',
    `
    RaceID INTEGER PRIMARY KEY
    ImgUrl TEXT                     -- path on the app's server; its fifth "-"-separated piece is the race number
    TextMsgID INTEGER
    `,
  ),
};
