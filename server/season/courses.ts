/** The 22 codes of course and distance: metres, sections and what a Class 4 field needs on good ground. */
export const SHA_TIN = 0;
export const HAPPY_VALLEY = 1;
export const CONGHUA = 2;

/** `RaceTrackType`: the kinds of track that pedigree tables and aptitudes tell apart. */
export type TrackType = 0 | 1 | 2;

export interface Distance {
  code: number;
  course: number;
  allWeather: boolean;
  metres: number;
  /** Lengths of the timed sections, the odd one first. */
  sections: number[];
  /** Hundredths of a second. */
  time: number;
}

const METRES = [
  [1000, 1200, 1400, 1600, 1800, 2000, 2200, 2400],
  [1000, 1200, 1650, 1800, 2200, 2400],
  [1200, 1650, 1800, 2000, 2400],
  [1200, 1800, 2200],
];
const TIMES: Record<number, number> = {
  1000: 5670,
  1200: 6960,
  1400: 8230,
  1600: 9470,
  1650: 9990,
  1800: 10860,
  2000: 12170,
  2200: 13560,
  2400: 14880,
};

export const DISTANCES: Distance[] = METRES.flatMap((group, index) =>
  group.map((metres) => ({
    code: 0,
    course: [SHA_TIN, HAPPY_VALLEY, SHA_TIN, CONGHUA][index],
    allWeather: index === 2,
    metres,
    sections: sectionsOf(metres),
    // The tight turns of the Valley cost a little, the dirt gives it back.
    time: TIMES[metres] + [0, 25, -40, 30][index],
  })),
).map((distance, code) => ({ ...distance, code }));

export const trackTypeOf = ({ course, allWeather }: Distance): TrackType =>
  allWeather ? 2 : course === HAPPY_VALLEY ? 1 : 0;

/** Rail positions by code, as each course uses them; 0 is the all-weather track. */
export const RAILS = [
  [1, 3, 4, 5, 7, 8],
  [1, 4, 7, 8],
  [1, 4],
];

/** Slower than good ground by so many thousandths, by going code. */
export const GOING_LAG = [-5, -3, 0, 5, 10, 15, 20, 28, -2, -3, 0, 5, 7, 8, 0, 0, 3];

/** Seconds that the classes one to five are apart, as hundredths on a mile. */
export const CLASS_LAG = [0, -110, -80, -40, 0, 45];

function sectionsOf(metres: number): number[] {
  if (metres === 1650) return [450, 400, 400, 400];
  const full = Math.floor(metres / 400);
  return [...(metres % 400 ? [metres % 400] : []), ...Array<number>(full).fill(400)];
}
