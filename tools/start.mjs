// npm start: installs what is missing, builds, and serves the application with its local outside world.
import { spawnSync } from 'node:child_process';
import { ensureInstalled, requireNode, run } from './setup.mjs';

requireNode();
ensureInstalled();
run('node_modules/@rsbuild/core/bin/rsbuild.js', ['build']);
const { status } = spawnSync(process.execPath, ['--import', 'tsx', 'local/main.ts'], { stdio: 'inherit' });
process.exit(status ?? 0);
