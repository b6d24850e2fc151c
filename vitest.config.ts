import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { catalogueModule } from './tools/catalogue.mjs';

export default defineConfig({
  resolve: { alias: { '~': fileURLToPath(new URL('./src', import.meta.url)) } },
  plugins: [
    {
      name: 'orvex-messages',
      enforce: 'pre',
      resolveId: (id) => (id === 'orvex-messages' ? '\0orvex-messages' : undefined),
      load: (id) => (id === '\0orvex-messages' ? catalogueModule() : undefined),
    },
  ],
  test: {
    // A busy machine takes many times as long as a quiet one.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    include: ['src/**/*.test.{ts,tsx}', 'local/**/*.test.ts'],
    // What a test writes to the console matters when it fails.
    silent: 'passed-only',
  },
});
