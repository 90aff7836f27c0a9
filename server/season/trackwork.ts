/*
 * Makes up the training calendar of one horse and writes it as TRACKWORK rows. The days are walked
 * in order: a race or trial that the horse already has becomes that day's row, and other days
 * follow a seven-day pattern broken by rests. Base rows come from one builder and are extended in
 * place. Ids are given only on writing, and the next free one goes back to the caller for the next
 * horse.
 */
import { TRACKWORK } from '#protocol/schema/horses';
import { addDays, daysBetween } from './clock';
import { CONGHUA, HAPPY_VALLEY } from './courses';
import { gearOn, type Horse, type Outing } from './horses';
import type { Random } from './random';
import type { FileWriter, RowValues } from './writer';
import { JOCKEYS } from './words/people';

/** Number and name of the places where horses work. */
const PLACES = {
  small: [1, '小練馬圈'],
  allWeather: [2, '泥地跑道'],
  turf: [6, '草地跑道'],
  pool: [9, '泳池'],
  ring: [10, '踱步圈'],
  valley: [15, '跑馬地'],
  conghua: [16, '從化'],
  uphill: [17, '上斜跑道'],
} as const;

/**
 * Looked up by the course number of an outing, so the order must follow the constants in courses.
 */
const COURSE_NAMES = ['Sha Tin', 'Happy Valley', 'Conghua'];

/** The calendar of one horse between two days, the last one included. What it did on a day never changes. */
export function workouts(
  all: Random,
  horse: Horse,
  from: string,
  to: string,
  isRich = false,
  /** Horses that it gallops with now and then. */
  company: readonly Horse[] = [],
): RowValues[] {
  const rows: RowValues[] = [];
  const outings = new Map(horse.outings.map((outing) => [outing.day, outing]));
  const races = horse.outings.filter(({ raceId, withdrawn, day }) => raceId && !withdrawn && day < to);
  const latestRace = races.sort((a, b) => a.day.localeCompare(b.day)).at(-1);
  const start = daysBetween(ORIGIN, horse.arrived > from ? horse.arrived : from);
  const end = daysBetween(ORIGIN, to);
  const first = addDays(ORIGIN, start);
  // The last outing before the range still counts: a horse that ran the day before the first one
  // rests at its start.
  let latest = horse.outings.reduce<Outing | undefined>(
    (last, one) => (one.day < first && one.day > (last?.day ?? '') ? one : last),
    undefined,
  );
  for (let number = start; number <= end; number++) {
    const day = addDays(ORIGIN, number);
    // Keyed by the day number and not by the place in the range, so overlapping ranges ask for the
    // same fork.
    const random = all.fork(number);
    const outing = outings.get(day);
    if (outing) {
      latest = outing;
      const row = outingRow(horse, outing);
      rows.push(row);
      if (isRich && outing === latestRace) {
        // The row is already in the list, but it is the same object, so the flag still reaches it.
        row['IsFoul'] = 1;
        rows.push(gallop(random, workout(horse, day, 'small', 'Gallop', ASSISTANT)));
      }
      continue;
    }
    // Without an outing, 30 is simply past the rest. Trials and withdrawn entries bring a rest
    // too: after an outing on day 100, days 101 and 102 are skipped.
    const sinceOuting = latest ? daysBetween(latest.day, day) : 30;
    const age = end - number;
    // A rest after the race, and for the horse with everything one absence of three days and one of ten.
    if (sinceOuting <= 2 || (isRich && ((age > 20 && age < 24) || (age > 40 && age < 51)))) continue;
    // The id shifts the week, so that horses do not all gallop on the same days. Day 2000 and
    // horse 12 give 2012 % 7 = 3: a trot in the ring and a swim.
    const turn = (number + horse.id) % 7;
    const isAtConghua = horse.id % 4 === 0;
    if (turn === 1 || turn === 4) {
      const place = isAtConghua && turn === 4 ? 'conghua' : random.chance(0.15) ? 'turf' : 'allWeather';
      const row = gallop(random, workout(horse, day, place, 'Gallop', rider(random, horse, latest)));
      if (turn === 1)
        company.slice(0, number % 3).forEach((mate, i) => (row[`HorseAcc${i + 1}`] = mate.name[0]));
      rows.push(row);
    } else if (turn !== 6 || (isRich && BESIDE_ABSENCES.includes(age))) {
      // Turn 6 is the day off and gets here only beside an absence of the rich horse.
      const place = isAtConghua && turn === 2 ? 'conghua' : 'ring';
      rows.push(workout(horse, day, place, 'Trotting', rider(random, horse, latest)));
      // The ring reports some trots twice, under two kinds.
      if (place === 'ring' && random.chance(0.06)) {
        rows.push({ ...workout(horse, day, place, 'Trotting'), WorkoutTypeID: TWICE_REPORTED });
      }
    }
    if (turn === 0 || turn === 3) rows.push(workout(horse, day, 'pool', 'Swimming'));
    if (isRich && turn === 3) {
      rows.push({ ...workout(horse, day, 'pool', 'Swimming'), WorkoutDate: `${day} 14:20:00` });
    }
    if (turn === 5 && horse.id % 3 === 0) rows.push(workout(horse, day, 'pool', 'AquaWalker'));
    if (turn === 5 && horse.id % 5 === 0) rows.push(workout(horse, day, 'small', 'EquineTreadmill'));
  }
  if (horse.id % 3 === 0) wearOtherGear(horse, rows, addDays(to, -GEAR_CHANGED));
  return rows;
}

