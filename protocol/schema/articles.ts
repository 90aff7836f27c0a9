import { table } from './table';

/** Tipsters' articles, the choices for racing notes, and the finesse alerts. */
export const ARTICLES = {
  RacePredictionArticleText: table(
    'RacePredictionArticleText',
    `
    RaceID INTEGER
    Tipster INTEGER                 -- below 50 professionals, 50 to 99 journals, from 100 the others
    TipsterName TEXT
    TipsterName_ZH_CN TEXT
    TipsterName_EN TEXT
    Text TEXT
    Text_ZH_CN TEXT
    Description TEXT
    Description_ZH_CN TEXT
    DayText TEXT                    -- what the tipster says of the whole meeting
    DayText_ZH_CN TEXT
    Top INTEGER                     -- 1 marks a key race
    Horse1..4 INTEGER
    VideoUrl TEXT
    VideoLength INTEGER             -- seconds
    TipsterOrder INTEGER
    `,
    { indexes: ['RaceID, Tipster'] },
  ),

  TipsterGroup: table(
    'TipsterGroup',
    `
    Tipster INTEGER PRIMARY KEY     -- the first id of the group: 1, 50 or 100
    Description TEXT
    Description_ZH_CN TEXT
    `,
  ),

  NotesType: table('NotesType', 'ID INTEGER PRIMARY KEY \n Type TEXT'),
  NotesOption: table(
    'NotesOption',
    'ID INTEGER PRIMARY KEY \n NotesTypeID INTEGER \n MsgID INTEGER \n Category INTEGER -- 0 pro, 1 con',
    { indexes: ['NotesTypeID'] },
  ),

  RaceHorseAlert: table(
    'RaceHorseAlert',
    `
    ID INTEGER PRIMARY KEY
    RaceID INTEGER
    RaceHorseID INTEGER
    HorseID INTEGER
    AlertID INTEGER
    Score INTEGER
    Action INTEGER
    PastRaceID INTEGER
    Option1RawMsg TEXT
    Option2RawMsg TEXT
    Option3RawMsg TEXT
    Option4RawMsg TEXT
    Option5RawMsg TEXT
    Option6RawMsg TEXT
    Option7RawMsg TEXT
    Option8RawMsg TEXT
    Option9RawMsg TEXT
    Option1MsgID INTEGER
    Option2MsgID INTEGER
    Option3MsgID INTEGER
    Option4MsgID INTEGER
    Option5MsgID INTEGER
    `,
    { indexes: ['RaceID, RaceHorseID', 'RaceHorseID'] },
  ),

  RaceHorseAlertGrade: table(
    'RaceHorseAlertGrade',
    `
    RaceID INTEGER
    HorseID INTEGER
    AlertHorseGrade INTEGER         -- 0 none, 1 A to 4 D
    AlertJockeyTrainerGrade INTEGER
    AlertTrackworkGrade INTEGER
    AlertRaceGrade INTEGER
    AlertRunGrade INTEGER
    AlertTotalGrade INTEGER
    AlertTotalScore INTEGER
    `,
    { constraints: ['PRIMARY KEY (RaceID, HorseID)'] },
  ),

  AlertDefinition: table(
    'AlertDefinition',
    `
    AlertID INTEGER PRIMARY KEY
    AlertGroup INTEGER
    AlertType TEXT                  -- "Pro", "Con" or "Neutral"
    AlertMsgID INTEGER              -- template with {{param0}} to {{param2}}
    DetailMsgID INTEGER             -- template with {{param0}} to {{param8}}
    `,
  ),
};
