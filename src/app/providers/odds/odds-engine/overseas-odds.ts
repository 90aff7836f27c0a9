import { type OverseasOddsFrame, type OverseasOddsItem } from '#protocol/odds-frames';
import {
  CLOUD_DATA_REALTIME_DATA_START,
  CLOUD_DATA_REGULAR_DATA_POOLTYPE,
  OVERSEAS_STEP_SECONDS,
} from '#protocol/odds-marks';
import { PoolType } from '#app/util/enums/odds';
import { getOddsImageFullPath } from '#app/util/helpers/overseas-recommendations';
import { type OverseasScore } from '#app/providers/data/racing-data/queries/odds';
import { type OverseasSnapshot } from '#app/providers/data/racing-data/queries/odds-storage';
import {
  type OddsState,
  type OverseasHorse,
  type OverseasItem,
  type OverseasRealtime,
  type RaceOverseasOdds,
} from './odds-in-memory';

/** Takes one race in, with times that count towards the start, the nearest item first. The given object stays as it is. */
export function takeOverseasOdds(odds: RaceOverseasOdds): RaceOverseasOdds {
  const horses = odds.horses.map((horse) => {
    const data = horse.data.map((item) => ({ ...item, time: -item.time }));
    return { ...horse, data: data.sort((a, b) => b.time - a.time) };
  });
  return { ...odds, horses };
}

/** The runner's items from the two-minute mark on, oldest first. */
export function extractFromTwoMinMark(oddsData: OverseasHorse): OverseasItem[] | undefined {
  const mark =
    oddsData.data?.findIndex((item) => item.timeInSeconds === CLOUD_DATA_REALTIME_DATA_START) ?? -1;
  return mark < 0 ? undefined : oddsData.data.slice(0, mark + 1).reverse();
}

/**
 * The highest rankings since the last regular item. Regular items on the way take the highest ones that came
 * before them, so that a short signal between two half minutes is not lost from sight.
 */
export function getOverseasRealtimeSummary(
  extracted: OverseasItem[] | undefined,
): { realtimeData: OverseasRealtime; newOddsData: OverseasItem[] } | undefined {
  if (!extracted) return undefined;
  let [w, p] = [-1, -1];
  for (const item of extracted) {
    const { timeInSeconds } = item;
    item.isRegular =
      timeInSeconds % 30 === 0 &&
      item.wVersion === CLOUD_DATA_REGULAR_DATA_POOLTYPE &&
      timeInSeconds > CLOUD_DATA_REALTIME_DATA_START;
    if (item.isRegular) {
      [item.originalW, item.originalP] = [item.w, item.p];
      [item.replaced_w, item.replaced_p] = [w, p];
      [item.wImage, item.pImage] = [image(w, true), image(p, false)];
      [w, p] = [item.w, item.p];
    } else {
      if ([5, 25].includes(Math.abs(timeInSeconds % 30))) [item.originalW, item.originalP] = [item.w, item.p];
      [w, p] = [Math.max(w, item.w), Math.max(p, item.p)];
    }
  }
  const realtimeData = { w, p, wImage: image(w, true), pImage: image(p, false) };
  return { realtimeData, newOddsData: extracted.reverse() };
}

export function getLatestOverseasOdds(state: OddsState, raceNum: number) {
  const race = state.overseasOddsAll[raceNum - 1];
  if (!race?.horses) return { horses: [], raceId: state.raceId };
  const latest = Math.max(...(race.horses[0]?.data ?? []).map(({ time }) => time));
  const horses = race.horses.map(({ data, num }) => ({
    data: data.find(({ time }) => time === latest),
    num,
  }));
  return { horses, raceId: race.raceId };
}

/** Adds the items of a frame to its race, and gives the new ones back as rows to store. */
export function applyOverseasOdds(
  state: OddsState,
  { raceNum, items }: OverseasOddsFrame,
): OverseasSnapshot[] {
  const scratched = (state.racesOdds[raceNum - 1]?.oddW ?? []).filter((line) => line?.scratched);
  const added = addItems(
    state,
    raceNum,
    items,
    scratched.map(({ horse }) => Number(horse)),
  );
  const raceID = state.raceIds[raceNum - 1];
  return added.flatMap(({ num, secondsBefore, w, p, version }) => {
    const snapshot = {
      raceID,
      horseNum: num,
      minuteBeforeRace: secondsBefore / OVERSEAS_STEP_SECONDS,
      version,
    };
    return [
      { ...snapshot, pool: PoolType.Dividend_Win, ranking: w },
      { ...snapshot, pool: PoolType.Dividend_Place, ranking: p },
    ];
  });
}

/** Gives back the items that were not there yet. Scratched runners have no place among the others. */
export function addItems(
  state: OddsState,
  raceNum: number,
  items: readonly OverseasOddsItem[],
  scratched: readonly number[],
): OverseasOddsItem[] {
  const raceId = state.raceIds[raceNum - 1];
  const race = (state.overseasOddsAll[raceNum - 1] ??= { raceId, horses: [] });
  const added = items.filter((item) => addItem(race, item));
  race.horses = race.horses.filter(({ num }) => !scratched.includes(num)).sort((a, b) => a.num - b.num);
  race.horses.forEach(finishHorse);
  state.overseasRevision++;
  return added;
}

/** The stored rows of one race in the form of a frame. */
export function itemsOfRows(rows: readonly OverseasScore[]): OverseasOddsItem[] {
  return rows.map((row) => ({
    num: row.HorseNum,
    secondsBefore: row.MinuteBeforeRace * OVERSEAS_STEP_SECONDS,
    w: row.WRanking,
    p: row.PRanking,
    version: row.Version,
  }));
}

/** False when the runner has an item of that time. */
function addItem(race: RaceOverseasOdds, { num, secondsBefore, w, p, version }: OverseasOddsItem): boolean {
  let horse = race.horses.find((one) => one.num === num);
  if (!horse) race.horses.push((horse = { num, data: [] }));
  // No minus zero: it reads as a time of its own.
  const timeInSeconds = 0 - secondsBefore;
  if (horse.data.some((item) => item.timeInSeconds === timeInSeconds)) return false;
  horse.data.push({
    time: timeInSeconds / OVERSEAS_STEP_SECONDS,
    timeInSeconds,
    w,
    p,
    wVersion: version,
    wImage: image(w, true),
    pImage: image(p, false),
  });
  return true;
}

function finishHorse(horse: OverseasHorse): void {
  horse.data.sort((a, b) => b.time - a.time);
  horse.Realtime = getOverseasRealtimeSummary(extractFromTwoMinMark(horse))?.realtimeData;
}

function image(ranking: number, isWin: boolean): string {
  return ranking === -1 ? '' : (getOddsImageFullPath(ranking, isWin) ?? '');
}
