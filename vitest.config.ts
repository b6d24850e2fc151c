import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { catalogueModules } from './tools/catalogue.mjs';

const messages = catalogueModules();

export default defineConfig({
  resolve: { alias: { '~': fileURLToPath(new URL('./src', import.meta.url)) } },
  plugins: [
    {
      name: 'orvex-messages',
      enforce: 'pre',
      resolveId: (id) => (id in messages ? `\0${id}` : undefined),
      load: (id) => messages[id.slice(1)],
    },
  ],
  test: {
    // A busy machine takes many times as long as a quiet one.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    include: ['src/**/*.test.{ts,tsx}', 'local/**/*.test.ts'],
    setupFiles: 'src/testSetup.ts',
    // What a test writes to the console matters when it fails.
    silent: 'passed-only',
  },
});
