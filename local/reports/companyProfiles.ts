/*
 * Describes companies: an introduction, their industry, their staff by profession and their pay.
 * The writers are wrapped in ofCompany, which resolves the code first, so they receive a company
 * and never have to check for one. Staff numbers come from staffOf in both staff reports, and
 * yearsIn picks the annual reports for both, so the two cover the same years for the same dates.
 */
import { chance } from '../market/chance';
import { isCompany, lastAnnual, reportedBy } from '../market/companyFigures';
import { originOf } from '../market/companyOrigins';
import { findSecurity, type Security } from '../market/securities';
import type { Parameters, Report, Reports } from './Report';

const OWNERS = ['国务院国有资产监督管理委员会', '地方国有资产监督管理委员会', '无实际控制人'];
const HOLDERS = ['控股集团有限公司', '投资发展有限公司', '国有资本运营有限公司'];

/**
 * Expects a list that is not empty and a draw below 1; a draw of 0.5 from three items takes the
 * second, since 1.5 is rounded down.
 */
const pick = <Item>(items: readonly Item[], name: string): Item =>
  items[Math.floor(chance(name) * items.length)];

/**
 * Turns a writer of rows into a report. An unknown code or a security that is no company gives an
 * empty list, and the writer is not called.
 */
const ofCompany =
  (write: (security: Security, parameters: Parameters) => Record<string, unknown>[]): Report =>
  (parameters) => {
    const security = findSecurity(parameters.zoltcode ?? '');
    return security && isCompany(security) ? write(security, parameters) : [];
  };

/** "互联网[HK]指数" is an index; the industry behind it is called "互联网". */
function industryOf({ sectors }: Security): { code: string; name: string } | undefined {
  // Just the first sector counts. If it is not found the result is undefined, and the callers put
  // in their own default.
  const index = findSecurity(sectors[0] ?? '');
  return index && { code: index.code, name: index.name.replace(/\[HK\]|指数/g, '') };
}

const introduction = ofCompany((security) => {
  const { code, name, kind } = security;
  const industry = industryOf(security)?.name ?? '综合';
  // For a US company the founding year makes the date and the type says inception; for the others
  // it is the year of listing.
  const { founded: year, listed, city } = originOf(security);
  return [
    {
      companyName: kind === 'cn' ? `${name}股份有限公司` : `${name}控股有限公司`,
      address: `${city}世纪大道${Math.ceil(900 * chance(`${code} street`))}号`,
      industry,
      dateType: kind === 'us' ? 'inception' : 'listing',
      date: `${kind === 'us' ? year : listed}-11-10`,
      // The service writes the day of the report in front of some texts.
      controller: `20251231 ${pick(OWNERS, `${code} owner`)}`,
      holderName: `${city.slice(0, 2)}${pick(HOLDERS, `${code} holder`)}`,
      holderPct: `${(15 + 40 * chance(`${code} holding`)).toFixed(2)}%`,
      text:
        `${name}创立于${year}年，总部位于${city}，是一家以${industry}为主业的上市公司。` +
        '公司围绕客户需求持续完善产品与服务，已在全国主要城市设立分支机构，并在多个海外市场开展业务。' +
        `近年来公司推进数字化转型，提高运营效率，同时重视研发投入与人才培养，主要产品在${industry}领域保持较高的市场份额。` +
        '公司坚持稳健经营，重视股东回报，连续多年实施现金分红，并定期披露环境、社会与治理报告。',
    },
  ];
});

const PROFESSIONS = ['生产人员', '销售人员', '技术人员', '财务人员', '行政人员', '其他人员'];
/** The code under which they stand. */
const ALL_STAFF = '215000000';

function staffOf(security: Security, year: number): number {
  // The size drawn for a company stands for 2025 and grows by 3% a year: 10,000 then means 10,300
  // in 2026 and about 9,709 in 2024.
  const size = 4000 + 60_000 * chance(`${security.code} staff`);
  return Math.round(size * 1.03 ** (year - 2025));
}

/**
 * The default end '9' sorts after any date that begins with 1 or 2, so a request without limits
 * gets all annual reports.
 */
const yearsIn = (security: Security, { startdate = '', enddate = '9' }: Parameters) =>
  reportedBy(security).filter(
    ({ period, date }) => period === '年报' && date >= startdate && date <= enddate,
  );

/** They add up to the staff of the year; the newest report comes first. */
const professions = ofCompany((security, parameters) =>
  yearsIn(security, parameters)
    .reverse()
    .flatMap(({ date }) => {
      const total = staffOf(security, Number(date.slice(0, 4)));
      const weights = PROFESSIONS.map((name) => 0.2 + chance(`${security.code} ${name}`));
      const whole = weights.reduce((sum, weight) => sum + weight, 0);
      // Rounding down can only leave people over, never invent them; the next step hands them out.
      const counts = weights.map((weight) => Math.floor((total * weight) / whole));
      // The first profession takes the remainder: 100 people over six equal weights give 16 each,
      // 96 in all, and the first becomes 20. Without this the rows would fall short of the total.
      counts[0] += total - counts.reduce((sum, count) => sum + count, 0);
      return PROFESSIONS.map((Subject, place) => ({
        ParentCode: ALL_STAFF,
        ReportDate: date,
        Subject,
        EmployeeNum: counts[place],
      }));
    }),
);

const IN_TEN_THOUSANDS = 10_000;

const salaries = ofCompany((security, parameters) =>
  yearsIn(security, parameters).map(({ date, revenue, netProfit }) => {
    const StaffNumber = staffOf(security, Number(date.slice(0, 4)));
    // Pay per head is drawn between 12 and 42 for 2025 and rises by 5% a year, so 20 becomes 22.05
    // in 2027. It is not divided by IN_TEN_THOUSANDS as the income is.
    const AvgBenefits =
      (12 + 30 * chance(`${security.code} pay`)) * 1.05 ** (Number(date.slice(0, 4)) - 2025);
    return {
      EndDate: date,
      StaffNumber,
      BusinessIncome: revenue / IN_TEN_THOUSANDS,
      NetProfit: netProfit / IN_TEN_THOUSANDS,
      AvgBenefits,
      EmployeeBenefits: AvgBenefits * StaffNumber,
    };
  }),
);

/** Who a company is and who works there. */
export const reports: Reports = {
  'Cloud:Kv9:CompanyIntroduction': introduction,
  'Cloud:HKKv9:CompanyIntro': introduction,
  'Cloud:Kv9:EmployeeComponents23FixedColumn': professions,
  'Kv9_2.Stock.Comp.EmployeeSalaryWatch': salaries,
  'Cloud:Common:Kv9EquityInfo2': ofCompany((security) => {
    // A company whose industry is not found still gets its row, with empty texts for code and
    // name.
    const industry = industryOf(security);
    return [
      {
        imageUrl: `/imageWeb/ImgHandler.aspx?imageID=${encodeURIComponent(security.code)}`,
        industryCode: industry?.code ?? '',
        industryName: industry?.name ?? '',
      },
    ];
  }),
  'Cloud:Common:StockIndicatorInfo': ofCompany((security) => [{ Value: lastAnnual(security)?.date ?? null }]),
  'Cloud:Kv9:BasicAchievement': ofCompany((security) => {
    // Without an annual report the list is empty, while the indicator report above still sends a
    // row holding null.
    const annual = lastAnnual(security);
    return annual ? [{ ReportDate: annual.date, Income: annual.revenue, NetProfit: annual.netProfit }] : [];
  }),
};
