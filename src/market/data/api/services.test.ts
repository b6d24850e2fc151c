// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadLatestBulletins } from './companyBulletins';
import { askTemplate } from './askTemplate';
import { loadCurrentManagement, loadValuationTrend } from './cloudCommands';
import { adjustSectorElements, createCustomSector, loadCustomSectors } from './customSectors';
import { documentIdOf, documentTypeOf, normalizeDocumentRecord } from './documentRecord';
import { loadShortReasons } from './hotStocks';
import { listFundIndices } from './fundService';
import { getHotTopicDetail, listHotEvents } from './hotTopics';
import { htmlToPlainText } from './htmlToPlainText';
import { loadHkOptionChain } from './optionService';
import { changeHoldingFlows } from './portfolios';
import { loadCcassHoldings, loadFundHolderStructure } from './reportGateway';
import { formatChineseMagnitude, normalizeReportDate, parseReportNumber } from './reportValues';

const host = { user: 'ann' };
const service = vi.fn<(path: string, body: string) => unknown>();

beforeEach(() => {
  host.user = 'ann';
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: host.user }) };
  // The page is told who is there, or it would write nothing.
  window.dispatchEvent(new Event('focus'));
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  service.mockReset();
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const reply = service(url, String(init.body ?? ''));
    return new Response(JSON.stringify(reply), { status: reply === undefined ? 500 : 200 });
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  delete window.zlobject;
});

it('asks for watchlists once, until one is made or another account has come', async () => {
  service.mockReturnValue({ success: true, data: [] });
  await loadCustomSectors();
  service.mockReturnValue({ success: true, data: [{ sectorId: 5 }] });
  await Promise.all([loadCustomSectors(), loadCustomSectors()]);
  expect(service).toHaveBeenCalledTimes(2);
  host.user = 'bob';
  await loadCustomSectors();
  expect(service).toHaveBeenCalledTimes(3);
  await createCustomSector({ parentSectorId: '0', sectorName: 'x', sectorType: 0 });
  await loadCustomSectors();
  expect(service).toHaveBeenCalledTimes(5);
});

it('hands over what a service says to a write, and nothing when it is down', async () => {
  const change = { sectorId: '5', addList: [], removeList: [], addTop: false, source: 'assets-watchlist' };
  service.mockReturnValue({ code: 500, message: 'full' });
  expect(await adjustSectorElements(change)).toEqual({ code: 500, message: 'full', success: false });
  service.mockReturnValue(undefined);
  expect(await changeHoldingFlows([], { portfolioChangeDate: '20261223' })).toBeUndefined();
  expect(service.mock.lastCall?.[0]).toMatch(/flow-change\?portfolioChangeDate=20261223$/);
});

it.each([
  ['the fund house', listFundIndices],
  ['the editors', () => askTemplate('templateId:A114')],
])('asks %s again under a renewed session, which the whole request names', async (_name, ask) => {
  vi.useFakeTimers();
  let session = 'former session';
  window.zlobject = {
    shellreq: (command) =>
      command.includes('getsessionid') ? session : JSON.stringify({ loginname: 'ann' }),
    refreshSession: () => void (session = 'next session'),
  };
  const named: string[] = [];
  vi.stubGlobal('fetch', async (_url: string, { headers, body }: RequestInit) => {
    named.push(JSON.stringify([headers, body]));
    return Response.json({}, { status: named.length === 1 ? 401 : 200 });
  });
  const answer = ask().catch(() => undefined);
  await vi.advanceTimersByTimeAsync(3000);
  await answer;
  vi.useRealTimers();
  expect(named.map((request) => request.includes('former'))).toEqual([true, false]);
});

it('reads topics by any of their names, and tells of a failure', async () => {
  const topic = { topicId: 1, topicName: '算力', F13_10973: '884215.qz，884160.QZ', stockCode: '688256.sh' };
  service.mockReturnValue({ data: { rows: [topic, { id: 2 }] } });
  const [event, ...rest] = await listHotEvents({ pageNum: 0, pageSize: 100 });
  expect(event).toMatchObject({ id: '1', title: '算力', indexZoltCode: '884215.QZ' });
  expect([event.relatedIndices.length, event.relatedStocks[0].zoltCode, rest]).toEqual([2, '688256.SH', []]);
  expect(JSON.parse(service.mock.lastCall?.[1] ?? '')).toMatchObject({ pageNo: 1, pageSize: 30, limit: 30 });
  service.mockReturnValue({ success: false });
  await expect(listHotEvents()).rejects.toMatchObject({ code: 'refused' });
  await expect(getHotTopicDetail('1')).rejects.toMatchObject({ code: 'refused' });
});

