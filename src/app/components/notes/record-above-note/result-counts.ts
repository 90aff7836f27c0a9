import { recordOf } from '#app/components/horses/record-by-season/record';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { Util } from '#app/util/util';

type Place = 'FirstPos' | 'SecondPos' | 'ThirdPos' | 'Race';

/** What a horse had done before a race: in the season before that one, and over its distance. */
export type ResultCounts = Record<`${'PastResult' | 'RaceDistance'}${Place}Count`, number>;

/** For the bar of a record, out of all races of its horse. */
export function withResultCounts(
  record: HorseFormRecord,
  races: readonly HorseFormRecord[],
): HorseFormRecord & ResultCounts {
  const { RaceDateTime, RaceDistance } = record;
  const aYearBefore = `${Number(RaceDateTime.slice(0, 4)) - 1}${RaceDateTime.slice(4)}`;
  const lastSeason = Util.getSeasonKeyOfDay(aYearBefore);
  const before = races.filter((race) => race.RaceDateTime < RaceDateTime);
  const past = countsOf(before.filter(({ SeasonDisplay }) => SeasonDisplay === lastSeason));
  const distance = countsOf(before.filter((race) => race.RaceDistance === RaceDistance));
  return {
    ...record,
    PastResultFirstPosCount: past.firsts,
    PastResultSecondPosCount: past.seconds,
    PastResultThirdPosCount: past.thirds,
    PastResultRaceCount: past.starts,
    RaceDistanceFirstPosCount: distance.firsts,
    RaceDistanceSecondPosCount: distance.seconds,
    RaceDistanceThirdPosCount: distance.thirds,
    RaceDistanceRaceCount: distance.starts,
  };
}

const countsOf = (races: readonly HorseFormRecord[]) => recordOf(races, null).total;
