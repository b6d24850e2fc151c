// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import type { DataBlock } from './buildCitationTable';
import { type CitationTable, loadCitationTable } from './loadCitationTable';

initTranslations('en-US');
/** What the service answers, by address. */
let files: Record<string, string>;

beforeEach(() => {
  files = {};
  vi.stubGlobal('fetch', async (address: string) => {
    const [path] = address.split('?');
    return new Response(files[path] ?? '', { status: path in files ? 200 : 404 });
  });
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
});

const load = (properties: Record<string, unknown>, position = 0) =>
  loadCitationTable(
    {
      question: 'Which banks grew?',
      itemContextId: 'c1',
      uiState: { children: [{ id: 'a', componentName: 'A2A.AnswerLinks', properties }] },
    },
    position,
  );

function texts(table: CitationTable) {
  if (table.status === 'failed') return table.text;
  const { columns, rows } = table;
  return [
    columns.map(({ title }) => title),
    ...rows.map((row) => columns.map(({ cell, dataIndex }) => cell(row[dataIndex]).text)),
  ];
}

const folder = '/trellin/estuary/c1/project/out';
const reference = { type: 'Kesh', title: 'Banks', table: { url: 'project/out/banks.csv' } };

it('reads a file by its header row, each value under its header', async () => {
  files[`${folder}/banks.csv`] = 'Bank,Profit\nA\nB,2,3\n';
  const table = await load({ refList: [reference] });
  expect(table).toMatchObject({ title: 'Banks' });
  expect(texts(table)).toEqual([
    ['Bank', 'Profit'],
    ['A', '--'],
    ['B', '2'],
  ]);
});

it('reads a file by the description beside it', async () => {
  files[`${folder}/banks.csv`] = 'a,b,c\n1,1234.5,20240131\n';
  const Headers = [
    { Name: 'Rank', DataType: 'int' },
    {
      Name: 'Profit',
      DataType: 'double',
      Dimensions: 'CNY',
      Parameters: [{ Name: '时间', Value: '20241231' }],
    },
    { Name: 'Day', DataType: 'char8date' },
  ];
  files[`${folder}/banks.json`] = JSON.stringify({ Headers, NewName: 'Grown banks' });
  const table = await load({ refList: [reference] });
  expect(table).toMatchObject({ title: 'Grown banks', columns: [{ align: 'left' }, { align: 'right' }, {}] });
  expect(texts(table)).toEqual([
    ['Rank', 'Profit(CNY)\n2024-12-31', 'Day'],
    ['1', '1,234.5000', '2024-01-31'],
  ]);
});

it('takes a table out of the answer, with links to securities', async () => {
  const bank = (Label: string, more = {}) => JSON.stringify({ Label, ZoltCodeType: 'STOCKCN', ...more });
  const block: DataBlock = {
    Headers: [
      { Name: 'Bank', DataType: 'composite' },
      { Name: 'Profit', DataType: 'double' },
    ],
    Content: [
      [bank('B', { Id: '600000.SH' }), '9'],
      [bank('A'), '10'],
    ],
  };
  const table = await load({ dataList: [{}, block] }, 1);
  if (table.status === 'failed') throw new Error(table.text);
  const [name, profit] = table.columns;
  expect(table.title).toBe('Which banks grew?1');
  expect(table.rows.map((row) => name.cell(row[name.dataIndex]))).toEqual([
    { text: 'B', securityId: '600000.SH' },
    { text: 'A', securityId: undefined },
  ]);
  expect(name.compare(table.rows[0], table.rows[1])).toBeGreaterThan(0);
  expect(profit.compare(table.rows[0], table.rows[1])).toBeLessThan(0);
});

it.each([
  ['its file is gone', { refList: [reference] }, 'Failed to load, please try again'],
  ['the answer holds none at its place', { dataList: [] }, 'Which banks grew?'],
])('says so when %s', async (_name, properties, text) => {
  expect(await load(properties)).toMatchObject({ status: 'failed', text });
});
