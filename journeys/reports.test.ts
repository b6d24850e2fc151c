/*
 * Runs the page of a single research report inside a simulated iOS host and checks what it shows,
 * what it asks the host for and what it tells it. The host writes down the calls of its functions
 * in window.__localHost.calls; sent() and exposures() read from there, so the tests can judge by
 * the messages as well as by the screen. The expected reports come from the local market's own
 * list, whose order the related rows follow.
 */
import type { FrameLocator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { reportsOn } from '../local/market/researchReports';
import { findSecurity } from '../local/market/securities';
import { answered, ask } from './conversation';
import { type PageOptions, useWorld } from './harness';

const { open } = useWorld();

const REPORT = 'orvex-info/qelm-ios.html';
/**
 * Newest first after the turn. The open report is ids[1] and is left out of its related ones, so
 * rank 1 is ids[0], rank 2 is ids[2], and from there on rank and index agree.
 */
const ids = reportsOn(findSecurity('600519.SH')!)
  .map(({ id }) => id)
  .reverse();

const openReport = (options: PageOptions = {}) =>
  open({ host: 'ios', file: REPORT, query: `pages=1&report=${ids[1]}`, ...options });

/** What the page sent to the phone by one of its functions, the newest last. */
const sent = (page: Page, member: string): Promise<string[]> =>
  page.evaluate(
    (name) =>
      window.__localHost.calls.filter((call) => call.member === name).map(({ args }) => String(args[0])),
    member,
  );

/**
 * Rank counts from one and travels as text.
 */
interface Exposure {
  ItemID: string;
  Rank: string;
}
/**
 * Messages with another action go through shellreq too; they become an empty list, which flatMap
 * drops.
 */
const exposures = async (page: Page): Promise<Exposure[]> =>
  (await sent(page, 'shellreq'))
    .map((text) => JSON.parse(text) as { data: { actionid?: string; params: Exposure } })
    .flatMap(({ data }) => (data.actionid === '922300020116' ? data.params : []));

const rows = (page: Page | FrameLocator) => page.locator('.related-qelm-item');

it.each([
  ['zh-CN', '阅读 1286', '相关推荐'],
  ['en-US', 'Read 1286', 'Related Reports'],
] as const)('shows a report, its readers and what is related to it (%s)', async (lang, reads, title) => {
  const own: string[] = [];
  const page = await openReport({
    lang,
    prepare: async (opened) =>
      opened.on('request', (request) => {
        const { pathname } = new URL(request.url());
        if (pathname.startsWith('/Zolt')) own.push(pathname);
      }),
  });
  await page.locator('.qelm-read', { hasText: reads }).waitFor();
  await page.locator('.related-title', { hasText: title }).waitFor();
  await rows(page).nth(4).waitFor();
  // Counts the requests under /Zolt: the page gets by with four at most, none of them outside its
  // own folder.
  expect(own.length).toBeLessThanOrEqual(4);
  expect(own.filter((path) => !path.includes('/orvex-info/'))).toEqual([]);

  await page.tap('[aria-label=max]');
  await page.waitForSelector(lang === 'en-US' ? '.qelm-detail.max.en-themes' : '.qelm-detail.max');

  const tags = page.locator('ai[id="600519.SH"]');
  const underlined = await tags.evaluateAll((all) =>
    all.map((one) => getComputedStyle(one).borderBottomStyle === 'solid'),
  );
  expect(underlined).toEqual([true, false, false, false, true]);
  // The third mention has no underline, and its tap must send nothing; the fifth has one. That is
  // why a single command is expected after two taps.
  await tags.nth(2).tap();
  await tags.nth(4).tap();
  expect((await sent(page, 'shell_Req')).map((text) => JSON.parse(text))).toEqual([
    {
      operate: 'pagejump',
      data: { functionid: '802300070001', parameter: { zoltcode: '600519.SH' } },
    },
  ]);
});

it('asks for related reports until there are no more, and tells which were seen', async () => {
  const page = await openReport();
  const toEnd = () => page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight));
  // Rows arrive in pages: five, then ten, then twelve, where the list ends. The last scroll must
  // not ask for a fourth page.
  await rows(page).nth(4).waitFor();
  await toEnd();
  await rows(page).nth(9).waitFor();
  await toEnd();
  await rows(page).nth(11).waitFor();
  await toEnd();
  await expect.poll(async () => (await exposures(page)).length).toBeGreaterThan(0);
  const seen = await exposures(page);
  expect(seen).toContainEqual(expect.objectContaining({ Rank: '12', ItemID: ids[12] }));
  // The jumps to the end have passed the first row by, so it may not count as seen.
  expect(seen).not.toContainEqual(expect.objectContaining({ Rank: '1' }));

  await rows(page).nth(5).scrollIntoViewIfNeeded();
  const sixth = async () => (await exposures(page)).filter(({ Rank }) => Rank === '6');
  // The row at index 5 has rank 6. A list of one means that it has been reported a single time.
  await expect.poll(sixth).toEqual([expect.objectContaining({ ItemID: ids[6] })]);
  expect(await sent(page, 'getQelmRelatedData')).toEqual(['1', '2', '3']);
});

it('opens a related report above, in the chosen size, and remembers that it was read', async () => {
  const page = await openReport();
  await page.tap('[aria-label=large]');
  // The third newest carries what may not run.
  const row = page.locator(`[data-id="${ids[2]}"]`);
  await row.tap();
  const above = page.frameLocator('.local-host-layer');
  await above.locator('.qelm-detail.large table').first().waitFor();
  await rows(above).first().waitFor();
  expect(await above.locator('html').evaluate(() => document.title)).toBe('');
  expect(await above.locator('.qelm-detail').innerHTML()).not.toMatch(
    /<script|onerror|onclick|javascript:|<iframe|<form/,
  );
  // Whatever took the report's place would have the phone's functions.
  await above.getByText('网站 / Website').tap();
  // The layer is a frame with a host of its own, so the call is found in its window and not in the
  // page's.
  const command = above.locator('body').evaluate(() => window.__localHost.calls.at(-1)?.args[0]);
  expect(JSON.parse(String(await command))).toMatchObject({
    operate: 'openurl',
    data: { url: 'https://www.example.com/report' },
  });
  await above.locator('[aria-label=back]').tap();
  await page.waitForSelector('.local-host-layer', { state: 'detached' });
  const colours = () =>
    rows(page).evaluateAll((all) => all.slice(0, 3).map((one) => getComputedStyle(one).color));
  // Rows that were read change colour. The first three are ids[0], ids[2] and ids[3], and only the
  // second has been opened, so it alone has to differ.
  const grey = async () => {
    const [first, second, third] = await colours();
    return first === third && first !== second;
  };
  expect(await grey()).toBe(true);
  // A fresh load must still know it, so the mark can't live in the page's memory alone.
  await page.reload();
  await rows(page).nth(4).waitFor();
  expect(await grey()).toBe(true);
});

it('opens from an answer, whose links write its name in capitals', async () => {
  const page = await open({ host: 'ios', query: 'pages=1' });
  await ask(page, '组件示例');
  await answered(page);
  await page.getByRole('button', { name: '打开研报' }).tap();
  const report = page.frameLocator('.local-host-layer');
  await report.locator('.related-title', { hasText: '相关推荐' }).waitFor();
  await report.locator('[aria-label=back]').tap();
  await page.waitForSelector('.local-host-layer', { state: 'detached' });
});
