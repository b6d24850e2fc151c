import { fileURLToPath } from 'node:url';
import { build, type BuildOptions, type Plugin } from 'esbuild';
import type { Page } from 'playwright-core';
import { catalogueModules } from '../tools/catalogue.mjs';

const messages: Plugin = {
  name: 'messages',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /^orvex-messages\// }, ({ path }) => ({ path, namespace: 'messages' }));
    onLoad({ filter: /.*/, namespace: 'messages' }, ({ path }) => ({ contents: catalogueModules()[path] }));
  },
};

/** How a screen beside this file is made into one script and one style sheet, apart from the application's build. */
export const ownScreenBuild = (entry: string): BuildOptions => ({
  entryPoints: [fileURLToPath(new URL(entry, import.meta.url))],
  bundle: true,
  outdir: 'out',
  format: 'iife',
  jsx: 'automatic',
  define: { 'process.env.NODE_ENV': '"production"' },
  loader: { '.svg': 'dataurl', '.woff2': 'empty', '.woff': 'empty', '.ttf': 'empty' },
  // Two thirds of everything, for diagrams that no such screen draws.
  external: ['mermaid', 'plotly.js-*'],
  logLevel: 'silent',
  alias: { '~': fileURLToPath(new URL('../src', import.meta.url)) },
  plugins: [messages],
});

/**
 * Draws a screen of the tests' own on an open page, made of the application's parts, for what none of its screens
 * shows by itself. `entry` is a file beside this one that renders on import.
 */
export async function drawOwnScreen(page: Page, entry: string): Promise<void> {
  const { outputFiles = [] } = await build({ ...ownScreenBuild(entry), write: false });
  for (const { path, text } of outputFiles) {
    if (path.endsWith('.css')) await page.addStyleTag({ content: text });
    else await page.addScriptTag({ content: text });
  }
}
