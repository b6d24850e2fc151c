// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { dateLabel } from './relatedRow';

const asked: unknown[][] = [];
const KEY = 's.orvex.example/visitedQelmList';
const DAY_MS = 24 * 60 * 60 * 1000;
const reports = (count: number) => Array.from({ length: count }, (_, index) => ({ id: `r${index}` }));

/** The page as the phone loads it, with a report on it. */
async function openPage(reportId = 'own') {
  vi.resetModules();
  document.body.innerHTML = ['qelm-detail', 'qelm-read', 'qelm-related', 'related-qelm-bottom']
    .map((name) => `<div class="${name}"></div>`)
    .join('');
  const { readHistory } = await import('./readHistory');
  const page = await import('./relatedReports');
  readHistory.add(reportId);
  page.startRelatedReports(reportId, 'en');
  return page;
}

beforeEach(() => {
  asked.length = 0;
  localStorage.clear();
  vi.stubGlobal('zlobject', { getQelmRelatedData: (...values: unknown[]) => asked.push(values) });
});

it.each([
  ['a full page', 1, reports(5), 2],
  ['a page whose number is a text, as JSON', '2', JSON.stringify(reports(5)), 3],
  ['a short page', 1, reports(4), undefined],
  ['an empty page', 3, [], undefined],
  ['what can’t be read', 1, '[{', undefined],
])('after %s asks for what may follow', async (_name, number, delivered, next) => {
  const page = await openPage();
  expect(asked).toEqual([[1, 5, 'own', 'en']]);
  page.refreshQelmRelatedData();
  expect(asked).toHaveLength(1);
  page.setQelmRelatedData(number, delivered);
  page.refreshQelmRelatedData();
  page.refreshQelmRelatedData();
  expect(asked.slice(1).map(([wanted]) => wanted)).toEqual(next ? [next] : []);
});

it('remembers for two weeks what was read, also by pages above', async () => {
  const now = Date.now();
  const visit = (id: string, days: number) => ({ id, time: now - days * DAY_MS });
  localStorage.setItem(KEY, JSON.stringify([visit('r0', 13), visit('r1', 15), visit('own', 1)]));
  const page = await openPage();
  page.setQelmRelatedData(1, reports(4));
  const rows = [...document.querySelectorAll('.related-qelm-item')];
  expect(rows.map((row) => row.classList.contains('read'))).toEqual([true, false, false, false]);

  const above = [visit('above', 0), ...JSON.parse(localStorage.getItem(KEY) ?? '')];
  localStorage.setItem(KEY, JSON.stringify(above));
  page.openRelatedReport(rows[2]);
  const stored = JSON.parse(localStorage.getItem(KEY) ?? '') as { id: string }[];
  expect(stored.map(({ id }) => id)).toEqual(['r2', 'above', 'own', 'r0']);
});

it('remembers on the page alone where storage is blocked', async () => {
  const blocked = () => {
    throw new DOMException('denied', 'SecurityError');
  };
  vi.stubGlobal('localStorage', { getItem: blocked, setItem: blocked });
  const page = await openPage();
  page.setQelmRelatedData(1, reports(5));
  page.openRelatedReport(document.querySelector('[data-id=r3]')!);
  page.setQelmRelatedData(2, reports(5));
  vi.unstubAllGlobals();
  const read = [...document.querySelectorAll<HTMLElement>('.read')].map(({ dataset }) => dataset.index);
  expect(read).toEqual(['3', '8']);
});

const values = { SourceReportId: 'own', reportid: 'r0' };

it.each([
  ['an iPhone an object', 'iPhone; CPU iPhone OS 17_5 like Mac OS X', values],
  [
    'other phones a list',
    'Linux; Android 14',
    Object.entries(values).map(([paramname, paramvalue]) => ({ paramname, paramvalue })),
  ],
])('tells %s of a tap, and has it open the report', async (_name, userAgent, params) => {
  const shellreq = vi.fn<(command: string) => void>();
  vi.stubGlobal('zlobject', { shellreq });
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  const page = await openPage();
  page.setQelmRelatedData(1, [{ id: 'r0', title: '"a\\b"' }]);
  page.openRelatedReport(document.querySelector('.related-qelm-title')!);
  expect(shellreq.mock.calls.map(([command]) => JSON.parse(command))).toEqual([
    { operate: 'useraction', data: { actionid: '922300020099', params } },
    {
      operate: 'pagejump',
      data: { functionid: '80000001', isNoInfo: 1, docId: 'r0', docTitle: '"a\\b"' },
    },
  ]);
});

it.each([
  ['2026-05-06 09:30', '09:30'],
  ['2025-05-06 09:30', '05-06'],
  ['2026-05-05T09:30', '05-05'],
  ['2026-05-06', '05-06'],
  ['', ''],
])('dates a report of %s', (date, label) => {
  expect(dateLabel(date, new Date(2026, 4, 6, 23))).toBe(label);
});
