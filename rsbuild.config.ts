import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { defineConfig, type EnvironmentConfig, type Rspack } from '@rsbuild/core';
import { pluginReact } from '@rsbuild/plugin-react';
import { assets, laterWorkers } from './rsbuild.assets';
import { firstScreen } from './rsbuild.firstScreen';
import { pages } from './rsbuild.pages';
import { versionFile } from './rsbuild.versionFile';
import { catalogueModules } from './tools/catalogue.mjs';

const base = '/Zolt.A2A.OrvexChat.App/';

/**
 * Published libraries that the first screen needs stand in files of their own, which change seldom. Left to itself the
 * bundler copies the small ones into every file that uses them.
 */
const library = (name: string, packages: string, chunks: 'initial' | 'async') => ({
  name,
  test: new RegExp(`[\\\\/]node_modules[\\\\/](${packages})[\\\\/]`),
  chunks,
  priority: 10,
  enforce: true,
});

/**
 * Polyfills come by use, and use is told by names alone: any `map` brings the one of iterators. These mend what
 * nobody here touches; together they weigh more than the router and slow JSON down.
 */
const needlessPolyfills = readdirSync(new URL('./node_modules/core-js/modules/', import.meta.url))
  .map((file) => file.replace(/\.js$/, ''))
  .filter((name) =>
    /^(esnext|web|es\.(iterator|json|set|map|weak-map|reflect|typed-array|array-buffer|uint8-array))\.|^es\.(error\.cause|array\.(push|unshift|includes|reduce))$/.test(
      name,
    ),
  );

const kitRender = /[\\/]antd-mobile[\\/]es[\\/]utils[\\/]unstable-render\.js$/;

/** A package that moves the module which we replace would otherwise bring it back without a word. */
const mustBeMet = (module: RegExp, file: string): Rspack.RspackPluginInstance => ({
  apply({ hooks }) {
    hooks.thisCompilation.tap('orvex:replaced', (compilation) => {
      compilation.hooks.finishModules.tap('orvex:replaced', (modules) => {
        if ([...modules].some((found) => found.nameForCondition() === file)) return;
        compilation.errors.push(
          new Error(`Nothing was replaced by ${file}: find where the package keeps ${module} now.`),
        );
      });
    });
  },
});

const application: EnvironmentConfig = {
  plugins: [
    // Its runtime is missing where `npm run dev` builds without a server of its own.
    pluginReact({ fastRefresh: false }),
    firstScreen(['i18n', 'app', 'chat', 'chat-runtime']),
    versionFile(),
  ],
  source: {
    entry: { index: './src/app/start/index.ts' },
    // These packages are published for newer web views than ours.
    include: [
      /[\\/]node_modules[\\/](@mermaid-js|@noble|@reduxjs|fast-png|iobuffer|linkify-it|mermaid|react-redux|uuid)[\\/]/,
      kitRender,
    ],
  },
  resolve: { alias: { '~': './src', 'pdfjs-dist$': 'pdfjs-dist/legacy/build/pdf.min.mjs' } },
  html: {
    template: './src/app/start/index.html',
    inject: 'head',
    scriptLoading: 'defer',
    // Pages read answers aloud when their build was asked for it.
    meta: process.env.ANSWER_SPEECH_ENABLED === '1' ? { 'orvex-answer-speech': '1' } : {},
  },
  // The entry names every file: each digit of their hashes weighs there.
  output: { assetPrefix: base, polyfill: 'usage', filenameHash: 'contenthash:8' },
  splitChunks: {
    preset: 'none',
    // Of source, a fifth of which travels. Smaller shared parts cost more as files than as copies.
    minSize: 30_000,
    cacheGroups: {
      polyfill: library('lib-polyfill', 'core-js|@swc/helpers', 'initial'),
      // Without its `Trans`, which puts elements into sentences: few screens do that, and none at the start.
      i18n: library('lib-i18n', 'i18next|react-i18next(?!.*[\\\\/]Trans)', 'async'),
      messages: library('messages', 'orvex-messages[\\\\/]messagesOf', 'async'),
      react: library(
        'lib-react',
        'react|react-dom|scheduler|react-router|react-redux|use-sync-external-store',
        'async',
      ),
      data: library('lib-data', '@reduxjs/toolkit|redux|redux-thunk|immer|uuid', 'async'),
      dates: library('lib-dates', 'dayjs', 'async'),
      // The sheets of shared parts in one file, else each screen brings copies. What few screens use would only make the
      // start heavier.
      parts: {
        name: 'parts',
        minChunks: 8,
        type: 'css/mini-extract',
        test: /[\\/]src[\\/]ui[\\/]/,
        chunks: 'async' as const,
        priority: 20,
        enforce: true,
      },
      // The only scripts that old web views needn't read: see tools/targets.mjs.
      pdf: library('lib-pdf', 'react-pdf|pdfjs-dist', 'async'),
      // Many lazily loaded parts talk to the agent; each would bring a copy of its client.
      agent: {
        name: 'chat-runtime',
        test: /[\\/]src[\\/]chat[\\/]engine[\\/]client[\\/]/,
        chunks: 'async' as const,
        priority: 10,
        enforce: true,
      },
    },
  },
  tools: {
    // While a sheet loads, WebKit draws no new elements that stand behind it: in the head, that is all of them.
    cssExtract: { pluginOptions: { insert: (sheet) => document.body.appendChild(sheet) } },
    swc: { env: { exclude: needlessPolyfills } },
    rspack: (config, { addRules, rspack }) => {
      // Else every control of the UI kit that any screen uses would load with the first one.
      addRules({ test: /[\\/]antd-mobile[\\/]es[\\/]index\.js$/, sideEffects: false });
      const replace = (module: RegExp, by: string) => {
        const file = fileURLToPath(new URL(by, import.meta.url));
        return [new rspack.NormalModuleReplacementPlugin(module, file), mustBeMet(module, file)];
      };
      config.plugins.push(
        ...replace(kitRender, './src/ui/unstableSetRender.ts'),
        ...replace(
          /[\\/]@mermaid-js[\\/]core[\\/]dist[\\/]text[\\/]markdown-warning\.js$/,
          './src/chat/render/text/elements/code/mermaidLabels.ts',
        ),
        // Diagrams as plain text, which nobody asks for.
        new rspack.IgnorePlugin({ resourceRegExp: /[\\/]ascii(\.js)?$/, contextRegExp: /[\\/]@?mermaid/ }),
        new rspack.experiments.VirtualModulesPlugin(
          Object.fromEntries(
            Object.entries(catalogueModules()).map(([name, code]) => [`node_modules/${name}/index.js`, code]),
          ),
        ),
      );
    },
  },
};

export default defineConfig({
  dev: { assetPrefix: base },
  environments: { application, assets, laterWorkers, pages },
});
