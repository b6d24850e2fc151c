// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { getCreative, listCreativeCategories, listCreatives } from './creativeApi';
import { creativePreviewUrl } from './creativePreviewUrl';
import { resetLinkCaches } from './resetLinkCaches';

/**
 * The query of each request in order of asking, "" for one without a query.
 */
const asked: string[] = [];

/** Answers by the end of the path; undefined is a broken service. */
function serve(answers: Record<string, unknown>) {
  vi.stubGlobal('fetch', async (address: string) => {
    const [path, query = ''] = address.split('?');
    asked.push(query);
    const answer = answers[path.split('/').pop()!];
    return answer === undefined ? new Response('', { status: 500 }) : Response.json(answer);
  });
}
// creativeApi keeps its lists at module level, so answers of one test would otherwise reach the
// next.
afterEach(() => {
  resetLinkCaches();
  asked.length = 0;
  vi.unstubAllGlobals();
});

const category = (creativeCategoryId: unknown, categoryName: unknown, more = {}) => ({
  creativeCategoryId,
  categoryName,
  ...more,
});
/**
 * Covers each rule of order and filtering: 3 and 2 share number 2, given once as text, so the
 * names decide and "a" precedes "b". Without a status a category counts as active, and without a
 * number it goes last. 5 is inactive, and the name of 6 is blank once trimmed.
 */
const categories = {
  data: [
    category(1, 'unnumbered'),
    category(2, 'b', { sortNo: 2, status: 'ACTIVE' }),
    category(3, 'a', { sortNo: '2' }),
    category(4, 'first', { sortNo: 1 }),
    category(5, 'gone', { status: 'OFF' }),
    category(6, ' '),
  ],
};
const creative = {
  creativeId: 7,
  creativeName: ' N ',
  creativeCategoryIds: ['3', 5],
  contentUrl: '/trellin/files/a',
};

it('orders the categories that are there', async () => {
  serve({ categories });
  expect((await listCreativeCategories()).map(({ name }) => name)).toEqual(['first', 'a', 'b', 'unnumbered']);
});

// No answer for the categories means status 500, which leaves the creative without category names
// but doesn't fail the list. The record without a name is dropped from the items, yet hasMore is
// judged by the page as it came, two rows for a size of 2.
it('asks once for a page of creatives, whose categories may come later', async () => {
  serve({ creatives: { data: { records: [creative, { creativeId: 8 }] } } });
  const ask = () => listCreatives({ pageSize: 2, keyword: ' 黄金 ' });
  const { items, hasMore } = await ask();
  expect(hasMore).toBe(true);
  expect(items).toMatchObject([
    {
      id: '7',
      name: 'N',
      categories: [],
      format: 'HTML',
      official: true,
      previewUrl: 'http://localhost:3000/trellin/files/a',
    },
  ]);
  // Now the creatives would fail if asked for again, so the page must come from what was kept,
  // while the failed categories are asked for anew. Of the ids "3" and 5 only the first yields a
  // name, as 5 is inactive.
  serve({ categories });
  expect((await ask()).items[0].categories).toEqual(['a']);
});

it('finds one creative only where links are activated', async () => {
  serve({ status: { data: { linkStatus: 1 } }, creatives: { data: [creative] }, categories });
  expect(await getCreative('7', { onlyMyShare: true })).toMatchObject({ id: '7' });
  // The first request is for the status, so the creatives' query stands second.
  expect(asked[1]).toContain('creativeId=7&onlyMyShare=true');
  // The service still answers with creative 7; the comparison of ids turns that into null.
  expect(await getCreative('8')).toBeNull();
  serve({ status: 'activated', creatives: { data: null } });
  expect(await getCreative('7')).toBeNull();
  // Creatives have no answer here, so null rather than a rejection shows that the status alone
  // ended the call.
  serve({ status: 'not_activated' });
  expect(await getCreative('7')).toBeNull();
});

// Addresses are judged after parsing: "/trellin/files/../../api" has become "/api" by the time its
// folder is compared, and two leading slashes name another host, whatever path follows.
it.each([
  ['/trellin/files/a b', 'http://localhost:3000/trellin/files/a%20b'],
  ['https://orvex.example/any', 'https://orvex.example/any'],
  ['/other/a', ''],
  ['/trellin/files/../../api', ''],
  ['//evil.example/trellin/files/a', ''],
  ['https://orvex.example.evil.example/', ''],
  ['javascript:alert(1)', ''],
  [null, ''],
])('shows of the address %s only %s', (address, shown) => {
  expect(creativePreviewUrl(address)).toBe(shown);
});
