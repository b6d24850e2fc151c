// npm test: everything that CI does, quickest first.
import { ensureChromium } from './chromium.mjs';
import { ensureInstalled, requireNode, run } from './setup.mjs';

const steps = [
  ['Formatting', 'prettier/bin/prettier.cjs', ['--check', '--log-level', 'warn', '.']],
  ['Types', 'typescript-native/bin/tsc', []],
  ['Lint', 'oxlint/bin/oxlint', ['--deny-warnings']],
  ['Import directions', 'dependency-cruiser/bin/dependency-cruise.mjs', ['src', 'local']],
  ['Unit tests', 'vitest/vitest.mjs', ['run']],
  ['Production build', '@rsbuild/core/bin/rsbuild.js', ['build']],
];

requireNode();
ensureInstalled();
console.log('── Message keys');
run('tools/messageKeys.mjs');
for (const [name, script, args] of steps) {
  console.log(`\n── ${name}`);
  run(`node_modules/${script}`, args);
}
console.log('\n── Old web views');
run('tools/targets.mjs');
process.env.CHROMIUM_PATH = ensureChromium();
console.log('\n── Browser journeys');
run('node_modules/vitest/vitest.mjs', ['run', '--config', 'journeys/vitest.config.ts']);
