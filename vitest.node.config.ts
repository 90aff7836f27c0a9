import { defineConfig } from 'vitest/config';

/** Everything that needs no Angular: protocol, server, tools, and the queries on real SQLite files. */
export default defineConfig({
  test: {
    include: ['{protocol,server,bench,tools}/**/*.spec.ts', 'src/**/*.sql.spec.ts'],
    env: { TZ: 'Asia/Hong_Kong' },
    setupFiles: ['src/patient-tests.ts'],
    // Our own modules are new to each file all the same; a process for each would load the packages anew.
    isolate: false,
  },
});
