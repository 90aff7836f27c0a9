import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { PATIENCE } from './e2e/support/page-time';

/** A lane holds a journey file with its local server and its browsers. */
const LANE_MEMORY = 1.2e9;
/** A journey waits for a fifth of its time: for the market to move, or for the server. */
const busyLanes = Math.round(availableParallelism() * 1.25);
const lanes = Math.min(busyLanes, Math.floor(process.availableMemory() / LANE_MEMORY));

/** Begun last, they would keep everybody waiting. */
const LONGEST = [
  'family',
  'odds-page',
  'board-of-riders',
  'statistics-page',
  'sharp-moves',
  'odds-list',
  'alert-settings',
  'race-card-widths',
  'widgets',
  'members-take-turns',
  'start-up',
  'afternoon',
  'horse-row',
];

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const isLong = ({ moduleId }: TestSpecification) =>
      LONGEST.some((name) => moduleId.endsWith(`/${name}.journey.ts`));
    return (await super.sort(files)).sort((a, b) => Number(isLong(b)) - Number(isLong(a)));
  }
}

/** Journeys in a real browser. Files run side by side, each against a server of its own. */
export default defineConfig({
  test: {
    include: ['e2e/**/*.journey.ts'],
    globalSetup: ['e2e/support/season.setup.ts'],
    env: { TZ: 'Asia/Hong_Kong' },
    maxWorkers: Math.max(1, lanes),
    sequence: { sequencer: LongestFirst },
    // Limits for what never comes: a busy machine needs most of them.
    testTimeout: 900_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: PATIENCE } },
    bail: 10,
  },
});
