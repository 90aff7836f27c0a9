import { PEDIGREE_COLUMNS } from '../pedigree-counts';
import { table, type Table } from './table';

/** How often the offspring of an ancestor won, came second, third or nowhere. */
const pedigreeResult = (name: string): Table =>
  table(
    name,
    `
    HorseID INTEGER
    HorseNameMsgID INTEGER
    SireID INTEGER
    DamID INTEGER
    RaceCourse INTEGER              -- kind of track: Sha Tin turf 0, Happy Valley turf 1, all-weather 2
    HorseRating INTEGER
    Retired INTEGER
    ${PEDIGREE_COLUMNS.map((column) => `${column} INTEGER DEFAULT 0`).join('\n')}
    `,
    { indexes: ['SireID, DamID, RaceCourse', 'DamID, RaceCourse', 'HorseID'] },
  );

/** Horses with their pedigree, training and record abroad, and the people around them. */
export const HORSES = {
  Horse: table(
    'Horse',
    `
    ID INTEGER PRIMARY KEY
    Code TEXT
    HorseNameMsgID INTEGER
    DateOfBirth TEXT
    Sex INTEGER
    HorseColourMsgID INTEGER
    CountryOfOriginMsgID INTEGER
    CountryOfOriginAbbvMsgID INTEGER
    ImportType TEXT
    RaceColour TEXT                 -- the silks, a small picture as Base64
    HorseRating INTEGER
    LowestRating INTEGER
    HighestRating INTEGER
    Retired INTEGER DEFAULT 0
    TrainerID INTEGER
    SireID INTEGER
    DamID INTEGER
    PedigreeMinDistance INTEGER
    PedigreeMaxDistance INTEGER
    PedigreeGrowthRaw INTEGER
    PedigreeTrackAffnity TEXT       -- key of the surface
    SiblingBestDistanceMin INTEGER
    SiblingBestDistanceMax INTEGER
    SiblingBestDistanceWinnerPercent INTEGER
    YearlingPrice INTEGER DEFAULT -1
    TwoYearOldPrice INTEGER DEFAULT -1
    AuctionPrice INTEGER DEFAULT -1
    OwnerNameMsgID INTEGER
    OverseasInfoMsgID INTEGER
    `,
    { indexes: ['OwnerNameMsgID', 'SireID', 'DamID'] },
  ),

  OwnerPerson: table(
    'OwnerPerson',
    `
    OwnerNameMsgID INTEGER          -- the syndicate, as on its horses
    Role INTEGER                    -- 0 manager, 1 member
    Seq INTEGER
    NameMsgID INTEGER
    `,
    { constraints: ['PRIMARY KEY (OwnerNameMsgID, Role, Seq)'] },
  ),

  Jockey: table('Jockey', 'ID INTEGER PRIMARY KEY \n JockeyNameMsgID INTEGER \n JockeyNameAbbrMsgID INTEGER'),
  Trainer: table(
    'Trainer',
    'ID INTEGER PRIMARY KEY \n TrainerNameMsgID INTEGER \n TrainerNameAbbrMsgID INTEGER',
  ),

  JockeyTrainerResult: table(
    'JockeyTrainerResult',
    `
    JockeyID INTEGER
    TrainerID INTEGER
    RaceCurrentSeasonCount INTEGER DEFAULT 0
    FirstPosCurrentSeasonCount INTEGER DEFAULT 0
    SecondPosCurrentSeasonCount INTEGER DEFAULT 0
    ThirdPosCurrentSeasonCount INTEGER DEFAULT 0
    `,
    { constraints: ['PRIMARY KEY (JockeyID, TrainerID)'] },
  ),

  HorseInjury: table(
    'HorseInjury',
    'ID INTEGER PRIMARY KEY \n HorseID INTEGER \n InjuryDate TEXT \n MsgID INTEGER \n PassExamDate TEXT',
    { indexes: ['HorseID, InjuryDate'] },
  ),

  TrainerChange: table(
    'TrainerChange',
    'HorseID INTEGER \n ChangeDate TEXT \n FromTrainerID INTEGER \n ToTrainerID INTEGER',
    { indexes: ['HorseID, ChangeDate'] },
  ),

  BarrierTrial: table(
    'BarrierTrial',
    `
    ID INTEGER PRIMARY KEY
    TrialDate TEXT
    RaceCourse INTEGER
    BatchNo INTEGER                 -- from 1 without gaps for each day and course
    Distance INTEGER                -- metres
    IsAllWeather INTEGER
    TrackCondition INTEGER
    SectionTime1..4 INTEGER
    VideoUrl TEXT
    `,
    { indexes: ['TrialDate, RaceCourse, BatchNo'] },
  ),

  BarrierTrialHorse: table(
    'BarrierTrialHorse',
    `
    ID INTEGER PRIMARY KEY
    BarrierTrialID INTEGER
    HorseID INTEGER
    JockeyID INTEGER
    TrainerID INTEGER
    Draw INTEGER
    FinishPlace INTEGER
    RunOrder1..4 INTEGER            -- null after the last call
    LoseLength INTEGER
    FinishTime INTEGER
    HorseGear TEXT
    ResultType INTEGER              -- 0 to be repeated, 1 passed, 2 failed
    RunCommentMsgID INTEGER
    Scratched INTEGER DEFAULT 0
    `,
    { indexes: ['BarrierTrialID', 'HorseID'] },
  ),

  HorseOverseasDetail: table(
    'HorseOverseasDetail',
    `
    ID INTEGER PRIMARY KEY
    HorseID INTEGER
    RaceDateTime TEXT
    FormerName TEXT
    FormerTrainer TEXT
    FormerCountryID INTEGER
    FullCountryMsgID INTEGER
    ShortCountryMsgID INTEGER
    RaceCourseMsgID INTEGER
    RaceNameMsgID INTEGER
    RaceGroup TEXT                  -- "-" when it had none
    RaceDistance INTEGER            -- metres
    TrackConditionMsgID INTEGER
    TotalHorses INTEGER
    Draw INTEGER
    Weight INTEGER
    WeightHandicap INTEGER          -- pounds: above 0 a penalty, below 0 what the jockey's claim took off
    Jockey TEXT
    HorseGear TEXT
    Favourite INTEGER
    Odds INTEGER
    FinishPlace INTEGER
    DeadheatPlace INTEGER           -- the place that the next finisher shares: 1, 2, or 0
    LoseLength INTEGER
    FinishTime INTEGER
    FirstHorseFinishTime INTEGER
    Finisher1Name TEXT
    Finisher2Name TEXT
    Finisher3Name TEXT
    Finisher1CountryMsgID INTEGER
    Finisher2CountryMsgID INTEGER
    Finisher3CountryMsgID INTEGER
    RewardCurrency TEXT
    TotalReward INTEGER
    RewardObtained INTEGER
    RewardObtainedHkd INTEGER
    VideoUrl TEXT
    `,
    { indexes: ['HorseID, RaceDateTime'] },
  ),

  Ancestor: table(
    'Ancestor',
    `
    ID INTEGER PRIMARY KEY
    NameMsgID INTEGER
    Country TEXT
    YearOfBirth INTEGER
    SireID INTEGER
    DamID INTEGER
    G1Winners INTEGER
    StakeWinners INTEGER
    `,
  ),

  MajorVictory: table(
    'MajorVictory',
    'HorseID INTEGER \n Seq INTEGER \n TopRaceNameMsgID INTEGER \n GroupLevel INTEGER',
    { indexes: ['HorseID'] },
  ),

  SireDamResult: pedigreeResult('SireDamResult'),
  GrandSireDamResult: pedigreeResult('GrandSireDamResult'),
  GreatGrandSireDamResult: pedigreeResult('GreatGrandSireDamResult'),
};

