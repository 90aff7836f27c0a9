import { dayOf, epochOf, MINUTE, wallTime } from './clock';

export interface SampleClock {
  day: string;
  /** Start of every race, milliseconds since the epoch. */
  starts: number[];
  /** Number of the race that is about to start. */
  next: number;
}

const EVERY = 30;

/**
 * The races of the sample day around the present moment: some are over, one is about to start. All of
 * them lie within the day, so late in the evening more are over, and soon after midnight fewer are; at
 * the very edge they move closer together.
 */
export function sampleClock(now: number, races: number, fromFirstRace = false): SampleClock {
  const day = dayOf(wallTime(now));
  const midnight = epochOf(`${day} 00:00:00`);
  const passed = (now - midnight) / MINUTE;
  const last = 24 * 60 - 1;

  // Races start on the five minutes, unless the day is nearly over.
  const onFive = Math.ceil((passed + (fromFirstRace ? 18 : 5)) / 5) * 5;
  const start = last - passed > 30 ? onFive : Math.min(last, Math.ceil(passed + (last - passed) / 3));
  const later = Math.min(races - 1, Math.floor((last - start) / 5));
  const earlier = Math.min(races - 1, Math.floor(start / 10));
  const next = fromFirstRace ? 1 : Math.min(Math.max(4, races - later), earlier + 1);

  const before = next === 1 ? 0 : Math.min(EVERY, Math.floor(start / (next - 1)));
  const after = next === races ? 0 : Math.min(EVERY, (last - start) / (races - next));
  const starts = Array.from({ length: races }, (_, i) => {
    const steps = i + 1 - next;
    return midnight + (start + Math.floor(steps * (steps < 0 ? before : after))) * MINUTE;
  });
  return { day, starts, next };
}
