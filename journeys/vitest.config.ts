import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['journeys/**/*.test.ts'],
    // Each file has its own server and browser.
    maxWorkers: 4,
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // A busy machine takes more than the usual second to load a page.
    expect: { poll: { timeout: 10_000 } },
  },
});
