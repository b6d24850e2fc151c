// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { publicationTime } from './AiInsightSection';
import { mergeThesisCard, parseInsightCards } from './insightCards';
import { categoryPresentationOf, isShownHere } from './opportunityCategories';

const cardsOf = (...data: object[]) => parseInsightCards({ data });

// The number '010' loses its leading zero and matches 10. Names match once case, spaces and
// underscores are gone, so fund_flows meets Fund Flows, and the longer Chinese tag matches through
// the 资金流向 within it.
it.each([
  [{ tagNo: '010' }, 'Investment', true],
  [{ tagNo: 3 }, 'Earnings', true],
  [{ tag: 'AI 资讯简报' }, 'NewsBrief', true],
  [{ tag: 'fund_flows' }, 'MoneyFlow', false],
  [{ tag: '今日资金流向分析' }, 'MoneyFlow', false],
  [{ tag: 'else' }, '', true],
])('knows what a card is about: %j', (fields, name, isShown) => {
  const [card] = cardsOf(fields);
  // An empty name stays empty here, so the unknown tag expects no key at all rather than a bare
  // prefix.
  expect(categoryPresentationOf(card).categoryKey).toBe(name && `assetsStockOpportunityCategory${name}`);
  expect(isShownHere(card)).toBe(isShown);
});

it('sorts by subject first, then by priority', () => {
  // Subject 1 stands before 13 in the category table, the priority '2' counts as a number, and the
  // unknown tag ends the list with neither tagNo nor keyword.
  const cards = cardsOf(
    { tagNo: 13, priority: 1 },
    { tag: 'else' },
    { tagNo: 1, priority: '2', keyword: 'b' },
    { tagNo: 1, priority: 1, keyword: 'a' },
  );
  expect(cards.map(({ tagNo, keyword }) => tagNo + keyword)).toEqual(['1a', '1b', '13', '']);
});

const payload = { content: '核心逻辑：需求回升\n- 风险：估值偏高' };
const lines = [
  { keyword: '核心逻辑', conclusion: '需求回升' },
  { keyword: '风险', conclusion: '估值偏高' },
];

// The refused reply carries a good payload as well, which shows that its return code is enough to
// drop it.
it.each([
  ['a list in its result', { status: 'success', result: { data: [payload] } }, lines],
  ['JSON within JSON', { code: 200, data: JSON.stringify([{ content: JSON.stringify(payload) }]) }, lines],
  [
    'a text that was cut off',
    { data: [{ content: '{"content":"a: b","contentTag":"x' }] },
    [{ keyword: 'a', conclusion: 'b' }],
  ],
  ['only a title', { title: 't', abstract: 'z' }, [{ keyword: 't', conclusion: 'z' }]],
  ['a refusal', { retCode: 1, result: { data: [payload] } }, undefined],
])('reads why one would hold a share from %s', (_name, reply, expected) => {
  expect(mergeThesisCard([], reply)[0]?.detailItems).toEqual(expected);
});

it('lays the reasons into the card that is there', () => {
  // The card keeps its own keyword and detailId and gains the lines; the risk, number 11, still
  // follows it.
  const cards = cardsOf({ tagNo: 10, keyword: 'k', detailId: '7' }, { tagNo: 11 });
  const merged = mergeThesisCard(cards, payload);
  expect(merged).toMatchObject([{ keyword: 'k', detailId: '7', detailItems: lines }, { tagNo: '11' }]);
});

it.each([
  ['2024-05-06 09:31', '05/06 09:31'],
  ['20240506T0931', '05/06 09:31'],
  ['2024-13-01 10:00', ''],
  ['2024-05-06 24:00', ''],
])('tells when %s was', (published, shown) => {
  expect(publicationTime(published)).toBe(shown);
});
