import { defineConfig } from 'vitest/config';

/** Everything that needs no Angular: protocol, server, tools, and the queries on real SQLite files. */
export default defineConfig({
  test: {
    include: ['{protocol,server,bench,tools}/**/*.spec.ts', 'src/**/*.sql.spec.ts'],
    env: { TZ: 'Asia/Hong_Kong' },
    // Limits for what never comes: tests that touch files take long on a busy machine.
    testTimeout: 120_000,
    hookTimeout: 120_000,
  },
});
