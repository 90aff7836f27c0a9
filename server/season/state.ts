import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { DISTANCES } from './courses';
import type { RacePlan, Runner } from './field';
import type { Horse } from './horses';
import { SEASON_FILES } from './server-tables';

/** A race of the coming meeting as it was drawn up. */
export interface DeclaredRace {
  race: RacePlan;
  /** Reserves included. */
  runners: Runner[];
}

/** What a season knows beyond what its files say: that of the next day goes on from here. */
export interface SeasonState {
  seed: number;
  /** Of the sample meeting. */
  day: string;
  /** On this day so many horses were in training; newcomers are counted from it. */
  first: string;
  stabled: number;
  /** As they were before the sample meeting. */
  horses: Horse[];
  coming: DeclaredRace[];
}

export function writeState(folder: string, { horses, coming, ...others }: SeasonState): void {
  const state = {
    ...others,
    // Where a horse has been stands in the racing file.
    horses: horses.map((horse) => ({ ...horse, outings: [] })),
    coming: coming.map(({ race, runners }) => ({
      race: { ...race, distance: race.distance.code },
      runners: runners.map((runner) => ({ ...runner, horse: runner.horse.id })),
    })),
  };
  writeFileSync(join(folder, SEASON_FILES.state), JSON.stringify(state));
}

/** Nothing for a season of a version that kept no state. */
export function readState(folder: string): SeasonState | undefined {
  const path = join(folder, SEASON_FILES.state);
  if (!existsSync(path)) return undefined;
  const state = JSON.parse(readFileSync(path, 'utf8')) as Stored;
  const horses = new Map(state.horses.map((horse) => [horse.id, horse]));
  return {
    ...state,
    coming: state.coming.map(({ race, runners }) => ({
      race: {
        ...race,
        // Earlier versions called races for griffins restricted.
        classCode: race.raceClass === 99 ? 12 : race.classCode,
        distance: DISTANCES[race.distance],
      },
      runners: runners.map((runner) => ({ ...runner, horse: horses.get(runner.horse)! })),
    })),
  };
}

interface Stored extends Omit<SeasonState, 'coming'> {
  coming: {
    race: Omit<RacePlan, 'distance'> & { distance: number };
    runners: (Omit<Runner, 'horse'> & { horse: number })[];
  }[];
}
