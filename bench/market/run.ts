// npm run bench:market: how long a pushed table takes from the market worker to formatted rows on the page, beside the
// same table as JSON that is parsed and formatted the plain way, and how much garbage it leaves. Compare ratios within
// one run; the machine is never quiet.
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import { chromium, type Browser, type Page } from 'playwright-core';
import { tableFrame } from '../../local/market/frames';
import { ensureChromium } from '../../tools/chromium.mjs';
import { run } from '../../tools/setup.mjs';
import { heapGrowth } from './heapGrowth';
import type { Bench } from './page';
import { quoteTables } from './quoteFeed';

const MOST_TIMES_JSON = 0.3;
const TABLES = 40;
const WARM_UP = 150;
const PUSHES = 240;
/** A cheap phone's main thread, as far as slowing one thread down can tell. */
const PHONE = 4;
/** Megabytes for young objects: enough that none is collected between two readings. */
const NURSERY = 64;

const ways = ['frame', 'json'] as const;
type Way = (typeof ways)[number];
declare const bench: Bench;

run('node_modules/@rsbuild/core/bin/rsbuild.js', ['build', '--config', 'bench/market/rsbuild.config.ts']);

const tables = quoteTables(TABLES);
const frames = tables.map((table) => tableFrame(1, table));
const texts = tables.map(({ columns, rows }) => JSON.stringify({ columns, rows }));
const { columns, rows } = tables[0];
const fields = columns.filter(({ kind }) => kind !== 'text' && kind !== 'time').map(({ name }) => name);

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

async function openPage(browser: Browser): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(address);
  await page.evaluate(([count, names]) => bench.open(count, names), [TABLES, fields] as const);
  for (let table = 0; table < 3; table += 1) await page.evaluate((index) => bench.check(index), table);
  return page;
}

/** To and fro, so that each table is one push away from the last. */
function tableAt(push: number): number {
  const place = push % (2 * TABLES - 2);
  return place < TABLES ? place : 2 * TABLES - 2 - place;
}

const measure = (page: Page, way: Way, push: number) =>
  page.evaluate(([way, index]) => bench.measure(way, index), [way, tableAt(push)] as const);

const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1];

async function times(browser: Browser, slowDown: number): Promise<Record<Way, number>> {
  const page = await openPage(browser);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowDown });
  const found = { frame: [] as number[], json: [] as number[] };
  for (let push = 3; push < WARM_UP + PUSHES; push += 1) {
    for (const way of ways) {
      const time = await measure(page, way, push);
      if (push >= WARM_UP) found[way].push(time);
      await sleep(10);
    }
  }
  await page.close();
  return { frame: median(found.frame), json: median(found.json) };
}

/** Bytes that a push allocates in the page and its workers, on average over all tables. */
async function garbage(browser: Browser): Promise<Record<Way, number>> {
  const page = await openPage(browser);
  const growth = await heapGrowth(page);
  const average = async (count: number, action: (push: number) => Promise<unknown>) => {
    const found: number[] = [];
    for (let push = 0; push < count; push += 1) found.push(await growth(() => action(push)));
    // Where a heap has shrunk, something was collected in between.
    const whole = found.filter((bytes) => bytes > 0);
    return whole.reduce((sum, bytes) => sum + bytes, 0) / whole.length;
  };
  const cycle = 2 * TABLES - 2;
  for (let push = 3; push < 3 * cycle; push += 1) await measure(page, 'frame', push);
  const asking = await average(cycle, () => page.evaluate(() => 0));
  const frame = await average(cycle, (push) => measure(page, 'frame', push));
  const json = await average(10, (push) => measure(page, 'json', push));
  return { frame: frame - asking, json: json - asking };
}

const executablePath = ensureChromium();
const browser = await chromium.launch({ executablePath });
const phone = await times(browser, PHONE);
const here = await times(browser, 1);
await browser.close();
const heapFlags = `--js-flags=--min-semi-space-size=${NURSERY} --max-semi-space-size=${NURSERY}`;
const roomy = await chromium.launch({ executablePath, args: [heapFlags] });
const bytes = await garbage(roomy);
await roomy.close();
server.close();

const line = (name: string, { frame, json }: Record<Way, number>, unit: string, digits: number) =>
  console.log(
    `${name.padEnd(30)}${[frame, json].map((value) => `${value.toFixed(digits)} ${unit}`.padStart(10)).join('')}` +
      `${(frame / json).toFixed(2).padStart(8)}×`,
  );
const kilo = ({ frame, json }: Record<Way, number>) => ({ frame: frame / 1000, json: json / 1000 });
const size = frames[0].length;
console.log(`\n${rows.length} rows of ${columns.length} columns, median of ${PUSHES} pushes`);
console.log(`${''.padEnd(30)}${'frame'.padStart(10)}${'JSON'.padStart(10)}`);
line(`page at 1/${PHONE} of its speed`, phone, 'ms', 2);
line('page at full speed', here, 'ms', 2);
line('garbage per push', kilo(bytes), 'kB', 0);
console.log(`\nThe frame itself has ${Math.round(size / 1000)} kB.`);
if (phone.frame > MOST_TIMES_JSON * phone.json) {
  console.error(`On a phone a frame takes more than ${MOST_TIMES_JSON} times as long as JSON.`);
  process.exitCode = 1;
}
if (bytes.frame > size) {
  console.error('A push leaves more garbage than it has bytes.');
  process.exitCode = 1;
}
