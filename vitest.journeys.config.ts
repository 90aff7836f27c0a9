import { defineConfig } from 'vitest/config';

/** Journeys in a real browser; the set-up starts one local server for all of them. */
export default defineConfig({
  test: {
    include: ['e2e/**/*.journey.ts'],
    globalSetup: ['e2e/support/server.setup.ts'],
    env: { TZ: 'Asia/Hong_Kong' },
    fileParallelism: false,
    // Limits for what never comes: a slow machine needs most of them.
    testTimeout: 240_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 30_000 } },
  },
});
