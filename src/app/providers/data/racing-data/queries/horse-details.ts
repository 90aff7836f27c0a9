import { type HorseHeader } from '#app/model/horse-header';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { textOf } from '#app/util/constants/sql/names';
import { raceNow, raceToday } from '#app/util/helpers/clock';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { bind, type Db, getRow } from '#app/providers/data/connection/query';
import { getEnteredHorse, getReplacedRunners, getRunner, showRating } from './card-horses';
import { getInfoForInjuryTab, PEDIGREE_DISTANCE } from './horse-summaries';
import { isKnown } from './known-results';
import { lastStartOf } from './last-runs';
import { hasNote, isNotedForHorse } from './noted-side';
import { BEHIND, STARTED } from './statistics-row';

/** One horse in one race, as the head of its page shows it. */
export const horseDetails = (db: Db) => bind(db, { getHorseDetailHeader, getEntryHorseDetailHeader });

/** Of a runner, a reserve, or a horse that gave its number to another; null when it is none of them. */
export async function getHorseDetailHeader(
  db: Db,
  raceId: number,
  horseId: number,
): Promise<HorseHeader | null> {
  const facts = getFacts(db, 'Race', raceId, horseId);
  const runner = await getRunner(db, raceId, horseId);
  return withFacts(db, runner ?? (await getReplacedRunners(db, raceId, horseId))[0], await facts);
}

/** Of a horse in an entry of the coming meeting. */
export async function getEntryHorseDetailHeader(
  db: Db,
  entryId: number,
  horseId: number,
): Promise<HorseHeader | null> {
  const facts = getFacts(db, 'Entry', entryId, horseId);
  const [horse] = await getEnteredHorse(db, entryId, horseId);
  return withFacts(db, horse, await facts);
}

/** What the head of the page has beyond the row of the card. */
type Facts = Omit<HorseHeader, keyof RaceCardHorse> & {
  /** 1 when a later meeting has taken the place of the race's own. */
  IsPast: number;
  /** Its body weight in the last race. */
  LastHorseWeight: number | null;
};

async function getFacts(db: Db, card: 'Race' | 'Entry', cardId: number, horseId: number): Promise<Facts> {
  const [horse, record, LastInjuryDaysBetween] = await Promise.all([
    getRow<Facts>(db, horseOn(db, card), [cardId, horseId, raceToday()]),
    getRow<Facts>(db, recordUpTo(db, card), [cardId, horseId]),
    getInfoForInjuryTab(db, horseId),
  ]);
  return {
    ...horse!,
    ...record!,
    LastInjuryDaysBetween,
  };
}

/** Into the row itself, which the odds and the user's marks change in place. */
async function withFacts(
  db: Db,
  horse: RaceCardHorse | undefined,
  { IsPast, LastHorseWeight, ...facts }: Facts,
): Promise<HorseHeader | null> {
  if (!horse) return null;
  if (IsPast) await rateToday(db, horse);
  const unchanged = facts.HorseRaceCount ? '+0' : '--';
  // 0 is a weight that has not been declared.
  if (horse.HorseWeight && horse.HorseWeight === LastHorseWeight) horse.HorseWeightDifferent = '+0';
  return Object.assign(horse, facts, { JockeyWeightDifferent: horse.WeightDifferent || unchanged });
}

/** The rating of a former race has passed. */
async function rateToday(db: Db, horse: RaceCardHorse): Promise<void> {
  const statement = `
    SELECT Horse.HorseRating AS Rating, Last.HorseRating AS LastRating
    FROM Horse LEFT JOIN RaceHorse Last ON Last.ID = ${lastStartOf(db, 'Horse.ID', '?2')} WHERE Horse.ID = ?1`;
  const ratings = await getRow<Record<'Rating' | 'LastRating', number | null>>(db, statement, [
    horse.HorseID,
    raceNow(),
  ]);
  showRating(horse, ratings!.Rating, ratings!.LastRating);
}

/** The latest meeting counts until the next one has runners: its horses are still looked up. */
const CURRENT_DAY = '(SELECT MIN(?3, DATE(MAX(RaceDateTime))) FROM Race)';

/** Those who were withdrawn have one, too, whether or not a reserve has their number. */
const NO_COMING_RACE = `(
  NOT EXISTS (SELECT 1 FROM (
      SELECT RaceID FROM RaceHorse WHERE HorseID = ?2 UNION ALL SELECT RaceID FROM RaceHorseReplaced WHERE HorseID = ?2
    ) JOIN Race ON Race.ID = RaceID WHERE RaceDateTime >= ${CURRENT_DAY})
  AND NOT EXISTS (SELECT 1 FROM EntryHorse JOIN Entry ON Entry.ID = EntryID WHERE HorseID = ?2 AND RaceDateTime >= ?3))`;

const ITS_RUNS = [
  RACING_NOTES_KEY_TYPE.RaceHorse,
  'IN (SELECT ID FROM RaceHorse WHERE HorseID = ?2)',
] as const;

const horseOn = (db: Db, card: string) => `
  SELECT DATE(RaceDateTime) AS RaceDate, RaceDistance, Track AS RaceTrack,
    ${textOf('Horse.HorseColourMsgID')} AS HorseColour, Horse.Sex AS HorseSex,
    ${textOf('Horse.CountryOfOriginAbbvMsgID')} AS CountryOfOriginAbbv, Horse.ImportType AS HorseImportType,
    coalesce(Horse.HighestRating, -1) AS HighestRating, coalesce(Horse.LowestRating, -1) AS LowestRating,
    ${PEDIGREE_DISTANCE} AS PedigreeDistance, ${NO_COMING_RACE} AS NoComingRace,
    Today.RaceDateTime < ${CURRENT_DAY} AS IsPast,
    (SELECT HorseWeight FROM RaceHorse WHERE ID = ${lastStartOf(db, 'Horse.ID', 'Today.RaceDateTime')}) AS LastHorseWeight,
    EXISTS (SELECT 1 FROM HorseOverseasDetail WHERE HorseID = ?2) AS HasRunAbroad,
    ${hasNote(...ITS_RUNS)} AS HasPriorityNPreferenceReminder,
    ${isNotedForHorse(...ITS_RUNS)} AS IsPriorityNPreferenceProsReminder
  FROM ${card} Today JOIN Horse ON Horse.ID = ?2 WHERE Today.ID = ?1`;

const PLACES = ['First', 'Second', 'Third'];

/** Its runs up to the race, which counts as soon as it is over, as in the horse's statistics. */
function recordUpTo(db: Db, card: string): string {
  const counts = [
    ['Horse', '1'],
    ['HorseDistance', 'Race.RaceDistance = Today.RaceDistance'],
  ].flatMap(([name, counted]) => [
    ...PLACES.map(
      (place, i) =>
        `COUNT(CASE WHEN ${counted} AND FinishPlace = ${i + 1} THEN 1 END) AS ${name}${place}PosCount`,
    ),
    `COUNT(CASE WHEN ${counted} AND ${BEHIND} THEN 1 END) AS ${name}LoseCount`,
    `COUNT(CASE WHEN ${counted} THEN 1 END) AS ${name}RaceCount`,
  ]);
  return `
    SELECT ${counts.join(', ')}
    FROM ${card} Today
    CROSS JOIN RaceHorse Past ON Past.HorseID = ?2
    CROSS JOIN Race ON Race.ID = Past.RaceID AND Race.RaceDateTime <= Today.RaceDateTime
    WHERE Today.ID = ?1 AND ${STARTED} AND ${isKnown(db)}`;
}
