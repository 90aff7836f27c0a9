import { horseNameOf, jockeyAbbrOf, jockeyNameOf, textOf, trainerAbbrOf } from './names';

/** On whose card the horses stand: the columns are the runners' card and the card's table. */
const CARDS = {
  race: ['RaceHorse', 'RaceID', 'Race'],
  scratched: ['RaceHorseReplaced', 'RaceID', 'Race'],
  entry: ['EntryHorse', 'EntryID', 'Entry'],
} as const;

export type CardKind = keyof typeof CARDS;

const PLACED = ['First1', 'First2', 'Second1', 'Second2', 'Third1', 'Third2'];
const numbered = (name: string, to: number) => Array.from({ length: to }, (_, i) => `${name}${i + 1}`);

/**
 * The last race and the last barrier trial that each horse of a card ran before it, so up to two rows a horse.
 * `IsRaceHistory` tells them apart; the distance of a trial is in metres. Binds the card.
 */
export function SQL_LAST_RUNS(kind: CardKind): string {
  const [runners, key, card] = CARDS[kind];
  return `
    WITH Runner AS (
      SELECT HorseID, RaceDateTime AS Start FROM ${runners} JOIN ${card} ON ${card}.ID = ${key} WHERE ${card}.ID = ?
    ), Run AS (${LAST_RACE} UNION ALL ${LAST_TRIAL})
    SELECT Run.*,
      ${jockeyNameOf('Run.JockeyID')} AS LastJockeyFullName, ${jockeyAbbrOf('Run.JockeyID')} AS LastJockeyAbbv,
      ${trainerAbbrOf('Run.TrainerID')} AS TrainerNameAbbv,
      ${textOf('Run.CommentMsgID')} AS RawComment, ${textOf('Run.ShortCommentMsgID')} AS ShortComment,
      ${PLACED.map((place) => `${horseNameOf(`Run.${place}HorseID`)} AS ${place}HorseName`).join(', ')}
    FROM Run`;
}

// From 22 on the horse was withdrawn, and with 19 it took no part.
const LAST_RACE = `
  SELECT 1 AS IsRaceHistory, Past.HorseID, RaceDateTime AS RunDateTime, RaceCourse, Track, RaceDistance, Censored,
    Scratched, JockeyID, TrainerID, Weight, HorseRating, HorseWeight, Draw, LoseLength,
    ${numbered('RunOrder', 6).join(', ')}, PrevNightWinningOdds, Last5MinWinningOdds, WinningOdds,
    WinningOddsColour, RunCommentsMsgID AS CommentMsgID, ShortCommentMsgID,
    ${PLACED.map((place) => `${place}HorseID`).join(', ')}
  FROM Runner
  JOIN RaceHorse Past ON Past.ID = (
    SELECT One.ID FROM RaceHorse One JOIN Race ON Race.ID = One.RaceID
    WHERE One.HorseID = Runner.HorseID AND RaceDateTime < Start AND Scratched = 0
      AND (FinishPlace < 22 AND FinishPlace <> 19 OR Censored > 0)
    ORDER BY RaceDateTime DESC LIMIT 1)
  JOIN Race ON Race.ID = Past.RaceID`;

const placedInTrial = PLACED.map((name, i) => {
  const place = Math.floor(i / 2) + 1;
  return `(SELECT HorseID FROM BarrierTrialHorse Placed WHERE Placed.BarrierTrialID = Trial.ID
    AND Placed.FinishPlace = ${place} ORDER BY Placed.ID LIMIT 1 OFFSET ${i % 2}) AS ${name}HorseID`;
});

const LAST_TRIAL = `
  SELECT 0, Past.HorseID, TrialDate, RaceCourse, CASE WHEN IsAllWeather THEN 0 END, Distance, 0,
    Scratched, JockeyID, TrainerID, NULL, NULL, NULL, Draw, LoseLength,
    ${numbered('RunOrder', 4).join(', ')}, NULL, NULL, NULL, NULL, NULL,
    NULL, RunCommentMsgID, NULL,
    ${placedInTrial.join(', ')}
  FROM Runner
  JOIN BarrierTrialHorse Past ON Past.ID = (
    SELECT One.ID FROM BarrierTrialHorse One JOIN BarrierTrial ON BarrierTrial.ID = One.BarrierTrialID
    WHERE One.HorseID = Runner.HorseID AND TrialDate < Start AND Scratched = 0
    ORDER BY TrialDate DESC LIMIT 1)
  JOIN BarrierTrial Trial ON Trial.ID = Past.BarrierTrialID`;
