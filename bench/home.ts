// npm run bench:home: how often the market home keeps a finger waiting while it scrolls through A shares on a cheap
// phone, with every other market opened before, beside a home where nothing else was opened. Compare within one run; the
// machine is never quiet. DIST names the build.
import { chromium, type Page } from 'playwright-core';
import { startLocalWorld } from '../local/server';
import { findChromium } from '../tools/chromium.mjs';
import { longTasks, openPhone, scroll, shows } from './phone';

const ROUNDS = Number(process.env.ROUNDS ?? 3);
const SCROLL_MS = 10_000;
const MARKETS = ['ETF', '港股', '美股', '全球', '基金', 'A股'];

const { port, close } = await startLocalWorld({ port: 0, dist: process.env.DIST ?? 'dist' });
const browser = await chromium.launch({ executablePath: findChromium() });

async function openMarket(): Promise<Page> {
  const page = await openPhone(browser, `http://localhost:${port}/Zolt.A2A.OrvexChat.App/#/stockHome`);
  await page.getByRole('tab', { name: '市场', exact: true }).tap();
  await shows(page, '.ranking-table__row');
  return page;
}

async function scrollThrough(page: Page): Promise<number[]> {
  await page.bringToFront();
  const start = Date.now();
  return longTasks(page, () =>
    scroll(page, (swipe) => {
      if (Date.now() - start > SCROLL_MS) return null;
      return swipe % 8 < 4 ? 'down' : 'up';
    }),
  );
}

const alone = await openMarket();
const among = await openMarket();
for (const market of MARKETS) {
  await among.getByRole('tab', { name: market, exact: true }).tap();
  // As long as one looks at it, and until its lines are there.
  await among.waitForTimeout(5000);
}

const homes = [
  { name: 'nothing else opened', page: alone, tasks: [] as number[] },
  { name: 'all six markets opened', page: among, tasks: [] as number[] },
];
for (let round = 0; round < ROUNDS; round += 1) {
  for (const { page, tasks } of homes) tasks.push(...(await scrollThrough(page)));
}
await browser.close();
await close();

console.log(`Scrolling through A shares, ${ROUNDS} times ${SCROLL_MS / 1000} s`);
for (const { name, tasks } of homes) {
  const longest = Math.round(Math.max(0, ...tasks));
  console.log(
    `${name.padEnd(26)}${String(tasks.length).padStart(4)} tasks over 50 ms, longest ${longest} ms`,
  );
}
const [without, within] = homes.map(({ tasks }) => tasks.length);
if (within > without) {
  console.error('Hidden markets keep the finger waiting.');
  process.exitCode = 1;
}
