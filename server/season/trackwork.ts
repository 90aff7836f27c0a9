import { TRACKWORK } from '#protocol/schema/horses';
import { addDays, daysBetween, epochOf, wallTime, MINUTE } from './clock';
import { CONGHUA, HAPPY_VALLEY } from './courses';
import type { Horse, Outing } from './horses';
import type { Random } from './random';
import type { FileWriter, RowValues } from './writer';
import { JOCKEYS } from './words/people';

/** Number and name of the places where horses work. */
const PLACES = {
  small: [1, '小練馬圈'],
  allWeather: [2, '全天候跑道'],
  turf: [6, '草地跑道'],
  pool: [9, '泳池'],
  ring: [10, '踱步圈'],
  valley: [15, '跑馬地'],
  conghua: [16, '從化'],
  uphill: [17, '上斜跑道'],
} as const;

const COURSE_NAMES = ['Sha Tin', 'Happy Valley', 'Conghua'];

/** The calendar of one horse between two days, the last one included. */
export function* workouts(
  random: Random,
  horse: Horse,
  from: string,
  to: string,
  isRich = false,
): Generator<RowValues> {
  const outings = new Map(horse.outings.map((outing) => [outing.day, outing]));
  const gear = `/${horse.gear.join('/')}/`;
  const base = { HorseID: horse.id, HorseGearMatch: horse.gear.length ? gear : null };
  const rider = () => {
    const jockey = JOCKEYS[random.chance(0.3) ? (horse.last?.jockey ?? 0) : (horse.id * 3) % JOCKEYS.length];
    return random.chance(0.55) ? { JockeyName: '助手', JockeyAbbrName: '助' } : { JockeyName: jockey.chinese, JockeyAbbrName: jockey.short }; // prettier-ignore
  };
  const at = (day: string, minutes: number) => wallTime(epochOf(`${day} 04:30:00`) + minutes * MINUTE);
  const easy = (
    day: string,
    place: keyof typeof PLACES,
    type: string,
    typeId: number,
    minutes: number,
  ): RowValues => ({
    ...base,
    WorkoutDate: at(day, minutes),
    WorkoutDisplayType: type,
    WorkoutTypeID: typeId,
    WorkoutTrackID: PLACES[place][0],
    WorkoutTrack: PLACES[place][1],
  });

  const first = horse.arrived > from ? horse.arrived : from;
  let sinceOuting = 30;
  for (let day = first; day <= to; day = addDays(day, 1)) {
    const outing = outings.get(day);
    if (outing) {
      sinceOuting = 0;
      yield { ...base, ...outingRow(outing, at(day, 90)), ...rider() };
      continue;
    }
    sinceOuting++;
    const age = daysBetween(day, to);
    // A rest after the race, and for the horse with everything one absence of three days and one of ten.
    if (sinceOuting <= 2 || (isRich && ((age > 20 && age < 24) || (age > 40 && age < 51)))) continue;
    const turn = (daysBetween('2020-01-01', day) + horse.id) % 7;
    if (turn === 6) continue;
    if (turn === 1 || turn === 4) {
      const place = random.weighted([['allWeather', 6], ['turf', 1], ['small', 1], ['conghua', horse.id % 4 ? 0 : 5]] as const); // prettier-ignore
      yield { ...easy(day, place, 'Gallop', 2, random.int(20, 150)), ...gallop(random), ...rider() };
    } else {
      const place = horse.id % 4 === 0 && turn === 2 ? 'conghua' : 'ring';
      yield { ...easy(day, place, 'Trotting', 8, random.int(10, 200)), ...rider() };
      // The ring reports some trots twice, under two kinds.
      if (place === 'ring' && random.chance(0.06)) yield easy(day, place, 'Trotting', 9, 205);
    }
    if (turn === 0 || turn === 3) yield easy(day, 'pool', 'Swimming', 5, 420);
    if (isRich && turn === 3) yield easy(day, 'pool', 'Swimming', 5, 540);
    if (turn === 5 && horse.id % 3 === 0) yield easy(day, 'pool', 'AquaWalker', 6, 430);
    if (turn === 5 && horse.id % 5 === 0) yield easy(day, 'small', 'EquineTreadmill', 7, 440);
    if (isRich && age === 33) yield { ...easy(day, 'allWeather', 'Gallop', 2, 160), Scratched: 1 };
    if (isRich && age === 12) yield { ...easy(day, 'allWeather', 'Gallop', 2, 165), IsFoul: 1 };
  }
}

function outingRow(
  { day, course, metres, number, raceId, trialId, withdrawn }: Outing,
  time: string,
): RowValues {
  const place = course === HAPPY_VALLEY ? PLACES.valley : course === CONGHUA ? PLACES.conghua : PLACES.turf;
  const row = { WorkoutTrackID: place[0], WorkoutTrack: place[1], RaceCourse: course };
  return raceId
    ? {
        ...row,
        WorkoutDate: `${day} 13:00:00`,
        WorkoutDisplayType: 'Race',
        WorkoutTypeID: 4,
        TrackworkSectionTime1: metres,
        TrackworkCumulativeTime: number,
        RaceID: raceId,
        Scratched: withdrawn ? 1 : 0,
      }
    : {
        ...row,
        WorkoutDate: time,
        WorkoutDisplayType: 'BarrierTrial',
        WorkoutTypeID: 3,
        BarrierTrialID: trialId,
        BatchNo: number,
        BtRaceCourse: COURSE_NAMES[course],
        TrialDistance: metres,
      };
}

function gallop(random: Random): RowValues {
  const sections = Array.from({ length: random.int(2, 4) }, (_, i) => 3050 - i * 240 + random.int(-90, 90));
  return {
    TrackworkSectionTime: [...sections, -1, -1, -1, -1],
    TrackworkCumulativeTime: sections.reduce((sum, time) => sum + time, 0),
  };
}

export const writeWorkouts = (writer: FileWriter, rows: Iterable<RowValues>, firstId: number): number => {
  let id = firstId;
  for (const row of rows) writer.insert(TRACKWORK, { ID: id++, ...row });
  return id;
};
