// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { baseNameOf, type SessionFile, sessionFileExtension } from './sessionFileExtension';

it.each<[SessionFile, string]>([
  [{ url: 'project/a', fileType: 'json' }, '.json'],
  [{ url: 'project/a', mime: 'application/json' }, ''],
  [{ url: 'project/a?type=application/json' }, '.json'],
  [{ url: 'project/data_extraction_1?download=table.xlsx' }, '.xlsx'],
  [{ url: 'project/a.js', description: '结果.json，共 3 条' }, '.json'],
  [{ url: 'project/a.b', name: 'report.jsonl' }, '.b'],
  [{ url: 'https://files.example/a.pdf）' }, '.pdf'],
  [{ url: '|https://files.example/A.CSV' }, '.csv'],
  [{}, ''],
])('tells the kind of %j', (file, extension) => expect(sessionFileExtension(file)).toBe(extension));

it('takes the name before the last ending', () => {
  expect(baseNameOf('project/out/data_wrangle.v2.csv')).toBe('data_wrangle.v2');
});