/** The daily training records; the trackwork file holds older rows in the same form. */
export const TRACKWORK = table(
  'Trackwork',
  `
  ID INTEGER PRIMARY KEY
  HorseID INTEGER
  WorkoutDate TEXT
  WorkoutDisplayType TEXT           -- "Trotting", "Swimming", "BarrierTrial", "Gallop", "Race", ...
  WorkoutTypeID INTEGER
  WorkoutTrackID INTEGER
  WorkoutTrack TEXT
  JockeyName TEXT
  JockeyAbbrName TEXT
  HorseGearMatch TEXT               -- every code between two "/"
  TrackworkSectionTime1..4 INTEGER  -- of a gallop; on a race row the first is the distance in metres
  TrackworkCumulativeTime INTEGER   -- of a gallop; on a race row the race number
  HorseAcc1 TEXT
  HorseAcc2 TEXT
  BarrierTrialID INTEGER
  BatchNo INTEGER
  BtRaceCourse TEXT
  TrialDistance INTEGER
  RaceID INTEGER
  RaceCourse INTEGER
  Scratched INTEGER DEFAULT 0
  IsFoul INTEGER DEFAULT 0
  IsExtracted INTEGER DEFAULT 0     -- written by the extraction job, which may replace it
  `,
  { indexes: ['HorseID, WorkoutDate'] },
);
