import { defineConfig } from 'vitest/config';
import type { Reporter } from 'vitest/node';

/** Names the journeys that passed only when they ran again, and what went wrong, so that somebody looks at them. */
const secondTries: Reporter = {
  onTestRunEnd(modules) {
    const passed = modules.flatMap(({ children }) =>
      [...children.allTests('passed')].filter((test) => test.diagnostic()?.flaky),
    );
    if (!passed.length) return;
    console.warn('\nPassed only at the second try; look at them before they fail for good:');
    for (const test of passed) {
      console.warn(`  ${test.module.relativeModuleId}: ${test.fullName}`);
      for (const { stack, message } of test.result().errors ?? []) console.warn(stack ?? message);
    }
  },
};

export default defineConfig({
  test: {
    include: ['journeys/**/*.test.ts'],
    // Each file has its own server and browser.
    maxWorkers: 4,
    retry: 1,
    reporters: ['default', secondTries],
    // Limits are there for what hangs, never for what is slow on a busy machine.
    testTimeout: 180_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 30_000 } },
  },
});
