/*
 * Tests the pedigree queries against a sample database. The hook picks a horse with many full
 * siblings, and from the trees of getSire and getDam builds three pairs of ancestors, which the
 * tests share. A tab's value serves as the index into those pairs, so their order must match the
 * enum. Some tests read the sample as it is, while others hand pretend a few updates and query
 * through the handle that it passes on.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type PedigreePair } from '#app/model/pedigree';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { HorsePedigreeTab, HorsePedigreeTableType, RaceTrackType } from '#app/util/enums/index';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getDam, getSameOwnerHorses, getSire } from './pedigree';
import { getHorsePedigreeTable, getHorsePedigreeTableQuery } from './pedigree-table';

const { SireAndDam, GrandSireAndGrandDam, GreatGrandSireAndGreatGrandDam } = HorsePedigreeTab;
const { SameSireAndDam, SameSire, SameDam } = HorsePedigreeTableType;

let db: SampleDb;
/** One of many full brothers and sisters, and its pairs of ancestors on the sire's side. */
let horse: number;
let pairs: Required<PedigreePair>[];

beforeAll(async () => {
  db = await openSampleDb();
  // Takes the pair of parents with the most rows, since the ranking test needs more than ten
  // relatives. HorseID is neither grouped nor aggregated, so SQLite may give any child of that
  // pair.
  horse = await valueOf(
    db,
    'SELECT HorseID FROM SireDamResult WHERE RaceCourse = 0 GROUP BY SireID, DamID ORDER BY COUNT(*) DESC LIMIT 1',
  );
  // The tree of getSire reaches two generations above the sire, which is just enough for the third
  // pair, the parents of the sire's sire.
  const [sire, dam] = [(await getSire(db, horse))!, (await getDam(db, horse))!];
  const [grandSire, grandDam] = [sire.Sire!, sire.Dam!];
  pairs = [
    { sire, dam },
    { sire: grandSire, dam: grandDam },
    { sire: grandSire.Sire!, dam: grandSire.Dam! },
  ];
});
afterAll(() => db.dispose());

const request = (tab: HorsePedigreeTab, tableType: HorsePedigreeTableType) => ({
  sireID: pairs[tab]!.sire.SireID,
  damID: pairs[tab]!.dam.DamID,
  tableType,
  selectedRaceTrackType: RaceTrackType.ShaTinTurfTrack,
  selectedHorsePedigreeTab: tab,
  sireAndDam: pairs[0]!,
  grandSireAndDam: pairs[1]!,
});
/**
 * Without a distance the table is asked for no particular race length. The horse goes along as the
 * last argument, so that its own row can be told from its relatives'.
 */
const tableOf = async (sql: Sql, tab: HorsePedigreeTab, type: HorsePedigreeTableType, distance?: number) =>
  (await getHorsePedigreeTable(sql, request(tab, type), distance, RaceTrackType.ShaTinTurfTrack, horse)).data;

it('finds every ancestor where it belongs in the tree', async () => {
  const parent = (id: number, side: string) =>
    valueOf<number>(db, `SELECT ${side}ID FROM Ancestor WHERE ID = ${id}`);
  const { dam } = pairs[0]!;
  // These three cover places 3, 6 and 5 of the tree: the dam's dam, that mare's sire, and the dam
  // of the dam's sire. A mix-up of 2n and 2n + 1 would show here.
  expect(dam.Dam!.DamID).toBe(await parent(dam.DamID, 'Dam'));
  expect(dam.Dam!.Sire!.SireID).toBe(await parent(dam.Dam!.DamID, 'Sire'));
  expect(dam.Sire!.Dam!.DamID).toBe(await parent(dam.Sire!.SireID, 'Dam'));
  // An unknown horse gives the recursion no first row, so the answer is null and not an empty
  // tree.
  expect(await getSire(db, -1)).toBeNull();
});

