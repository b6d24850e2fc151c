import { chance } from '../market/chance';
import { findSecurity, securities, type Security } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import type { Parameters, Reports } from './Report';

const futureOf = (code = ''): Security | undefined => {
  const security = findSecurity(code);
  return security?.kind === 'future' || security?.kind === 'indexfuture' ? security : undefined;
};

/** A part of all open contracts. */
const heldBy = (future: Security, name: string, day: string) =>
  Math.round(4000 + 6000 * chance(`${future.code} ${name} ${day}`));

const GROUPS = ['前5名合计', '前10名合计', '前20名合计'];

function ranking({ products }: Parameters) {
  const future = futureOf(products);
  if (!future) return [];
  const day = dateText(tradingDay(1));
  return GROUPS.map((name, index) => ({
    _date: day,
    _rank: index + 1,
    _memberShortName: name,
    _moreHolding: heldBy(future, `${name} long`, day) * (index + 1),
    _emptyHolding: heldBy(future, `${name} short`, day) * (index + 1),
    _companyId: null,
  }));
}

function netPositions({ contracts }: Parameters) {
  const future = futureOf(contracts);
  if (!future) return [];
  return Array.from({ length: 21 }, (_, index) => dateText(tradingDay(21 - index))).flatMap((day) =>
    ['前二十名合计', '东岸期货'].map((name) => ({
      _date: day,
      _memberShortName: name,
      _moreHolding: heldBy(future, `${name} long`, day),
      _emptyHolding: heldBy(future, `${name} short`, day),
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
    return securities
      .filter(({ kind, name }) => kind === 'cn' && /矿|铜|钢|铝|化|石/.test(name))
      .slice(0, 3)
      .map(({ code }) => ({ _code: code }));
  },
};
