import { isRaceDay, addDays, seasonOf, weekday } from './clock';
import { CONGHUA, DISTANCES, HAPPY_VALLEY, RAILS, SHA_TIN, type Distance } from './courses';
import type { RacePlan } from './field';
import type { Paddock } from './paddock';
import type { Random } from './random';
import { CUPS, HANDICAPS, PLATES } from './words/races';

export interface MeetingPlan {
  day: string;
  course: number;
  rail: number;
  turf: number;
  dirt: number;
  starts: string[];
  big: boolean;
}

/** Two races were put off to this Tuesday: the last day without films from the air. */
const PUT_OFF = { day: '2026-01-06', races: 2 };

/**
 * The race days before today from the season three years back on, the oldest first. A small season takes some
 * of them, spread over the whole time.
 */
export function pastDays(today: string, count = Infinity): string[] {
  const days: string[] = [];
  for (let day = `${seasonOf(today) + 2015 - 3}-09-22`; day < today; day = addDays(day, 1)) {
    if (isRaceDay(day) || (count === Infinity && day === PUT_OFF.day)) days.push(day);
  }
  if (count >= days.length) return days;
  const step = (days.length - 1) / Math.max(1, count - 1);
  return Array.from({ length: count }, (_, i) => days[days.length - 1 - Math.round(i * step)]).reverse();
}

/** Wednesday nights in the Valley, Sundays at Sha Tin, now and then the other way round. */
export function planMeeting(random: Random, day: string): MeetingPlan {
  const isAbroad = random.chance(0.035);
  const night = weekday(day) === 3;
  const course = isAbroad ? CONGHUA : random.chance(0.86) === night ? HAPPY_VALLEY : SHA_TIN;
  const races =
    day === PUT_OFF.day ? PUT_OFF.races : isAbroad ? 6 : night ? random.int(8, 9) : random.int(10, 11);
  const [hour, minute] = night ? (random.chance(0.3) ? [19, 15] : [18, 45]) : [12, 45];
  return {
    day,
    course,
    rail: random.pick(RAILS[course]),
    turf: random.weighted([[0, 1], [1, 5], [2, 12], [3, 3], [4, 2], [5, 0.7], [6, 0.4], [7, 0.1], [15, 0.2]]), // prettier-ignore
    dirt: random.weighted([[8, 1], [9, 2], [10, 10], [11, 1], [12, 1], [14, 1], [16, 0.6]]), // prettier-ignore
    starts: Array.from({ length: races }, (_, i) => {
      const minutes = hour * 60 + minute + i * (night ? 30 : 33);
      return `${day} ${two(Math.floor(minutes / 60))}:${two(minutes % 60)}:00`;
    }),
    big: !night && course === SHA_TIN && ['11', '12', '01', '02', '03', '04', '05'].includes(day.slice(5, 7)),
  };
}

/** The kind of race that the horses at hand can fill. It gets its number when it is clear that it is held. */
export function planRace(random: Random, meeting: MeetingPlan, index: number, paddock: Paddock): RacePlan {
  const last = index === meeting.starts.length - 2;
  const isCup = last && meeting.big && paddock.stars() >= 7 && random.chance(0.4);
  const isGriffin = index === 0 && paddock.novices() >= 8 && random.chance(0.5);
  const counts = paddock.counts();
  const raceClass = isCup
    ? 1
    : isGriffin
      ? 99
      : random.weighted([1, 2, 3, 4, 5].map((one) => [one, counts[one] < 8 ? 0.01 : counts[one]] as const));
  const international = meeting.day.slice(5, 7) === '12';
  const classCode = isCup ? random.int(0, 2) + (international ? 0 : 3) : isGriffin ? 12 : raceClass + 5;

  const distance = pickDistance(random, meeting.course, isGriffin, isCup);
  const name = random.pick(isCup ? CUPS : isGriffin ? PLATES : HANDICAPS);
  return {
    id: 0,
    number: 0,
    start: meeting.starts[index],
    classCode,
    raceClass,
    distance,
    rail: distance.allWeather ? 0 : meeting.rail,
    going: distance.allWeather ? meeting.dirt : meeting.turf,
    keyRace: random.chance(0.12) || isCup,
    name,
  };
}

/** How popular each distance code is. */
const SHARE = [7, 22, 16, 16, 8, 3, 0.5, 1, 6, 20, 22, 8, 3, 0.4, 10, 9, 3, 0.3, 0.1, 5, 4, 2];

function pickDistance(random: Random, course: number, short: boolean, grand: boolean): Distance {
  const fits = DISTANCES.filter(
    (one) =>
      one.course === course &&
      (!short || one.metres <= 1200) &&
      (!grand || (!one.allWeather && one.metres >= 1200)),
  );
  return random.weighted(fits.map((one) => [one, SHARE[one.code]] as const));
}

/** How many race days of the season lie before this one. */
export function daysIntoSeason(day: string): number {
  const season = seasonOf(day);
  let count = 0;
  for (let one = `${season + 2015}-09-22`; one < day; one = addDays(one, 1)) if (isRaceDay(one)) count++;
  return count;
}

const two = (value: number): string => String(value).padStart(2, '0');
