/*
 * Answers what a fund's page asks for: value, returns, tags, a performance chart, managers and
 * awards. Writers wrapped in ofFund receive a fund that has been looked up, and the table at the
 * end registers them through takes with their parameter names. The manager ids made by managersOf
 * link the reports: a page sends them back to ask for pictures and résumés, and their digit leads
 * to the entry in NAMES.
 */
import { chance } from '../market/chance';
import { returnOf, returnOver } from '../market/fundFigures';
import { pastDays } from '../market/history';
import { findSecurity, type Security } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import { type Parameters, type Report, type Reports, takes } from './Report';

const DAY_MS = 86_400_000;
/** As spreadsheets count. */
const dayNumber = (back: number) => Math.round(tradingDay(back) / DAY_MS) + 25_569;

/**
 * Lets a writer run for funds alone; any other security gives an empty list.
 */
const ofFund =
  (write: (fund: Security, parameters: Parameters) => Record<string, unknown>[]): Report =>
  (parameters) => {
    const fund = findSecurity(parameters.zoltcode ?? '');
    return fund && /^(etf|fund|money)/.test(fund.kind) ? write(fund, parameters) : [];
  };

const growth = (now: number, then: number) => (now / then - 1) * 100;

/** What the fund has earned over so many trading days, in per cent. */
const earned = (fund: Security, days: number) => returnOver(fund, days) ?? 0;

const netValue = ofFund((fund) => {
  // Relies on a history with at least one day, as the last entry is read without a check.
  const { close, previousClose } = pastDays(fund).at(-1)!;
  return [
    {
      _lastestNetValue: close,
      _lastestRatio: growth(close, previousClose),
      _accumulatedNetValue: Math.round(close * (1 + 0.4 * chance(`${fund.code} paid`)) * 1e4) / 1e4,
      _date: dayNumber(1),
      _preLastestNetValue: previousClose,
    },
  ];
});

const positions = ofFund((fund, { lan }) => {
  // Spans the whole history, from its first day to its last. The yearly figure below takes the
  // tenth root of it: a gain of 100% becomes about 7.18% a year.
  const whole = earned(fund, pastDays(fund).length - 1);
  return [
    {
      zoltCode: fund.code,
      name: lan === 'en' ? fund.nameEn : fund.name,
      date: dayNumber(1),
      month: returnOf(fund, 'month'),
      quarter: returnOf(fund, 'threeMonth'),
      half: returnOf(fund, 'sixMonth'),
      year: returnOf(fund, 'year'),
      threeYears: returnOf(fund, 'threeYear'),
      fiveYears: returnOf(fund, 'fiveYear'),
      whole,
      yearly: ((1 + whole / 100) ** 0.1 - 1) * 100,
      week: returnOf(fund, 'week'),
      thisYear: returnOf(fund, 'thisYear'),
    },
  ];
});

const WORDS: [zh: string, en: string][] = [
  ['长期稳健', 'Steady'],
  ['机构偏爱', 'Held by institutions'],
  ['低费率', 'Low fees'],
  ['规模较大', 'Large'],
];

/** Two words, behind seventeen columns that tell of other things. */
const tags = ofFund((fund, { lan }) => {
  // The second word is the one after the first and wraps round at the end: starting from 'Large',
  // the other tag is 'Steady'. The two therefore always differ.
  const first = Math.floor(chance(`${fund.code} tags`) * WORDS.length);
  const say = (place: number) => WORDS[(first + place) % WORDS.length][lan === 'en' ? 1 : 0];
  // These empty columns are spread before the tags so that the tags stand in the eighteenth and
  // nineteenth place.
  const others = Array.from({ length: 17 }, (_, place) => [`c${place}`, null]);
  return [{ ...Object.fromEntries(others), tag: say(0), otherTag: say(1) }];
});

function lineOf(security: Security, name: string, since: string) {
  const past = pastDays(security);
  // Finds the first day on or after the start, which becomes the base of the line. If there is
  // none the result is -1, and the slice below is then empty, so the missing base is never read.
  const first = past.findIndex((_, place) => dateText(tradingDay(past.length - place)) >= since);
  // Values are growth since that first day, so a line starts at 0 and two lines can be compared.
  // Dates count on from it: with 100 days and a first place of 90, the points lie 10, 9, 8 days
  // back and so on.
  return past.slice(first < 0 ? past.length : first).map(({ close }, place) => ({
    name,
    title: name,
    date: dayNumber(past.length - first - place),
    value: Math.round(growth(close, past[first].close) * 100) / 100,
  }));
}

const performance = ofFund((fund, { lan, indexcode, startdate, date }) => {
  const index = findSecurity(indexcode ?? '');
  // A startdate wins over date. The fund and the index share this start, and an index that is not
  // found leaves the fund's line alone.
  const since = startdate ?? date;
  return [
    ...lineOf(fund, lan === 'en' ? 'This Fund' : '本基金', since),
    ...(index ? lineOf(index, index.code, since) : []),
  ];
});

