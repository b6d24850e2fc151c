// npm run bench:market: how long a pushed table takes from the market worker to formatted rows on the page, beside the
// same table as JSON that is parsed and formatted the plain way, and how much garbage it leaves. Compare ratios within
// one run; the machine is never quiet.
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import { chromium, type Page } from 'playwright-core';
import { tableFrame } from '../../local/market/frames';
import { ensureChromium } from '../../tools/chromium.mjs';
import { run } from '../../tools/setup.mjs';
import type { Bench } from './page';
import { heapGrowth } from './heapGrowth';
import { quoteTables } from './quoteFeed';

const TABLES = 40;
const WARM_UP = 60;
const PUSHES = 240;
/** A cheap phone's main thread, as far as slowing one thread down can tell. */
const PHONE = 4;

run('node_modules/@rsbuild/core/bin/rsbuild.js', ['build', '--config', 'bench/market/rsbuild.config.ts']);

const tables = quoteTables(TABLES);
const frames = tables.map((table) => tableFrame(1, table));
const texts = tables.map(({ columns, rows }) => JSON.stringify({ columns, rows }));
const fields = tables[0].columns
  .filter(({ kind }) => kind !== 'text' && kind !== 'time')
  .map(({ name }) => name);

const server = createServer(({ url = '/' }, response) => {
  const [, kind, index] = url.split('/');
  // Only isolated pages get a clock that tells microseconds.
  response.setHeader('cross-origin-opener-policy', 'same-origin');
  response.setHeader('cross-origin-embedder-policy', 'require-corp');
  if (kind === 'frame') return response.end(frames[Number(index)]);
  if (kind === 'json') return response.end(texts[Number(index)]);
  response.setHeader('content-type', kind === '' ? 'text/html' : 'text/javascript');
  const page = '<!doctype html><link rel="icon" href="data:,"><script src="/assets/bench/page.js"></script>';
  return response.end(kind === '' ? page : readFileSync(`.cache/bench/market${url}`));
});
await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
const address = `http://localhost:${(server.address() as AddressInfo).port}/`;

/** To and fro, so that each table is one push away from the last. */
function tableAt(push: number): number {
  const place = push % (2 * TABLES - 2);
  return place < TABLES ? place : 2 * TABLES - 2 - place;
}

declare const bench: Bench;
const measure = (page: Page, way: 'frame' | 'json', push: number) =>
  page.evaluate(([way, index]) => bench.measure(way, index), [way, tableAt(push)] as const);

const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1];

const browser = await chromium.launch({ executablePath: ensureChromium() });
async function openPage(): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(address);
  await page.evaluate(([count, names]) => bench.open(count, names), [TABLES, fields] as const);
  for (let table = 0; table < 3; table += 1) await page.evaluate((index) => bench.check(index), table);
  return page;
}

async function times(slowDown: number) {
  const page = await openPage();
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowDown });
  const found = { frame: [] as number[], json: [] as number[] };
  for (let push = 3; push < WARM_UP + PUSHES; push += 1) {
    for (const way of ['frame', 'json'] as const) {
      const time = await measure(page, way, push);
      if (push >= WARM_UP) found[way].push(time);
      await sleep(10);
    }
  }
  await page.close();
  return { frame: median(found.frame), json: median(found.json) };
}

const phone = await times(PHONE);
const here = await times(1);
await browser.close();
const page2 = await chromium.launch({
  executablePath: ensureChromium(),
  args: ['--js-flags=--min-semi-space-size=64 --max-semi-space-size=64'],
});
{
  const page = await page2.newPage();
  await page.goto(address);
  await page.evaluate(([count, names]) => bench.open(count, names), [TABLES, fields] as const);
  for (let push = 0; push < 100; push += 1) await measure(page, 'frame', push);
  const grow = await heapGrowth(page);
  const nothing: number[][] = [],
    ours: number[][] = [],
    json: number[][] = [];
  for (let push = 100; push < 130; push += 1) {
    nothing.push(await grow(() => page.evaluate(() => 1)));
    ours.push(await grow(() => measure(page, 'frame', push)));
    json.push(await grow(() => measure(page, 'json', push)));
  }
  const med = (a: number[][]) => a[0].map((_, i) => median(a.map((r) => r[i])));
  console.log(med(nothing), med(ours), med(json), frames[0].length);
}
await page2.close();
server.close();
console.log(phone, phone.frame / phone.json, here, here.frame / here.json);