it('asks for reasons that it doesn’t know yet', async () => {
  service.mockReturnValue({ data: [{ code: '600519.sh', reason: '提价' }] });
  const ask = () => loadShortReasons({ zoltCodes: ['600519.sh', '600519.SH', 'X'], templateId: 'T407' });
  const both = await Promise.all([ask(), ask()]);
  expect(both).toEqual(Array(2).fill({ '600519.SH': '提价', X: '' }));
  await ask();
  expect(service.mock.calls.map(([, body]) => JSON.parse(body).zoltCodes)).toEqual([
    ['600519.SH', 'X'],
    ['X'],
  ]);
  await expect(loadShortReasons({ templateId: 'T.4' })).rejects.toThrow('templateId is invalid');
});

it.each([
  ['A&amp;B', 'A&B'],
  ['&#1114112;', '&#1114112;'],
  ['<p>one</p><p class="x">two&nbsp; three</p><script>bad()</script>', 'one\ntwo three'],
])('makes plain text of %s', (html, text) => {
  expect(htmlToPlainText(html)).toBe(text);
});

it('reads reports, and sends no code that would say something else', async () => {
  const columns = [{ values: ['a', 'b'] }, { values: [1] }, { values: [7, 8] }];
  service.mockReturnValue({ code: 0, success: true, data: { success: true, recCount: '2', columns } });
  const [, last] = await loadCcassHoldings(' 0700.hk ');
  expect(last).toEqual({ Name: 'b', EstimatedMarketValue: undefined, Id: 8 });
  expect(service.mock.lastCall?.[1]).toContain('zoltCode=0700.HK lan=');
  service.mockReturnValue({
    code: 0,
    success: true,
    data: { success: false, information: 'no such report' },
  });
  await expect(loadFundHolderStructure('510300.SH')).rejects.toThrow('no such report');
  service.mockClear();
  await loadFundHolderStructure('1] name=[x');
  await loadCcassHoldings('1 date=2');
  await loadLatestBulletins('1) OR (title:x');
  await loadLatestBulletins('AU(T+D).SGE');
  expect(service).not.toHaveBeenCalled();
});

it.each([
  ['announcements', () => loadLatestBulletins('600519.SH')],
  ['management', () => loadCurrentManagement('600519.SH')],
  ['valuation', () => loadValuationTrend({ zoltCode: '600519.SH' })],
])('takes %s that came too late for a failure, not for nothing', async (_name, load) => {
  service.mockReturnValue({ State: 0, Results: [{ State: 0, IsTimeOut: true, Value: null }] });
  await expect(load()).rejects.toThrow('took too long');
});

it('finds the next trading day before it asks for options', async () => {
  service.mockReturnValue({ result: 0, contents: ['2026-12-24'] });
  await expect(loadHkOptionChain('0700.hk')).rejects.toThrow('下一交易日查询失败');
  expect(service).toHaveBeenCalledOnce();
});

it.each([
  ['20261223', '2026-12-23'],
  ['2026-12-23', '2026-12-23'],
  ['2026/9/30 00:00:00', '2026-09-30'],
  [1, '1899-12-31'],
  [3_975_782_400, '2025-12-27'],
  ['soon', 'soon'],
])('reads the date %s', (value, date) => {
  expect(normalizeReportDate(value)).toBe(date);
});

it('reads and writes the numbers of reports', () => {
  expect([parseReportNumber('1,234.5%'), parseReportNumber('--'), parseReportNumber(1e100)]).toEqual([
    1234.5,
    undefined,
    undefined,
  ]);
  expect([9999, 10000, 1e8].map(formatChineseMagnitude)).toEqual(['9999', '1.00万', '1.00亿']);
});

it('knows documents by any of their names', () => {
  expect(
    normalizeDocumentRecord({ data: { 文档标题: 't', originalUrl: 'u', siteName: '新华网' } }),
  ).toMatchObject({
    title: 't',
    attachments: 'u',
    metadata: { 来源: '新华网' },
  });
  expect(normalizeDocumentRecord({ data: { other: 1 } })).toBeNull();
  expect(documentIdOf({ innerurl: '/news/page?docid=9' })).toBe('9');
  expect(documentTypeOf('news', { TYPE: 3 })).toBe('qelm');
});
