import type { RsbuildPlugin } from '@rsbuild/core';
import { version } from './package.json';

/** Lays a file beside the page that tells which build it is. */
export const versionFile = (): RsbuildPlugin => ({
  name: 'orvex:version-file',
  setup(api) {
    api.processAssets({ stage: 'additional' }, ({ compilation, sources }) => {
      const text = JSON.stringify({ version, buildTime: new Date().toISOString() });
      compilation.emitAsset('version.json', new sources.RawSource(text));
    });
  },
});