/** So many days ago, every third horse went over to the gear of today. */
const GEAR_CHANGED = 16;
function wearOtherGear(horse: Horse, rows: readonly RowValues[], until: string): void {
  const former = ['H', 'XB', 'V', 'P', 'B'].find((code) => !gearOn(horse, until).includes(code));
  // Compared as text: a row of the day `until` itself is longer than the bare date, so it sorts
  // after it and keeps its gear.
  for (const row of rows) if (String(row['WorkoutDate']) < until) row['HorseGearMatch'] = `/${former}/`;
}

/** So many days ago the rich horse worked, whatever the weekday: its absences keep their length. */
const BESIDE_ABSENCES = [20, 24, 40, 51];
const ORIGIN = '2020-01-01';
const TWICE_REPORTED = 9;

/** Number and usual hour of each kind of work. */
const KINDS = {
  Gallop: [2, '06:10:00'],
  BarrierTrial: [3, '06:00:00'],
  Race: [4, '13:00:00'],
  Swimming: [5, '11:30:00'],
  AquaWalker: [6, '11:45:00'],
  EquineTreadmill: [7, '12:10:00'],
  Trotting: [8, '05:20:00'],
} as const;

interface Rider {
  name: string;
  short: string;
}
/** Whoever of the stable's staff. */
export const ASSISTANT: Rider = { name: '助手', short: '助' };

/**
 * An assistant with a chance of 0.55. Of the rest, 0.3 go to the jockey of the latest outing, or
 * to the first in the list when there is none, and 0.7 to a jockey fixed by the horse's id.
 */
function rider(random: Random, horse: Horse, latest?: Outing): Rider {
  if (random.chance(0.55)) return ASSISTANT;
  const { chinese, short } =
    JOCKEYS[random.chance(0.3) ? (latest?.jockey ?? 0) : (horse.id * 3) % JOCKEYS.length];
  return { name: chinese, short };
}

function workout(
  horse: Horse,
  day: string,
  place: keyof typeof PLACES,
  kind: keyof typeof KINDS,
  by?: Rider,
): RowValues {
  const [typeId, hour] = KINDS[kind];
  // Slashes on both sides keep codes whole: B and XB become /B/XB/, where a search for /B/ cannot
  // hit XB.
  const gear = gearOn(horse, day);
  return {
    HorseID: horse.id,
    WorkoutDate: `${day} ${hour}`,
    WorkoutDisplayType: kind,
    WorkoutTypeID: typeId,
    WorkoutTrackID: PLACES[place][0],
    WorkoutTrack: PLACES[place][1],
    JockeyName: by?.name,
    JockeyAbbrName: by?.short,
    HorseGearMatch: gear.length ? `/${gear.join('/')}/` : null,
  };
}

function outingRow(horse: Horse, outing: Outing): RowValues {
  const { day, course, metres, jockey, number, raceId, trialId, withdrawn } = outing;
  const { chinese, short } = JOCKEYS[jockey];
  const place = course === HAPPY_VALLEY ? 'valley' : course === CONGHUA ? 'conghua' : 'turf';
  const row = workout(horse, day, place, raceId ? 'Race' : 'BarrierTrial', { name: chinese, short });
  row['RaceCourse'] = course;
  if (raceId) {
    // For a race these two columns carry no times but the distance and the number of the outing.
    row['TrackworkSectionTime'] = [metres];
    row['TrackworkCumulativeTime'] = number;
    row['RaceID'] = raceId;
    row['Scratched'] = withdrawn ? 1 : 0;
  } else {
    row['BarrierTrialID'] = trialId;
    row['BatchNo'] = number;
    row['BtRaceCourse'] = COURSE_NAMES[course];
    row['TrialDistance'] = metres;
  }
  return row;
}

function gallop(random: Random, row: RowValues): RowValues {
  // Each section starts 240 below the one before and strays by at most 90, so later ones are
  // faster even at the extremes: 2960 against 2900.
  const sections = Array.from({ length: random.int(2, 4) }, (_, i) => 3050 - i * 240 + random.int(-90, 90));
  // Padded with -1 to four entries; the total below adds up the real sections alone, as in 3050 +
  // 2810 = 5860.
  row['TrackworkSectionTime'] = [...sections, -1, -1].slice(0, 4);
  row['TrackworkCumulativeTime'] = sections.reduce((sum, time) => sum + time, 0);
  return row;
}

export const writeWorkouts = (writer: FileWriter, rows: Iterable<RowValues>, firstId: number): number => {
  let id = firstId;
  for (const row of rows) {
    row['ID'] = id++;
    writer.insert(TRACKWORK, row);
  }
  return id;
};
