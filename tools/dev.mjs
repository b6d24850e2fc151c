// npm run dev: builds again at each change, and serves the application with its local outside world. Reload to see it.
import { spawn } from 'node:child_process';
import { ensureInstalled, requireNode, requirePort } from './setup.mjs';

requireNode();
await requirePort();
ensureInstalled();
process.env.NODE_ENV = 'development';
const { createRsbuild, loadConfig } = await import('@rsbuild/core');
const { content } = await loadConfig();
const rsbuild = await createRsbuild({ rsbuildConfig: { ...content, mode: 'development' } });

let world;
rsbuild.onAfterBuild(() => {
  if (world) return;
  world = spawn(process.execPath, ['--import', 'tsx', 'local/main.ts'], { stdio: 'inherit' });
  world.on('exit', (code) => process.exit(code ?? 0));
});
process.on('exit', () => world?.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(0));
await rsbuild.build({ watch: true });
