import { readTablesEarly } from '#app/platform/storage/device-table';

// Safari has had it since version 17 only, and no address would lead out of the app.
URL.canParse ??= (address, base) => {
  try {
    return !!new URL(address, base);
  } catch {
    return false;
  }
};

// Runs while the browser still reads the app's own code.
readTablesEarly();