it('ranks relatives by the distance of the race, the horse itself after the first ten', async () => {
  const none = 'UPDATE SireDamResult SET Short_W = 0, Short_Q = 0, Short_P = 0, Miler_W = 0';
  // Every relative but the horse gets nine short wins, so at 1200 the horse ranks last.
  const best = 'UPDATE SireDamResult SET Short_W = 9, Miler_W = 0 WHERE HorseID <> ';
  const rows = await pretend(db, [none, best + horse], (tx) => tableOf(tx, SireAndDam, SameSireAndDam, 1200));
  expect(rows.findIndex(({ HorseID }) => HorseID === horse)).toBe(10);
  // The row stands at index 10, yet its Rank still tells its true place, which is the last of all.
  expect(rows[10]!.Rank).toBe(rows.length);
  // At 1600 the miler columns decide: the 50 lifts the horse to the top although the others keep
  // their nine short wins.
  const miler = `UPDATE SireDamResult SET Miler_P = 50 WHERE HorseID = ${horse}`;
  const [first] = await pretend(db, [none, best + horse, miler], (tx) =>
    tableOf(tx, SireAndDam, SameSireAndDam, 1600),
  );
  expect(first!.HorseID).toBe(horse);
});

it('lists a horse once, in the nearest generation that it shares', async () => {
  const near = new Set<number>();
  for (const tab of [SireAndDam, GrandSireAndGrandDam, GreatGrandSireAndGreatGrandDam]) {
    const found = (await Promise.all([SameSire, SameDam].map((type) => tableOf(db, tab, type)))).flat();
    const ids = found.map(({ HorseID }) => HorseID);
    expect(ids.length).toBeGreaterThan(0);
    expect(ids.filter((id) => near.has(id))).toEqual([]);
    // Added only after the check, so that a generation is compared with the nearer ones and not
    // with itself.
    for (const id of ids) near.add(id);
  }
});

it('reads relatives by an index alone', async () => {
  for (const tab of [SireAndDam, GreatGrandSireAndGreatGrandDam])
    for (const type of [SameSireAndDam, SameSire, SameDam]) {
      const { sql, id } = getHorsePedigreeTableQuery(request(tab, type));
      const { rows } = await db.executeSql(`EXPLAIN QUERY PLAN ${sql}`, id);
      const steps = Array.from({ length: rows.length }, (_, i) => String(rows.item(i)['detail']));
      // SQLite begins a step with SCAN when it walks a whole table or index, and with SEARCH when
      // it looks rows up by key.
      expect(steps.filter((step) => step.startsWith('SCAN'))).toEqual([]);
    }
});

it('leads to no horse that was withdrawn from its latest race', async () => {
  const [relative] = await tableOf(db, SireAndDam, SameSire);
  const { HorseID } = relative!;
  const withdrawn = `UPDATE RaceHorse SET Scratched = 1 WHERE HorseID = ${HorseID}
    AND RaceID = (SELECT MAX(RaceID) FROM RaceHorse WHERE HorseID = ${HorseID})`;
  // The relative is looked up by its ID afterwards, because its position in the table is not what
  // is tested.
  const after = await pretend(db, [withdrawn], (tx) => tableOf(tx, SireAndDam, SameSire));
  expect([relative!, after.find((row) => row.HorseID === HorseID)!].map((row) => row.HasFormRecords)).toEqual(
    [1, 0],
  );
});

it("names the owner's other horses, those in training first", async () => {
  const horses = await getSameOwnerHorses(db, horse);
  expect(horses.length).toBeGreaterThan(0);
  expect(horses.map(({ HorseID }) => HorseID)).not.toContain(horse);
  const inTraining = horses.map(({ Retired }) => Retired === 0);
  // Sorting is stable and true counts as 1, so the copy equals the list just when no retired horse
  // stands before one in training.
  expect(inTraining).toEqual([...inTraining].sort((a, b) => Number(b) - Number(a)));
});
