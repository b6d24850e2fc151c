/*
 * Ranks the members of an index by their change since the previous close, and gives a reason for
 * each code in a list. The ranking takes prices from `quoteOf` for all candidates and only then
 * sorts and cuts, so the page holds the true leaders. An unknown index gives an empty list.
 */
import { quoteOf } from '../market/prices';
import { findSecurity, membersOf, securities } from '../market/securities';
import type { Reports } from './Report';

/**
 * Handed out by place in the request, not by code: the fifth code gets the first reason again.
 */
const REASONS = [
  '主营业务属于该概念的核心环节',
  '相关产品收入占比超过三成',
  '概念板块',
  '参股了该领域的龙头企业',
];

/** Which members of an index have risen most, and why a theme holds them. */
export const reports: Reports = {
  'Kv9.Index.IndexSecRate22': ({ zoltcode, pagesize, lan }) => {
    const index = findSecurity(zoltcode ?? '');
    if (!index) return [];
    const members = membersOf(index);
    // The great indices take their members from the whole market.
    const market = securities.filter(({ kind }) => `index${kind}` === index.kind);
    // A close of 10.5 after 10 is a change of 5. A page size that is absent, zero or not a number
    // becomes 10.
    return (members.length ? members : market)
      .map((security) => ({ security, quote: quoteOf(security) }))
      .map(({ security, quote }) => ({
        zoltCode: security.code,
        simpleName: lan === 'EN' ? security.nameEn : security.name,
        areaChange: (quote.close / quote.previousClose - 1) * 100,
        areaOpen: quote.open,
        areaMax: quote.high,
        areaLow: quote.low,
        areaClose: quote.close,
        volume: quote.volume,
        turnover: quote.turnover,
        relevance: null,
        beta: null,
      }))
      .sort((one, other) => other.areaChange - one.areaChange)
      .slice(0, Number(pagesize) || 10);
  },
  'Index.QueryConceptThemeInclusionReason': ({ zoltcode = '' }) =>
    zoltcode
      .split(',')
      .map((zoltCode, index) => ({ zoltCode, inclusionReason: REASONS[index % REASONS.length] })),
};
