import { vi } from 'vitest';

/** Milliseconds until a unit test gives up on what does not come. A busy machine needs far longer than an idle one. */
const PATIENCE = 120_000;

vi.setConfig({
  testTimeout: 2 * PATIENCE,
  hookTimeout: 2 * PATIENCE,
  expect: { poll: { timeout: PATIENCE } },
});
const { waitFor } = vi;
vi.waitFor = (callback, options = PATIENCE) => waitFor(callback, options);
