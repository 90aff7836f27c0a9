import { table } from './table';

/** Odds as the device keeps them between broadcasts, and the captures of the night before. */
export const ODDS = {
  lastOdds: table(
    'lastOdds',
    `
    RaceNum INTEGER
    Time INTEGER                    -- milliseconds since the epoch
    PoolType INTEGER
    Horse TEXT                      -- "7", or "3-11" for a pair
    Odd INTEGER
    OddChange INTEGER               -- percent
    PrevOdd INTEGER
    Colour INTEGER
    BetMoney INTEGER                -- thousands of dollars
    BetMoney10Min INTEGER
    Prev10MinOdd INTEGER
    OddChange10Min INTEGER
    ColourPrev INTEGER
    ColourPrev10Min INTEGER
    RaceID int(11)                  -- last, because older files have it added
    `,
    { indexes: ['RaceID'] },
  ),

  // Written by position: the order of the columns is part of the form.
  oddsHistory: table(
    'oddsHistory',
    `
    RaceNum INTEGER                 -- index of the race: its number minus one
    PoolSize INTEGER
    Horse TEXT
    Odd INTEGER
    OddChange INTEGER
    PrevOdd INTEGER
    Colour INTEGER
    BetMoney INTEGER
    Time INTEGER
    PoolType INTEGER
    BetMoneyChange INTEGER
    BetMoney10Min INTEGER
    Prev10MinOdd INTEGER
    OddChange10Min INTEGER
    ColourPrev INTEGER
    ColourPrev10Min INTEGER
    `,
    { indexes: ['RaceNum'] },
  ),

  LatestBasicOdds: table('LatestBasicOdds', 'RaceID INTEGER'),
  Odd: table('Odd', 'RaceID INTEGER'),

  // Written by position too.
  OverseasOdds: table(
    'OverseasOdds',
    `
    RaceID INTEGER
    HorseNum INTEGER
    Pool INTEGER                    -- 1 win, 2 place
    MinuteBeforeRace INTEGER        -- steps of 5 seconds: 24 is two minutes
    Ranking INTEGER                 -- 0 to 3
    Version INTEGER
    `,
    { indexes: ['RaceID, MinuteBeforeRace'] },
  ),

  OvernightOdds: table(
    'OvernightOdds',
    `
    RaceID INTEGER
    PoolType INTEGER
    CaptureTime TEXT
    IsKeyCapture INTEGER
    Horse TEXT
    OddValue INTEGER
    BetMoney INTEGER                -- so far, in thousands of dollars
    `,
    { indexes: ['RaceID, PoolType, CaptureTime'] },
  ),

  PoolBetMoney: table(
    'PoolBetMoney',
    `
    RaceID INTEGER
    PoolType INTEGER
    CaptureTime TEXT
    BetMoney INTEGER                -- ten-thousands of dollars
    HotMoney INTEGER                -- dollars
    `,
    { indexes: ['RaceID, PoolType, CaptureTime'] },
  ),

  ChallengePoint: table(
    'ChallengePoint',
    `
    RaceDate TEXT
    JockeyID INTEGER                -- either a jockey or a trainer
    TrainerID INTEGER
    Point INTEGER
    TncOddValue INTEGER
    TncPrevOddValue INTEGER
    `,
    { indexes: ['RaceDate'] },
  ),
};
