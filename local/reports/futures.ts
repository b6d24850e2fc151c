/*
 * Answers reports on futures: who holds the open contracts, how that went over recent days, and
 * which securities are related. Both holding reports start from `heldByTwenty`, which takes a
 * share of all open contracts for one side and one day, and then split that figure into groups or
 * members. An unknown code gives an empty list, except in the code lookup, which hands back
 * whatever it was given.
 */
import { chance } from '../market/chance';
import { openContracts } from '../market/quoteColumns';
import { findSecurity, securities, type Security } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import type { Parameters, Reports } from './Report';

/**
 * Anything that isn't a commodity or index future counts as not found, even if the market knows
 * it.
 */
const futureOf = (code = ''): Security | undefined => {
  const security = findSecurity(code);
  return security?.kind === 'future' || security?.kind === 'indexfuture' ? security : undefined;
};

/**
 * The word becomes part of the draw's key, so the two sides get figures of their own.
 */
type Side = 'long' | 'short';

/** What the twenty largest members hold together of all open contracts. */
const heldByTwenty = (future: Security, side: Side, day: string) =>
  Math.round(openContracts(future) * (0.55 + 0.1 * chance(`${future.code} ${side} ${day}`)));

/** Each group is a part of the next one. */
const GROUPS = [
  { name: '前5名合计', part: 0.4 },
  { name: '前10名合计', part: 0.65 },
  { name: '前20名合计', part: 1 },
];

function ranking({ products }: Parameters) {
  const future = futureOf(products);
  if (!future) return [];
  const day = dateText(tradingDay(1));
  return GROUPS.map(({ name, part }, index) => {
    const held = (side: Side) => {
      // With draws from 0 to 1 the first group holds 0.32 to 0.48 of the twenty's total and the
      // second 0.52 to 0.78. These ranges don't overlap and stay below 1, so a larger group can't
      // fall behind a smaller one. Widening the factor could break that.
      const own = part < 1 ? 0.8 + 0.4 * chance(`${future.code} ${name} ${side}`) : 1;
      return Math.round(heldByTwenty(future, side, day) * part * own);
    };
    return {
      _date: day,
      _rank: index + 1,
      _memberShortName: name,
      _moreHolding: held('long'),
      _emptyHolding: held('short'),
      _companyId: null,
    };
  });
}

function netPositions({ contracts }: Parameters) {
  const future = futureOf(contracts);
  if (!future) return [];
  // Counts down from `tradingDay(21)` to `tradingDay(1)`, oldest day first, with two rows a day.
  // Of 100,000 open contracts and a draw of 0.5, the twenty hold 60,000 and the single member 8
  // per cent of that, 4,800.
  return Array.from({ length: 21 }, (_, index) => dateText(tradingDay(21 - index))).flatMap((day) =>
    [
      { name: '前二十名合计', part: 1 },
      { name: '东岸期货', part: 0.08 },
    ].map(({ name, part }) => ({
      _date: day,
      _memberShortName: name,
      _moreHolding: Math.round(heldByTwenty(future, 'long', day) * part),
      _emptyHolding: Math.round(heldByTwenty(future, 'short', day) * part),
      _ratio: null,
      _netHolding: null,
    })),
  );
}

/** Who holds futures, and what moves with them. */
export const reports: Reports = {
  'ZSS s_info_code2': ({ zoltcode }) => [{ zoltCode: zoltcode, code: zoltcode }],
  'Future.CommodityFutures.StandardContract22': ({ zoltcode }) => {
    const future = futureOf(zoltcode);
    return future ? [{ _standardContractCode: future.code }] : [];
  },
  'Future.CommodityFutures.OpenInterestRanking22': ranking,
  'Future.CommodityFutures.NetPositions20': netPositions,
  'Future.CommodityFutures.RelatedContract': ({ zoltcode }) => {
    const security = findSecurity(zoltcode ?? '');
    return security ? [{ type: 4, zoltCode: security.code }] : [];
  },
  'Future.CommodityFutures.RelativeSecurity20': ({ zoltcode }) => {
    const future = futureOf(zoltcode);
    // Nobody on the exchange digs for everything.
    if (!future || chance(`${future.code} shares`) < 0.3) return [];
    // Picks by characters in the company's name and takes the first three in market order, not the
    // closest matches.
    return securities
      .filter(({ kind, name }) => kind === 'cn' && /矿|铜|钢|铝|化|石/.test(name))
      .slice(0, 3)
      .map(({ code }) => ({ _code: code }));
  },
};
