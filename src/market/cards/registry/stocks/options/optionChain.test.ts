import { describe, expect, it } from 'vitest';
import { buildOptionQuoteQuery, buildStrikeLadder, parseOptionChain, readOptionQuote } from './optionChain';

const pair = (strike: number) =>
  ['CALL', 'put'].map((direction) => ({
    zoltCode: ` o${strike}${direction[0]}.hk`,
    direction,
    exercisePrice: strike,
  }));
const chain = (...days: [day: string, strikes: number[]][]) => ({
  result: 0,
  contents: days.map(([endTradeDay, strikes]) => ({ endTradeDay, optionList: strikes.flatMap(pair) })),
});
const STRIKES = Array.from({ length: 11 }, (_, place) => 300 + 20 * place);

it('shows the four nearest days', () => {
  const days = ['20260528', '20260129', '', '20260226', '20260330', '20260429'];
  const groups = parseOptionChain(chain(...days.map((day): [string, number[]] => [day, []])));
  expect(groups.map(({ tabLabel }) => tabLabel)).toEqual(['01/29', '02/26', '03/30', '04/29']);
  expect(() => parseOptionChain({ result: 1 })).toThrow('期权合约列表业务失败');
});

describe('the strikes around a price', () => {
  const [group] = parseOptionChain(chain(['20260129', [...STRIKES].reverse()]));

  it.each([
    [401, [340, 360, 380, 400, 'now', 420, 440, 460]],
    [900, [380, 400, 420, 440, 460, 480, 500, 'now']],
    [10, ['now', 300, 320, 340, 360, 380, 400, 420]],
    [undefined, []],
  ])('for %s', (price, shown) => {
    const ladder = buildStrikeLadder(group, price);
    expect(ladder.map((entry) => (entry.type === 'option' ? entry.strike : 'now'))).toEqual(shown);
  });

  it('shows none where one side is missing', () => {
    expect(buildStrikeLadder({ ...group, options: group.options.slice(1) }, 401)).toEqual([]);
  });
});

it('asks for each contract once, and reads what its price did', () => {
  expect(buildOptionQuoteQuery(['A', 'A', '', 'B"'])).toBe(
    'QVSELECT ROW 1 TO 2 ZOLTCODE, MATCH, WARRANTPRICE, CHANGERANGE ZCODES ("A","B""") LATENCY(500 MS)',
  );
  const match = { value: '12.5', updown: '-1' };
  expect(
    readOptionQuote({ zoltcode: { value: 'o1.hk' }, WARRANTPRICE: { invalid: 1 }, MATCH: match }),
  ).toEqual({
    zoltCode: 'O1.HK',
    currentPrice: '12.5',
    changeText: '',
    trend: 'down',
  });
});
