// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { type CardChoice, selectCardDescriptors } from './cardDescriptors';
import { cloudRows, reportRows } from './replyRows';

describe('which cards suit a security', () => {
  it.each<[string, CardChoice, string]>([
    [
      'a share of the mainland',
      { zoltCode: '600000.SH', placement: 'beforeShareholder' },
      'keyIndicators peerComparison researchFocus',
    ],
    [
      'one of Hong Kong',
      { zoltCode: '0700.HK', placement: 'beforeShareholder' },
      'keyIndicators dividendPayout fundHoldingStatistics',
    ],
    ['a card that isn’t ready', { zoltCode: '0700.HK', cardKey: 'optionGuide' }, ''],
    ['a card of other markets', { zoltCode: '0700.HK', cardKey: 'peerComparison' }, ''],
    [
      'an index',
      { zoltCode: '000300.SH' },
      'indexBaseInfo indexEarningsForecast indexRewards indexHistoryPEPB',
    ],
    [
      'a fund, by its own order',
      { zoltCode: '110020.OF', cardKeys: ['fundManager', 'fundPerformance'] },
      'fundPerformance fundManager',
    ],
    [
      'one key before several',
      { zoltCode: '110020.OF', cardKey: 'fundManager', cardKeys: ['fundHoldings'] },
      'fundManager',
    ],
    ['an exchange-traded fund', { zoltCode: '510300.SH', cardKey: 'fundAnnouncement' }, ''],
    [
      'a future',
      { zoltCode: 'CU.SHF' },
      'commoditySeatLongShort commodityTop20Holdings commodityRelatedAssets',
    ],
    ['nobody knows what', { zoltCode: 'NOBODY' }, ''],
  ])('%s', (_name, choice, keys) => {
    expect(
      selectCardDescriptors(choice)
        .map(({ key }) => key)
        .join(' '),
    ).toBe(keys);
  });
});

describe('the rows of a report', () => {
  const reply = (data: object, code: unknown = 0) => ({
    code,
    success: true,
    data: { success: true, ...data },
  });
  const columns = [{ values: [null] }, { values: [7] }];

  it.each([
    ['its name', ['b', { columnName: 'a' }], 7],
    ['its place when the reply names none', [], null],
  ])('find a column by %s', (_name, columnNames, expected) => {
    const [cell] = reportRows(reply({ recCount: 1, columnNames, columns }), 'X');
    expect(cell('a', 0)).toBe(expected);
  });

  it.each([
    ['too few columns', reply({ recCount: 1, columns })],
    ['no list of columns', reply({ recCount: 0 })],
    ['a code that is a text', reply({ recCount: 0, columns: [] }, '0')],
  ])('fail with %s', (_name, given) => {
    expect(() => reportRows(given, 'X', { leastColumns: 3, hasColumns: true })).toThrow('X');
  });
});

describe('the rows of a command', () => {
  const reply = (result: object, rest: object = {}) => ({
    State: 0,
    Results: [{ State: 0, ...result }],
    ...rest,
  });
  const value = (RecordCount: number, Data?: object) => ({ Value: { RecordCount, Object: { Data } } });

  it('are as many as the longest column, with gaps', () => {
    const rows = cloudRows(reply(value(1, { Name: ['a', 'b'], Share: [1] })), { prefix: 'X' });
    expect(rows.map((cell) => [cell('Name'), cell('Share'), cell('Other')])).toEqual([
      ['a', 1, undefined],
      ['b', undefined, undefined],
    ]);
  });

  it.each([
    ['no rows', reply(value(0)), []],
    ['a missing table', reply(value(3)), 'X_DATA_MISSING'],
    ['a time out', reply({ IsTimeOut: true, ...value(1, { Name: ['a'] }) }), 'X_REPORT_FAILED'],
    ['a refusal', { State: 7 }, 'X_RESPONSE_FAILED'],
    ['a refusal in words', { State: 7, Message: ' not today ' }, 'not today'],
    ['nothing', null, 'X_RESPONSE_FAILED'],
  ])('%s', (_name, given, expected) => {
    const read = () => cloudRows(given, { prefix: 'X' });
    if (typeof expected === 'string') expect(read).toThrow(expected);
    else expect(read()).toEqual(expected);
  });
});
