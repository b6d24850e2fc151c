// npm start: installs what is missing, builds, and serves the application with its local outside world.
import { spawnSync } from 'node:child_process';
import { ensureInstalled, requireNode, requirePort, run } from './setup.mjs';

requireNode();
await requirePort();
ensureInstalled();
console.log('Building …');
run('node_modules/@rsbuild/core/bin/rsbuild.js', ['build', '--log-level', 'warn']);
const { status } = spawnSync(process.execPath, ['--import', 'tsx', 'local/main.ts'], { stdio: 'inherit' });
process.exit(status ?? 0);
