import { createDatabaseWorkerEarly } from '#app/platform/sqlite/database-worker';

// Runs while the browser still reads the app's own code.
createDatabaseWorkerEarly();
