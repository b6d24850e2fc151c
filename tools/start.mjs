// npm start: installs what is missing, builds, and serves the application with its local outside world.
import { spawnSync } from 'node:child_process';
import { createServer } from 'node:net';
import { ensureInstalled, fail, requireNode, run } from './setup.mjs';

const isFree = (port) =>
  new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(false));
    server.listen(port, '127.0.0.1', () => server.close(() => resolve(true)));
  });

/** Building takes its time: nobody should learn only afterwards that another program has the port. */
async function requirePort(port) {
  if (await isFree(port)) return;
  let other = port + 1;
  while (!(await isFree(other))) other += 1;
  fail(`Port ${port} is taken; choose another one with PORT=${other} npm start.`);
}

requireNode();
await requirePort(Number(process.env.PORT || 5180));
ensureInstalled();
console.log('Building …');
run('node_modules/@rsbuild/core/bin/rsbuild.js', ['build', '--log-level', 'warn']);
const { status } = spawnSync(process.execPath, ['--import', 'tsx', 'local/main.ts'], { stdio: 'inherit' });
process.exit(status ?? 0);
