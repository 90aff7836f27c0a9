import { RACING_TABLES } from '#protocol/schema/index';
import { jockeyAbbrOf, jockeyNameOf, textOf, trainerAbbrOf, trainerNameOf } from './names';
import { HORSES_WITH_RACING_ALERT } from './racing-alerts';

/** Binds the start and the end of the day and the race number. */
export const SQL_ENTRY_CARD = () =>
  cardHorses(
    'EntryHorse',
    'Runner.EntryID = (SELECT ID FROM Entry WHERE RaceDateTime BETWEEN ? AND ? AND RaceNum = ?)',
  );

/** What is known of a runner before its race, and its final odds. */
// prettier-ignore
const RUNNER_COLUMNS = [
  'HorseNum', 'StandByOrder', 'FinishPlace', 'Scratched', 'Draw', 'Weight', 'Allowance', 'HorseRating',
  'HorseWeight', 'HorseGear', 'Priority', 'Preference', 'Trump', 'Extension', 'ClassChange', 'IsChangeJockey',
  'IsReplaced', 'Bonus', 'BonusImportType AS ImportType', 'JockeyID', 'TrainerID', 'IsPace', 'IsOffPace',
  'IsCloser', 'WinningOdds',
];

/** Runners and reserves, reserves last: of a race, those whose number went to another, or of an entry. */
export function cardHorses(
  runners: 'RaceHorse' | 'RaceHorseReplaced' | 'EntryHorse',
  condition: string,
): string {
  const table = RACING_TABLES[runners];
  const card = runners === 'EntryHorse' ? 'EntryID' : 'RaceID';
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
      coalesce(Grade.AlertTotalGrade, 0) AS AlertTotalGrade
    FROM ${runners} Runner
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
