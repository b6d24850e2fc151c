import { fileURLToPath } from 'node:url';
import { defineConfig, type EnvironmentConfig } from '@rsbuild/core';
import { pluginReact } from '@rsbuild/plugin-react';
import { assets } from './rsbuild.assets';
import { readCatalogue } from './tools/catalogue.mjs';

const base = '/Zolt.A2A.OrvexChat.App/';

/** Published libraries that the entry itself needs stand in files of their own, which change seldom. */
const library = (name: string, packages: string) => ({
  name,
  test: new RegExp(`[\\\\/]node_modules[\\\\/](${packages})[\\\\/]`),
  chunks: 'initial' as const,
  priority: 10,
  enforce: true,
});

const application: EnvironmentConfig = {
  plugins: [pluginReact()],
  source: {
    entry: { index: './src/app/start/index.ts' },
    // These packages are published for newer web views than ours.
    include: [/[\\/]node_modules[\\/](@mermaid-js|@reduxjs|linkify-it|mermaid|react-redux|uuid)[\\/]/],
  },
  resolve: { alias: { '~': './src' } },
  html: { template: './src/app/start/index.html', inject: 'head', scriptLoading: 'defer' },
  output: { assetPrefix: base, polyfill: 'usage' },
  splitChunks: {
    preset: 'none',
    cacheGroups: {
      polyfill: library('lib-polyfill', 'core-js|@swc/helpers'),
      i18n: library('lib-i18n', 'i18next|react-i18next'),
      react: library('lib-react', 'react|react-dom|scheduler|react-router'),
    },
  },
  tools: {
    rspack: (config, { addRules, rspack }) => {
      // Else every control of the UI kit that any screen uses would load with the first one.
      addRules({ test: /[\\/]antd-mobile[\\/]es[\\/]index\.js$/, sideEffects: false });
      const replace = (module: RegExp, by: string) =>
        new rspack.NormalModuleReplacementPlugin(module, fileURLToPath(new URL(by, import.meta.url)));
      config.plugins.push(
        replace(
          /[\\/]@mermaid-js[\\/]core[\\/]dist[\\/]text[\\/]markdown-warning\.js$/,
          './src/chat/render/text/elements/mermaidLabels.ts',
        ),
        // Diagrams as plain text, which nobody asks for.
        new rspack.IgnorePlugin({ resourceRegExp: /[\\/]ascii(\.js)?$/, contextRegExp: /[\\/]@?mermaid/ }),
        new rspack.experiments.VirtualModulesPlugin({
          'node_modules/orvex-messages/index.js': `export const catalogue = JSON.parse(${JSON.stringify(JSON.stringify(readCatalogue()))});`,
        }),
      );
    },
  },
};

export default defineConfig({ environments: { application, assets } });
