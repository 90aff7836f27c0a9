import { RACING_TABLES, type Table } from '#protocol/schema/index';
import { jockeyAbbrOf, jockeyNameOf, textOf, trainerAbbrOf, trainerNameOf } from './names';
import { HORSES_WITH_RACING_ALERT } from './racing-alerts';

/** The race itself, with what its header shows. Binds the race. */
export function SQL_RACE_CARD(): string {
  return `
    SELECT Race.ID AS RaceID, RaceNum, RaceDateTime, DATE(RaceDateTime) AS RaceDate,
      strftime('%H:%M', RaceDateTime) AS RaceTime, Class, RaceClass, Track, Track AS RaceTrack, RaceDistance,
      RaceCourse, KeyRace, ${textOf('Race.RaceNameMsgID')} AS RaceTitle, TrackCondition, CleggHammerReading,
      PenetrometerReading, Censored,
      EXISTS (SELECT 1 FROM SpeedArticle WHERE SpeedArticle.RaceID = Race.ID) AS HasSpeedArticle,
      EXISTS (SELECT 1 FROM RaceHorse WHERE RaceHorse.RaceID = Race.ID AND FinishPlace = 1) AS IsRaceEnded,
      EXISTS (SELECT 1 FROM Dividend WHERE Dividend.RaceID = Race.ID AND Pool = 1) AS HasDividends
    FROM Race WHERE Race.ID = ?`;
}

/** Runners and reserves of a race, reserves last. Binds the race. */
export const SQL_RACE_CARD_HORSES = () => cardHorses(RACING_TABLES.RaceHorse, 'RaceID', 'Runner.RaceID = ?');

/** Those whose number went to another runner. Binds the race. */
export const SQL_SCRATCHED_RACE_CARD_HORSES = () =>
  cardHorses(RACING_TABLES.RaceHorseReplaced, 'RaceID', 'Runner.RaceID = ?');

/** Binds the start and the end of the day and the race number. */
export const SQL_ENTRY_CARD = () =>
  cardHorses(
    RACING_TABLES.EntryHorse,
    'EntryID',
    'Runner.EntryID = (SELECT ID FROM Entry WHERE RaceDateTime BETWEEN ? AND ? AND RaceNum = ?)',
  );

/** The race of an entry card. Binds the entry. */
export const SQL_ENTRY_CARD_RACE = () => `
  SELECT ID AS RaceID, RaceNum, RaceDateTime, DATE(RaceDateTime) AS RaceDate,
    strftime('%H:%M', RaceDateTime) AS RaceTime, Class, RaceClass, Track, Track AS RaceTrack, RaceDistance,
    RaceCourse, ${textOf('Entry.RaceNameMsgID')} AS RaceTitle
  FROM Entry WHERE ID = ?`;

/** What is known of a runner before its race. */
// prettier-ignore
const RUNNER_COLUMNS = [
  'HorseNum', 'StandByOrder', 'FinishPlace', 'Scratched', 'Draw', 'Weight', 'Allowance', 'HorseRating',
  'HorseWeight', 'HorseGear', 'Priority', 'Preference', 'Trump', 'Extension', 'ClassChange', 'IsChangeJockey',
  'IsReplaced', 'Bonus', 'BonusImportType AS ImportType', 'JockeyID', 'TrainerID', 'IsPace', 'IsOffPace',
  'IsCloser',
];

function cardHorses(table: Table, card: string, condition: string): string {
  const columns = RUNNER_COLUMNS.map((column) => {
    const [name, , alias = name] = column.split(' ');
    return `${table.columns.some((one) => one.name === name) ? `Runner.${name}` : defaultOf(name!)} AS ${alias}`;
  });
  return `
    SELECT Runner.ID AS RaceHorseID, Runner.${card} AS RaceID, Runner.HorseID, ${columns.join(', ')},
      Horse.Code, Horse.DateOfBirth, Horse.RaceColour,
      ${textOf('Horse.HorseNameMsgID')} AS HorseName,
      ${jockeyNameOf('Runner.JockeyID')} AS JockeyName, ${jockeyAbbrOf('Runner.JockeyID')} AS JockeyNameAbbv,
      ${trainerNameOf('Runner.TrainerID')} AS TrainerName, ${trainerAbbrOf('Runner.TrainerID')} AS TrainerNameAbbv,
      Runner.HorseID IN (${HORSES_WITH_RACING_ALERT}) AS HasRacingAlert,
      coalesce(Grade.AlertTotalGrade, 0) AS AlertTotalGrade, Grade.AlertTotalScore AS FinesseTotalScore
    FROM ${table.name} Runner
    JOIN Horse ON Horse.ID = Runner.HorseID
    LEFT JOIN RaceHorseAlertGrade Grade ON Grade.RaceID = Runner.${card} AND Grade.HorseID = Runner.HorseID
    WHERE ${condition}
    ORDER BY HorseNum < 0, ABS(HorseNum)`;
}

/** Entries and replaced runners have fewer columns than runners: the others read as on a new runner. */
function defaultOf(name: string): string {
  const column = RACING_TABLES.RaceHorse.columns.find((one) => one.name === name);
  return /DEFAULT (\S+)/.exec(column?.definition ?? '')?.[1] ?? 'NULL';
}

/** How many tipsters picked each runner, and how many there are. Binds the race. */
export const SQL_PICKS_OF_RACE = `
  SELECT HorseNum, COUNT(DISTINCT Tipster) AS Picks,
    (SELECT COUNT(DISTINCT Tipster) FROM RacePredictionArticleText WHERE RaceID = RaceHorse.RaceID) AS Tipsters
  FROM RaceHorse JOIN RacePredictionArticleText Article
    ON Article.RaceID = RaceHorse.RaceID AND HorseNum IN (Horse1, Horse2, Horse3, Horse4)
  WHERE RaceHorse.RaceID = ? GROUP BY HorseNum`;