const NAMES: [zh: string, en: string][] = [
  ['周明远', 'Zhou Mingyuan'],
  ['沈若兰', 'Shen Ruolan'],
  ['韩启文', 'Han Qiwen'],
  ['陆思齐', 'Lu Siqi'],
];

/** The last two manage it today, the first one has left. */
function managersOf({ code }: Security) {
  const first = Math.floor(chance(`${code} managers`) * NAMES.length);
  // At most three people are taken from four names, so going round the list cannot name anyone
  // twice.
  const count = chance(`${code} team`) > 0.6 ? 3 : 2;
  return Array.from({ length: count }, (_, place) => {
    const person = (first + place) % NAMES.length;
    // Terms begin 900, 700 and 500 trading days back. Only the first person has left; the awards
    // go to the last one, who is still there.
    return { id: `M${person + 1}`, names: NAMES[person], hasLeft: place === 0, days: 900 - 200 * place };
  });
}

/**
 * Someone who left did so 100 trading days after starting. Returns run from the start of the term
 * to today, and the geometric one is scaled to 250 trading days: 21% over 500 days becomes 10% a
 * year. English is asked for as 'EN' here, while the positions, tags and chart test for 'en'.
 */
const managers = ofFund((fund, { lan }) =>
  managersOf(fund).map(({ id, names, hasLeft, days }) => ({
    _fundManager: names[lan === 'EN' ? 1 : 0],
    _termDate: dateText(tradingDay(days)),
    _dimmissionDate: hasLeft ? dateText(tradingDay(days - 100)) : '--',
    _totalReturn: `${earned(fund, days).toFixed(2)}%`,
    _annualReturn: null,
    _rank: `${1 + Math.floor(200 * chance(`${fund.code} ${id}`))}/812`,
    _returnExceed: null,
    _hisManagerNo: null,
    _avgWorkYears: 8.4,
    _zoltCode: fund.code,
    _manageID: id,
    _managerYears: 6 + Number(id.slice(1)),
    _authmeticReturnYearRate: null,
    _geometryReturnYearRate: ((1 + earned(fund, days) / 100) ** (250 / days) - 1) * 100,
  })),
);

/**
 * Lets through M1 to M4 and drops the rest without an error. The digit is used as a place in
 * NAMES, so this pattern must change together with that list; a missing text gives no ids.
 */
const ids = (text = '') => text.split(',').filter((id) => /^M[1-4]$/.test(id));

/** What the page of a fund shows of its value, its returns and the people behind it. */
export const reports: Reports = {
  'Kv5.Handicap.FundInfo21': takes('zoltcode showcolumnname', netValue),
  'Misc.QuotationImprove.FundPositionInfo24': takes('zoltcode showcolumnname lan', positions),
  'Kv5.Handicap.FundTag21': takes('zoltcode showcolumnname lan', tags),
  'FactSheet2.Fund.FundPerformanceYieldChart21': takes(
    'zoltcode date startdate type lan indexcode',
    performance,
  ),
  'FactSheet2.Nav.ChangeOfFundManagers23': takes('zoltcode date showcolumnname lan', managers),
  'Fund.FundCompany.FundManagerImageInfo': takes('managerid', ({ managerid }) =>
    ids(managerid).map((managerId) => ({ managerId, imageId: `manager-${managerId}` })),
  ),
  'FactSheet2.Nav.FundManager.InvestManagerBasicInformation23': takes(
    'fundmanagerids enddate showcolumnname sort lan',
    ({ fundmanagerids, lan }) =>
      ids(fundmanagerids).map((id) => {
        // Ids count from 1 and the list from 0, so M3 reads the third entry, at index 2.
        const [zh, en] = NAMES[Number(id.slice(1)) - 1];
        const isEnglish = lan === 'EN';
        return {
          _fundManagerId: id,
          _fundManagerName: isEnglish ? en : zh,
          _resume: isEnglish
            ? `${en} has worked as an analyst and as a portfolio manager.`
            : `${zh}，曾任行业研究员、投资经理，现任基金经理。`,
          _investManagerYearLimit: 6 + Number(id.slice(1)) / 2,
          _sex: null,
          _educationBackground: isEnglish ? 'Master' : '硕士',
          _bornYear: null,
          _nationality: null,
          _fundCompanyFullNameCurrentIncumbent: isEnglish
            ? 'Donghai Fund Management'
            : '东海基金管理有限公司',
        };
      }),
  ),
  'FactSheet2.Fund.FundAwardInfomation24': takes(
    'startdate enddate zoltcode sort showcolumnname lan',
    ofFund((fund) =>
      managersOf(fund)
        .slice(-1)
        .flatMap(({ id, names: [name] }) =>
          [2025, 2024, 2023].map((year) => ({
            ZoltCode: fund.code,
            FundShortName: fund.name,
            AwardYear: year,
            AwardName: '年度回报奖',
            AwardAgency: '基金评价中心',
            PeriodReturn: null,
            ManagerName: name,
            ManagerID: id,
          })),
        ),
    ),
  ),
  'Kv9_2.Fund.BasicInfo.FundManager21': takes('zoltcode showcolumnname', () => [{ isREITsHide: '0' }]),
};
