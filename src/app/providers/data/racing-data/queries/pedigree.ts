/*
 * Reads a horse's origin, its owner's other horses, its ancestors and major victories, and gathers
 * these with the pedigree table and the points helpers into one object bound to a database.
 * Ancestors come from one recursive query whose flat, numbered rows familyTree assembles into
 * nested objects; getSire and getDam differ in the side they start from, and the sire gets facts
 * about its offspring besides. Statements with translated names are built anew at each call.
 */
import {
  type MajorVictory,
  type Mare,
  type NamedHorse,
  type PedigreeHorseInfo,
  type Sire,
  type Stallion,
} from '#app/model/pedigree';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { textOf } from '#app/util/constants/sql/names';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';
import {
  getHorsePedigreeTable,
  getHorsePedigreeTableQuery,
  pedigreeQueryFilter,
  pedigreeTable,
} from './pedigree-table';
import {
  calculateHorsePoints,
  calculatePercentagePerColumn,
  calculateTotalPerColumn,
  sumOfOtherRaceDistances,
} from './result-points';

/** Where a horse comes from, and what its relatives did. */
export const pedigree = (db: Db) => ({
  ...bind(db, {
    getPedigreeHorseInfo,
    getSameOwnerHorses,
    getSire,
    getDam,
    getMajorVictory,
    getHorsePedigreeTable,
  }),
  getHorsePedigreeTableQuery,
  pedigreeTable,
  pedigreeQueryFilter,
  calculateHorsePoints,
  calculateTotalPerColumn,
  calculatePercentagePerColumn,
  sumOfOtherRaceDistances,
});

/**
 * Needs two queries in turn, because the owner's ID comes from the horse's row; a horse that is
 * not found gives null before the second. Role 0 fills OwnerManger and role 1 OwnerMember, each in
 * the order of OWNERS. This takes a Db and not just a Sql because the track affinity goes through
 * the translator.
 */
export async function getPedigreeHorseInfo(db: Db, horseId: number): Promise<PedigreeHorseInfo | null> {
  const info = await getRow<PedigreeHorseInfo & { Owner: number }>(db, HORSE_INFO(), [horseId]);
  if (!info) return null;
  const people = await getRows<{ Role: number; Name: string }>(db, OWNERS(), [info.Owner]);
  const inRole = (role: number) => people.filter(({ Role }) => Role === role).map(({ Name }) => Name);
  const surface = info.PedigreeTrackAffnity;
  return {
    ...info,
    PedigreeTrackAffnity: surface ? db.translator.instant(surface) : '',
    OwnerManger: inRole(0),
    OwnerMember: inRole(1),
  };
}

/** The best that are in training first. */
export function getSameOwnerHorses(sql: Sql, horseId: number): Promise<NamedHorse[]> {
  return getRows(sql, SAME_OWNER(), [horseId]);
}

/** With two generations above it. */
export async function getSire(sql: Sql, horseId: number): Promise<Sire | null> {
  // Neither query depends on the other's result, so both are started together.
  const [sire, facts] = await Promise.all([
    familyTree<Stallion>(sql, 'Sire', horseId),
    getRow<object>(sql, OFFSPRING, [horseId]),
  ]);
  // Without a sire the result is null, whatever the facts are. If only the facts are absent,
  // spreading them adds nothing and the tree stands alone.
  return sire && ({ ...sire, ...facts } as Sire);
}

export function getDam(sql: Sql, horseId: number): Promise<Mare | null> {
  return familyTree(sql, 'Dam', horseId);
}

/** Of its sire, the greatest first. */
export function getMajorVictory(sql: Sql, horseId: number): Promise<MajorVictory[]> {
  // The first sort key is 0 for levels from 1 up and 1 for those below, so levels 0, 3 and 1 come
  // out as 1, 3, 0.
  const statement = `SELECT ${textOf('TopRaceNameMsgID')} AS TopRaceName, GroupLevel FROM MajorVictory
    WHERE HorseID = ? ORDER BY GroupLevel < 1, GroupLevel, Seq`;
  return getRows(sql, statement, [horseId]);
}

