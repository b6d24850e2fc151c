import { defineConfig } from '@rsbuild/core';
import { assets } from '../../rsbuild.assets';

/** The programs as they are shipped, and built the same way the page and the worker that measure them. */
export default defineConfig({
  root: `${import.meta.dirname}/../..`,
  environments: {
    assets: {
      ...assets,
      source: {
        ...assets.source,
        entry: {
          ...(assets.source?.entry as Record<string, string>),
          'bench/page': './bench/market/page.ts',
          'bench/marketWorker': './bench/market/marketWorker.ts',
        },
      },
      output: {
        ...assets.output,
        distPath: { root: '.cache/bench/market', js: 'assets' },
        cleanDistPath: true,
      },
    },
  },
});
