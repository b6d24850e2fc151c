/*
 * Answers who holds a fund, derived from its number of shares; anything that is not a fund gives
 * an empty list.
 */
import { chance } from '../market/chance';
import { findSecurity } from '../market/securities';
import type { Parameters, Reports } from './Report';

/**
 * The kind is tested by its beginning, so longer kinds that start with one of these words pass
 * too.
 */
const fundOf = ({ zoltcode }: Parameters) => {
  const fund = findSecurity(zoltcode ?? '');
  return fund && /^(etf|fund|money)/.test(fund.kind) ? fund : undefined;
};

/** Facts about funds. */
export const reports: Reports = {
  'Kv9_2.Fund.BasicInfo.HolderNumbStruct21': (parameters) => {
    const fund = fundOf(parameters);
    if (!fund) return [];
    // A percentage from 20 to 80; individuals get the rest, so 45 here leaves them 55.
    const institutions = 20 + 60 * chance(`${fund.code} holders`);
    const holders = Math.round(fund.shares / 25_000);
    return [
      {
        ReportDate: '20260630',
        HolderNumber: holders,
        AverageShares: Math.round(fund.shares / holders),
        InstitutionShares: Math.round((fund.shares * institutions) / 100),
        InstitutionRatio: institutions.toFixed(2),
        IndividualShares: Math.round((fund.shares * (100 - institutions)) / 100),
        IndividualRatio: (100 - institutions).toFixed(2),
      },
    ];
  },
};
