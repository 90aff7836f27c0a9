import { RaceDistance, RaceTrack } from '#app/util/enums/course';
import { raceNowDate } from './clock';
import { createDateFromString } from './dates';
import type { Translator } from './service-types';

/** Metres of a distance code. Conghua races are not compared by distance and give -1, like any unknown code. */
export function getRaceDistance(raceDistance: number): number {
  return raceDistance >= RaceDistance.RaceDistance_CHT1200 ? -1 : metresOfDistance(raceDistance);
}

/** Hundreds of metres, the rest dropped. */
export function getRaceDistanceShort(raceDistance: number): number {
  const metres = getRaceDistance(raceDistance);
  return metres < 0 ? -1 : Math.floor(metres / 100);
}

/** Metres as the code's name tells them, at Conghua, too. */
export function metresOfDistance(raceDistance: number): number {
  return Number(RaceDistance[raceDistance]?.slice(-4) ?? -1);
}

const TRACKS: Readonly<Record<number, string>> = {
  [RaceTrack.RaceTrack_A]: 'A',
  [RaceTrack.RaceTrack_A2]: 'A+2',
  [RaceTrack.RaceTrack_A3]: 'A+3',
  [RaceTrack.RaceTrack_B]: 'B',
  [RaceTrack.RaceTrack_B2]: 'B+2',
  [RaceTrack.RaceTrack_B3]: 'B+3',
  [RaceTrack.RaceTrack_C]: 'C',
  [RaceTrack.RaceTrack_C3]: 'C+3',
  [RaceTrack.RaceTrack_NB]: 'NB',
  [RaceTrack.RaceTrack_NB2]: 'NB2',
};

/** Rail position on turf. */
export function getRaceTrack(raceTrack: number): string {
  return TRACKS[raceTrack] ?? '';
}

/** Whole years since birth, counted on the calendar from 1970: leap days may shift the birthday by a day. */
export function getHorseAge(horseDateOfBirth?: string | null): number {
  if (!horseDateOfBirth) return 0;
  const lived = +raceNowDate() - +createDateFromString(horseDateOfBirth);
  return Math.abs(new Date(lived).getUTCFullYear() - 1970);
}

/** Reserves have negative numbers and show as R1, R2 … */
export function setDisplayHorseNum(horse: { HorseNum?: number | null; DisplayHorseNum?: string }): void {
  if (horse.HorseNum == null) return;
  horse.DisplayHorseNum = horse.HorseNum < 0 ? `R${-horse.HorseNum}` : String(horse.HorseNum);
}

const HORSE_LETTERS = 'ABCDE';

/** The horse's number in one character: 10 to 14 are letters. */
export function convertHorseNum<T extends number | string>(sHorseNum: T): T | string {
  return (Number(sHorseNum) > 9 && HORSE_LETTERS[Number(sHorseNum) - 10]) || sHorseNum;
}

export function convertBackHorseNum(sHorseNum: string): string {
  const place = sHorseNum.length === 1 ? HORSE_LETTERS.indexOf(sHorseNum) : -1;
  return place < 0 ? sHorseNum : String(place + 10);
}

const PLACES = ['1st', '2nd', '3rd', '4th'];

export function getFinishPlace(place: number | string, translateService: Translator): string | undefined {
  const key = PLACES[Number(place) - 1];
  return key && translateService.instant(key);
}

/** First and last draw of each run of circled numbers in Unicode, and where the run begins. */
const CIRCLED = [
  { from: 1, to: 20, at: 0x2460 },
  { from: 21, to: 35, at: 0x3251 },
  { from: 36, to: 50, at: 0x32b1 },
];

/** The draw as a number in a circle. */
export function getDrawUnicode(draw?: number | string | null): string {
  if (!draw) return '';
  const number = Number(draw);
  const run = CIRCLED.find(({ from, to }) => number >= from && number <= to);
  return run ? String.fromCodePoint(run.at + number - run.from) : String(draw);
}

/** A record: firsts, seconds and thirds in so many starts, "3-2-1/24". Some count the fourths too. */
export function placesInStarts(
  places: readonly (number | null | undefined)[],
  starts?: number | null,
): string {
  return `${places.map((count) => count ?? 0).join('-')}/${starts ?? 0}`;
}

/** The horse's silks as the address of a picture. */
export function getRaceColour(raceColour?: string | null): string {
  return raceColour ? `data:image/gif;base64,${raceColour}` : './assets/imgs/greay-race-colour.svg';
}

/** Marks jockey and trainer. The queries count wins for the leading ones of the race alone. */
export function setBestJockeyAndTrainer(horse: {
  JockeyFirstPlaceCount?: number | null;
  TrainerFirstPlaceCount?: number | null;
  IsBestJockey?: boolean;
  IsBestTrainer?: boolean;
}): void {
  horse.IsBestJockey = (horse.JockeyFirstPlaceCount ?? 0) > 0;
  horse.IsBestTrainer = (horse.TrainerFirstPlaceCount ?? 0) > 0;
}
