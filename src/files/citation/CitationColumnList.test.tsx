// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { CitationColumnList } from './CitationColumnList';

it('shows the first row, and of records their labels', async () => {
  const values = ['{"Label":"A Bank","Id":"1"}', '{broken', 12.5, undefined];
  const columns = values.map((_, index) => ({ title: `T${index}`, dataIndex: `columns${index}` }));
  const row = Object.fromEntries(values.map((value, index) => [`columns${index}`, value]));
  const page = await drawn(<CitationColumnList columns={columns} rows={[row, {}]} />);
  const texts = [...page.querySelectorAll('dd')].map(({ textContent }) => textContent);
  expect(texts).toEqual(['A Bank', '{broken', '12.5', '']);
});
