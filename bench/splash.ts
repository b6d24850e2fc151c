// npm run bench:splash: how many frames an outside page draws on a cheap phone, with our script in it and without. The
// page restyles 500 of its elements in every frame and holds a closed dialog. Compare within one run; the machine is
// never quiet. DIST names the build.
import { chromium, type Page } from 'playwright-core';
import { findChromium } from '../tools/chromium.mjs';
import { openPhone } from './phone';

const ROUNDS = Number(process.env.ROUNDS ?? 24);
const ROUND_MS = 800;
const SCRIPT = `${process.env.DIST ?? 'dist'}/orvex-splash-navigation.js`;
const LEAST = 0.9;

const browser = await chromium.launch({ executablePath: findChromium() });

async function openRestlessPage(): Promise<Page> {
  const page = await openPhone(browser, 'about:blank');
  await page.setContent(
    `<!doctype html><meta name="viewport" content="width=device-width">
    <div role="dialog" aria-modal="true" style="display:none">closed</div>
    ${'<span>品</span>'.repeat(500)}${'<p>本季新品已经到店，欢迎预约品鉴。</p>'.repeat(1500)}`,
  );
  return page;
}

const framesOf = (page: Page): Promise<number> =>
  page.evaluate(
    (lasting) =>
      new Promise<number>((done) => {
        const restless = [...document.querySelectorAll('span')];
        const start = performance.now();
        let frames = 0;
        const draw = (now: number) => {
          if (now - start > lasting) return done(frames);
          frames += 1;
          restless.forEach((element, index) => {
            element.style.fontSize = `${12 + ((frames + index) % 9)}px`;
          });
          return requestAnimationFrame(draw);
        };
        requestAnimationFrame(draw);
      }),
    ROUND_MS,
  );

const without = await openRestlessPage();
const within = await openRestlessPage();
await within.addScriptTag({ path: SCRIPT });

const pages = [
  { name: 'without the script', page: without, frames: 0 },
  { name: 'with it', page: within, frames: 0 },
];
for (let round = 0; round < ROUNDS; round += 1) {
  for (const one of pages) {
    await one.page.bringToFront();
    one.frames += await framesOf(one.page);
  }
}
await browser.close();

for (const { name, frames } of pages) {
  const perSecond = (frames * 1000) / (ROUNDS * ROUND_MS);
  console.log(`${name.padEnd(20)}${String(frames).padStart(6)} frames, ${perSecond.toFixed(1)} a second`);
}
const share = pages[1].frames / pages[0].frames;
console.log(`${share.toFixed(3)} × as many with the script; at least ${LEAST} are wanted.`);
if (share < LEAST) process.exitCode = 1;
