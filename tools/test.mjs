// npm test: everything that CI does, quickest first. npm test -- src/market journeys/chat: only these tests.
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

const vitest = 'node_modules/vitest/vitest.mjs';

function runJourneys(parts = []) {
  process.env.CHROMIUM_PATH = ensureChromium();
  console.log('\n── Browser journeys');
  run(vitest, ['run', '--config', 'journeys/vitest.config.ts', ...parts]);
}

/** A list of a thousand files would hide what a test says. */
const quietly = ([name, script, args]) => [name, script, [...args, '--log-level', 'warn']];

function runStep([name, script, args]) {
  console.log(`\n── ${name}`);
  run(`node_modules/${script}`, args);
}

requireNode();
ensureInstalled();
const parts = process.argv.slice(2);
const journeys = parts.filter((part) => part.startsWith('journeys'));
const units = parts.filter((part) => !journeys.includes(part));
if (parts.length) {
  if (units.length) run(vitest, ['run', ...units]);
  if (journeys.length) {
    runStep(quietly(steps.at(-1)));
    runJourneys(journeys);
  }
} else {
  console.log('── Message keys');
  run('tools/messageKeys.mjs');
  console.log('\n── Style classes');
  run('tools/styleClasses.mjs');
  console.log('\n── Exported names');
  run('tools/exportNames.mjs');
  steps.forEach(runStep);
  console.log('\n── Old web views');
  run('tools/targets.mjs');
  runJourneys();
}
