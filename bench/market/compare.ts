// npx tsx bench/market/compare.ts FOLDER [options]: measures our live list and our price chart beside the plain ones of
// a folder with the comparison (its README tells the options). The floor is what the same drawing costs by hand.
import { spawnSync } from 'node:child_process';
import { resolve } from 'node:path';
import { build } from 'esbuild';
import { ownScreenBuild } from '../../journeys/ownScreen';

const [folder, ...options] = process.argv.slice(2);
const outdir = resolve('.cache/bench/compare');
const ours = { table: 'liveList', chart: 'trendChart' };

const additions = await Promise.all(
  Object.entries(ours).map(async ([group, name]) => {
    const settings = ownScreenBuild(`../bench/market/${name}.tsx`);
    await build({ ...settings, outdir, format: 'esm', loader: { ...settings.loader, '.css': 'text' } });
    return ['--add', `${group}:ours=${outdir}/${name}.js`];
  }),
);
const usual = ['--only', 'table,scroll,chart', '--cand', 'floor-window,svg-cached,ours'];
const { status } = spawnSync(
  process.execPath,
  // The first of two that name the same counts.
  [resolve(folder, 'run.mjs'), ...options, ...usual, ...additions.flat()],
  { stdio: 'inherit' },
);
process.exitCode = status ?? 1;
