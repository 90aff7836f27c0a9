import type { Race } from '#app/providers/data/racing-data/queries/races';
import { IS_MOBILE } from '#app/util/constants/run-time-values';
import { raceNow, raceNowDate } from './clock';
import { convertStringToDate, createDateFromString } from './dates';

/** What the helpers read of the race card state: the races of the meeting, in order. */
export interface RaceCards<R = Pick<Race, 'RaceID' | 'RaceDateTime'>> {
  races: readonly R[];
}

/**
 * A time in hundredths of a second as racing writes it: 7123 is 1.11.23. -1 means that there is none.
 * With one decimal the rest is cut off; rounding up is for tablets, where the columns have room to add up.
 */
export function convertTime(time?: number | null, is1Decimal = false, isRoundUp = false): string {
  if (time == null || time === -1) return '';
  const total = Math.abs(time);
  const seconds = Math.floor(total / 100);
  const hundredths = total % 100;
  // 96 hundredths would round to ten tenths.
  const roundsUp = isRoundUp && !IS_MOBILE && Math.floor(hundredths / 10) < 9;
  const fraction = is1Decimal
    ? roundsUp
      ? Math.round(hundredths / 10)
      : Math.floor(hundredths / 10)
    : twoDigits(hundredths);
  const whole = seconds < 60 ? seconds : `${Math.floor(seconds / 60)}.${twoDigits(seconds % 60)}`;
  return `${time < 0 ? '-' : ''}${whole}.${fraction}`;
}

/**
 * The first in time, for races are delayed, of those that are not over: one may be declared void before its start, and
 * a device's clock may be behind a result. None after the last start.
 */
export function nextToStart<R extends { IsOver?: number }>(
  races: readonly R[],
  startOf: (race: R) => string | undefined,
  now = raceNow(),
): R | undefined {
  const timeOf = (race: R) => startOf(race) ?? '';
  return races
    .filter((race) => !race.IsOver && timeOf(race) > now)
    .sort((one, other) => timeOf(one).localeCompare(timeOf(other)))[0];
}

/** The first by number that has not started; `nextToStart` is the one to wait for. */
export function getUpcomingRace<R extends Pick<Race, 'RaceDateTime'>>(
  raceCards: RaceCards<R>,
): R | undefined {
  const now = raceNowDate();
  return raceCards.races.find((race) => convertStringToDate(race.RaceDateTime) > now);
}

export async function getRaceStartDateTimeFromRaceCard(
  raceCards: RaceCards,
  raceId: number | string,
): Promise<Date> {
  const race = raceCards.races.find((race) => String(race.RaceID) === String(raceId));
  if (!race) throw new Error(`Race ${raceId} is not on the card`);
  return createDateFromString(race.RaceDateTime);
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
