import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

const inDatabase = { level: 'trace', selectedLogStorage: { sink: 'indexeddb' } };
const SHARE = '600519.SH';

/** A page where workers can be started by hand. */
async function openLogs(route: string): Promise<Page> {
  const page = await open({ route });
  await page.waitForFunction(() => document.querySelector('#root')?.childElementCount);
  await drawOwnScreen(page, './workerLogPage.ts');
  return page;
}

/** Stored records as "owner app scope", each kind once. */
const storedKinds = (page: Page) =>
  page.evaluate(async () => {
    const rows = await new window.workerLog.BrowserLogStore().queryRows();
    return Array.from(new Set(rows.map(({ ownership, app, scope }) => `${ownership} ${app} ${scope}`)));
  });

it('keeps the log of the later shared worker where it is told to, while the live one goes on', async () => {
  const page = await openLogs('/stockHome');
  const homeShows = async (price: string) => {
    await control('market', { price: { code: SHARE, value: Number(price.replace(',', '')) } });
    await page.waitForSelector(`.watchlist-table__row:has-text("${SHARE}"):has-text("${price}")`);
  };
  await homeShows('1,501.25');

  const first = await page.evaluate(async (logConfig) => {
    const worker = new window.workerLog.HandStartedWorker('shared');
    await worker.configureLog(logConfig);
    const key = await worker.connect();
    return { key, count: (await worker.query()).resultSet.recordCount };
  }, inDatabase);
  expect(first.count).toBe(1);
  const kinds = await storedKinds(page);
  expect(kinds.filter((kind) => kind.startsWith('sharedworker-global'))).toEqual([
    'sharedworker-global drumo Drumo.SharedWorker',
  ]);
  expect(kinds).toEqual(
    expect.arrayContaining([
      'page drumo Drumo.WASM',
      'page drumo Drumo.HalvoClient',
      'page drumo Drumo.ClientRequestManager',
      'page wsclient WSClient.HQBaseWSClient',
    ]),
  );
  await homeShows('1,502.75');

  await control('user', { id: 'chen.hao' });
  // Its worker is the same; only the key changes.
  const second = await page.evaluate(async () => {
    const worker = new window.workerLog.HandStartedWorker('shared');
    const key = await worker.connect();
    await worker.query();
    return { key, log: JSON.stringify(await new window.workerLog.BrowserLogStore().queryRows()) };
  });
  expect(second.key).not.toBe(first.key);
  // Each connection proves itself with a query of its own.
  for (const request of ['wdc-3', 'wdc-2']) expect(second.log).toContain(`${request}-connect-health`);
  for (const key of [first.key, second.key]) expect(second.log).not.toContain(key);

  expect(await requests('/wdc/logs')).toEqual([]);
  await page.evaluate(async () => {
    const worker = new window.workerLog.HandStartedWorker('shared');
    await worker.configureLog({ selectedLogStorage: null, logEndpoint: '/wdc/logs', logToken: 'local-log' });
    await worker.query();
  });
  await expect
    .poll(async () => JSON.stringify((await requests('/wdc/logs')).map(({ body }) => body)))
    .toContain('query halvo send');
  expect((await requests('/wdc/logs'))[0].headers).toMatchObject({ 'x-wdc-log-token': 'local-log' });
});

it('keeps the log of the later format worker, which formats no giant table whole', async () => {
  const page = await openLogs('/assets/halvo-poc');
  const lines: string[] = [];
  page.on('console', (message) => lines.push(message.text()));
  const results = await page.evaluate(async (logConfig) => {
    const { HandStartedWorker } = window.workerLog;
    const market = new HandStartedWorker('dedicated');
    await market.configureLog(logConfig);
    await market.connect();
    const table = await market.query();
    const later = new HandStartedWorker('format');
    await later.configureLog(logConfig);
    const live = new HandStartedWorker('liveFormat');
    return [
      await later.format(table, 10_485_761),
      await later.format(table, 10_485_760),
      await live.format(table, 10_485_761),
    ];
  }, inDatabase);
  expect(results.map(({ status, error }) => error ?? status)).toEqual([
    'HQFormat 全量格式化输入超过安全阈值: dataBufferBytes=10485761, maxDataBufferBytes=10485760',
    0,
    0,
  ]);
  expect(await storedKinds(page)).toEqual(
    expect.arrayContaining(['page hqformat HQFormat.FormatManager', 'page drumo Drumo.WebWorker']),
  );
  expect(lines.filter((line) => /\[(INFO|DEBUG|TRACE)\]/.test(line))).toEqual([]);
});

it('exports what is stored, and keeps to its limit', async () => {
  const page = await openLogs('/assets/halvo-poc');
  const counts = await page.evaluate(async () => {
    const store = new window.workerLog.BrowserLogStore();
    const records = Array.from({ length: 1200 }, (_, time) => ({
      time,
      scope: 'A',
      level: 'info' as const,
      message: 'm',
    }));
    await store.appendPayload({
      schemaVersion: 1,
      app: 'drumo',
      runtime: 'main',
      ownership: 'page',
      records,
    });
    const { manifest, files } = await store.exportLogs({ logChunkBytes: 100_000 });
    const lines = files.slice(1).map(({ content }) => content.split('\n').length - 1);
    const { recordCount, chunks } = manifest as { recordCount: number; chunks: { recordCount: number }[] };
    return { lines, recordCount, inChunks: chunks.map((chunk) => chunk.recordCount) };
  });
  expect(counts.recordCount).toBe(1200);
  expect(counts.lines).toEqual(counts.inChunks);
  expect(counts.lines.reduce((sum, count) => sum + count)).toBe(1200);

  await page.evaluate(async () => {
    const indexedDB = { logRetention: { logMaxRecords: 100 } };
    const worker = new window.workerLog.HandStartedWorker('dedicated');
    await worker.configureLog({ level: 'trace', selectedLogStorage: { sink: 'indexeddb', indexedDB } });
  });
  const stored = () =>
    page.evaluate(async () => (await new window.workerLog.BrowserLogStore().getSummary()).recordCount);
  await expect.poll(stored).toBe(100);
});
