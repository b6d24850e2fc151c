// npm run fix: mends what lint can mend, then formats. What is left for you to mend is listed and fails.
import { spawnSync } from 'node:child_process';
import { ensureInstalled, requireNode, run } from './setup.mjs';

requireNode();
ensureInstalled();
const { status } = spawnSync(
  process.execPath,
  ['node_modules/oxlint/bin/oxlint', '--fix', '--deny-warnings'],
  { stdio: 'inherit' },
);
run('node_modules/prettier/bin/prettier.cjs', ['--write', '--log-level', 'warn', '.']);
process.exitCode = status ?? 1;