/** A parent and its own: the one at place n has its sire at 2n and its dam at 2n + 1. */
async function familyTree<T>(sql: Sql, side: 'Sire' | 'Dam', horseId: number): Promise<T | null> {
  // Each ancestor at a place below 4 is joined to the two values of IsDam and so yields two rows:
  // place 3 gives its sire at 6 and its dam at 7. That ends the line at place 7, at most seven
  // rows. An ID that is missing from Ancestor drops out in the last join. The side is part of a
  // column name, which cannot be bound; its type admits just two words.
  const statement = `
    WITH RECURSIVE Line(Place, ID) AS (
      SELECT 1, ${side}ID FROM Horse WHERE ID = ?
      UNION ALL
      SELECT 2 * Place + IsDam, iif(IsDam, DamID, SireID) FROM Line
      JOIN Ancestor ON Ancestor.ID = Line.ID
      CROSS JOIN (SELECT 0 AS IsDam UNION ALL SELECT 1) WHERE Place < 4)
    SELECT Place, Line.ID, ${textOf('NameMsgID')} AS Name, Country, YearOfBirth
    FROM Line JOIN Ancestor ON Ancestor.ID = Line.ID ORDER BY Place DESC`;
  const places: Record<number, object> = {};
  // The oldest first, so that each finds its parents.
  for (const { Place, ID, ...facts } of await getRows<{ Place: number; ID: number }>(sql, statement, [
    horseId,
  ])) {
    // Above place 1 an odd number means a dam. Place 1 is odd as well but may be either, so there
    // the side decides.
    const isDam = Place === 1 ? side === 'Dam' : Place % 2 === 1;
    // Places 4 to 7 look for 8 to 15, which are never filled, so their Sire and Dam stay
    // undefined, as they do for an unknown parent.
    const [Sire, Dam] = [places[2 * Place], places[2 * Place + 1]];
    places[Place] = { [isDam ? 'DamID' : 'SireID']: ID, ...facts, Sire, Dam };
  }
  return (places[1] as T | undefined) ?? null;
}

// Functions, because the names are in the language of the moment.

const HORSE_INFO = () => `
  SELECT OwnerNameMsgID AS Owner, ${textOf('CountryOfOriginMsgID')} AS CountryOfOrigin,
    ${textOf('HorseColourMsgID')} AS HorseColour, ImportType, PedigreeGrowthRaw, PedigreeMinDistance,
    PedigreeMaxDistance, PedigreeTrackAffnity, coalesce(YearlingPrice, -1) AS YearlingPrice,
    coalesce(TwoYearOldPrice, -1) AS TwoYearOldPrice, coalesce(AuctionPrice, -1) AS AuctionPrice,
    ${textOf('OwnerNameMsgID')} AS OwnerName, ${textOf('OverseasInfoMsgID')} AS OverseasInfo
  FROM Horse WHERE ID = ?`;

const OWNERS = () => `
  SELECT Role, ${textOf('NameMsgID')} AS Name FROM OwnerPerson WHERE OwnerNameMsgID = ? ORDER BY Role, Seq`;

/**
 * A rating of -1 is returned as null, but the sort uses the stored value, so unrated horses come
 * last among those in training and again among the retired. HasFormRecords looks at the latest
 * race by date: 1 if the horse was not scratched from it, 0 if it was or if it has no race.
 */
const SAME_OWNER = () => `
  SELECT Other.ID AS HorseID, ${textOf('Other.HorseNameMsgID')} AS HorseName,
    nullif(Other.HorseRating, -1) AS HorseRating, Other.Retired,
    coalesce((SELECT Scratched = 0 FROM RaceHorse JOIN Race ON Race.ID = RaceID
      WHERE HorseID = Other.ID ORDER BY RaceDateTime DESC LIMIT 1), 0) AS HasFormRecords
  FROM Horse JOIN Horse Other ON Other.OwnerNameMsgID = Horse.OwnerNameMsgID AND Other.ID <> Horse.ID
  WHERE Horse.ID = ? ORDER BY Other.Retired > 0, Other.HorseRating DESC, Other.ID`;

/**
 * No text in here depends on the language, so unlike its neighbours it can be a constant.
 */
const OFFSPRING = `
  SELECT G1Winners, StakeWinners, SiblingBestDistanceMin, SiblingBestDistanceMax, SiblingBestDistanceWinnerPercent
  FROM Horse JOIN Ancestor ON Ancestor.ID = Horse.SireID WHERE Horse.ID = ?`;
