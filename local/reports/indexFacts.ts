/*
 * Answers reports on an index: its base facts, and what its companies earn together year by year.
 * `indexOf` admits only kinds that stand for an index, and `companiesIn` finds the companies
 * behind it; both reports use the two, so the number of components told matches the companies that
 * are summed. An index that isn't found gives an empty list.
 */
import { companyReports, isCompany } from '../market/companyFigures';
import { findSecurity, membersOf, securities, type Security } from '../market/securities';
import type { Parameters, Reports } from './Report';

const indexOf = ({ zoltcode = '' }: Parameters): Security | undefined => {
  const security = findSecurity(zoltcode);
  return security && /^(index|industry|theme|fundindex)/.test(security.kind) ? security : undefined;
};

/**
 * Without any company among its members, an index takes all securities whose kind follows "index"
 * in its own: "indexcn" gets those of kind "cn".
 */
const companiesIn = (index: Security): Security[] => {
  const members = membersOf(index).filter(isCompany);
  return members.length ? members : securities.filter(({ kind }) => `index${kind}` === index.kind);
};

/** What all members have earned together, in hundred millions, and are expected to. */
function forecastOf(parameters: Parameters) {
  const index = indexOf(parameters);
  if (!index) return [];
  const companies = companiesIn(index).map((company) => ({
    worth: company.previousClose * company.shares,
    years: companyReports(company).filter(({ period }) => period === '年报'),
  }));
  const worth = companies.reduce((sum, company) => sum + company.worth, 0);
  // The first company's last six annual reports set the years. The others are matched by date, and
  // one without a report for that date is passed over in the sums.
  const sums = (companies[0]?.years ?? []).slice(-6).map(({ date, isForecast }) => {
    const ofYear = companies.flatMap(({ years }) => years.find((report) => report.date === date) ?? []);
    const total = (name: 'revenue' | 'netProfit') =>
      ofYear.reduce((sum, report) => sum + report[name], 0) / 1e8;
    return {
      year: date.slice(0, 4) + (isForecast ? 'E' : 'A'),
      income: total('revenue'),
      profit: total('netProfit'),
    };
  });
  // The oldest year only serves as a basis, so six years give five rows. After `slice(1)` a
  // position points one place back in `sums`, which is the year before.
  return sums.slice(1).map(({ year, income, profit }, position) => {
    const before = sums[position];
    const growth = (profit / before.profit - 1) * 100;
    // Worth and profit are both in hundred millions here. A worth of 2,200 and a profit of 110
    // after 100 give a growth of 10, a `_PE` of 20 and a `_PEG` of 2. Without growth `_PEG` is
    // null, as dividing by zero or less would tell nothing.
    const pe = worth / 1e8 / profit;
    return {
      _mainBusinessIncome: income,
      _growthRateOfMainBusinessIncome: (income / before.income - 1) * 100,
      _netProfit: profit,
      _growthRateOfNetProfit: growth,
      _EPS: null,
      _growthRateOfEPS: null,
      _PE: pe,
      _PEG: growth > 0 ? pe / growth : null,
      _netProfitParent: profit,
      _growthRateOfNetProfitParent: growth,
      _year: year,
    };
  });
}

export const reports: Reports = {
  'Kv9.Index.IndexBaseInfo21': (parameters) => {
    const index = indexOf(parameters);
    if (!index) return [];
    const { code, name, nameEn } = index;
    return [
      {
        _indexName_CH: name,
        _indexName_EN: nameEn,
        _indexCode: code,
        _indexType: '股票指数',
        _baseDate: 38352,
        _basePoint: 1000,
        _issueDate: 38450,
        _issueOrgan: '中证指数有限公司',
        _weightingWay: '自由流通市值加权',
        _yieldHandleWay: '价格指数',
        _componentNumber: companiesIn(index).length,
        _indexIntro: `概要：${name}由${companiesIn(index).length}只成分证券组成，反映其整体表现。`,
      },
    ];
  },
  'Kv9.Index.IndexEvaluation.IndexEarningsForecastComprehensiveValueOverview3': forecastOf,
};
