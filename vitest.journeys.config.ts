import { availableParallelism } from 'node:os';
import { basename } from 'node:path';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { PATIENCE } from './e2e/support/page-time';

/** A lane holds a journey file with its local server and its browsers. */
const LANE_MEMORY = 1.2e9;
/** A browser keeps more than one core busy: with more lanes, all journeys take as long, and each of them longer. */
const busyLanes = Math.round(availableParallelism() * 0.75);
const lanes = Math.min(busyLanes, Math.floor(process.availableMemory() / LANE_MEMORY));

/** By their work, the most first. Begun last, they would keep everybody waiting. */
const LONGEST = [
  'way-in-for-members',
  'board-of-riders',
  'killed-while-saving-a-note',
  'racing-notes',
  'odds-page',
  'dialogs',
  'statistics-page',
  'way-in-for-visitors',
  'members-take-turns',
  'alert-settings',
  'notes-on-two-devices',
  'odds-list',
  'past-race',
  'horse-row',
  'ways-to-a-horse',
  'user-data',
];

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const rank = ({ moduleId }: TestSpecification) => {
      const place = LONGEST.indexOf(basename(moduleId, '.journey.ts'));
      return place < 0 ? LONGEST.length : place;
    };
    return (await super.sort(files)).sort((a, b) => rank(a) - rank(b));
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
