import { defineConfig } from '@rsbuild/core';
import { pluginReact } from '@rsbuild/plugin-react';

/** A page with nothing but the frame libraries and a text box: what no version of the application can avoid. */
export default defineConfig({
  plugins: [pluginReact()],
  root: import.meta.dirname,
  html: { title: 'floor' },
  source: { entry: { index: './index.tsx' } },
  output: { polyfill: 'off', distPath: { root: '../../../.cache/bench/floor' }, cleanDistPath: true },
});
