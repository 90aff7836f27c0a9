import { readTablesEarly } from '#app/platform/storage/device-table';

// Runs while the browser still reads the app's own code.
readTablesEarly();
