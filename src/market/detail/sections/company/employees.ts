/*
 * Loads the staff figures of a company for the last sixty months and turns the service's tables
 * into plain records. Professions are reduced to the latest report and given as shares of its
 * total, while salaries become one record for each dated row, oldest first. Both parsers read
 * dates through toReportDateKey, which makes day counts and written dates comparable. The parsers
 * take a raw reply and send nothing, so they can be run without the network.
 */
import { numberOf, textOf } from '~/app/base/records/read';
import { cloudRows } from '~/market/cards/registry/replyRows';
import { postCloudCommand, postMobileReport } from '~/market/data/api/cloudCommands';
import { shiftMonthsClamped, toUtcYmd, toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';

/** What part of a company's staff does. */
interface Profession {
  name: string;
  value: number;
  /** 0 to 1. */
  percent: number;
}

/** Per head, in ten thousands; null where nobody tells. */
export interface SalaryYear {
  year: string;
  avgRevenue: number | null;
  avgProfit: number | null;
  avgSalary: number | null;
}

/**
 * Also the order in which the standard professions are returned.
 */
const STANDARD = ['生产人员', '销售人员', '技术人员', '财务人员', '行政人员', '其他专业'];
/** Under this number a company lists professions of its own. */
const OWN_PROFESSIONS = '215001000';
const OTHERS = ['其他', '其他人员'];

interface ReportDate {
  year: string;
  /** Puts the reports of a year in order. */
  key: number;
}

/** A day count as spreadsheets have it, or a written date of which the end may be missing. */
export function toReportDateKey(value: unknown): ReportDate | null {
  if (typeof value === 'number') {
    // Shifts the count to days since 1970: 45291 - 25569 = 19722 days, which is 2023-12-31 and
    // gives the key 20231231. The date is read back in UTC so that the local time zone can't move
    // it by a day.
    const date = new Date((value - 25_569) * 86_400_000);
    if (Number.isNaN(date.getTime())) return null;
    const text = toUtcYmd(date);
    return { year: text.slice(0, 4), key: Number(text) };
  }
  // Missing parts become '00', so '2023' gives 20230000 and sorts before a dated report of that
  // year. Whatever follows the date is ignored, and a text that doesn't begin with four digits
  // gives null.
  const [, year, month = '00', day = '00'] =
    /^(\d{4})(?:[-/]?(\d{2})(?:[-/]?(\d{2}))?)?/.exec(textOf(value)) ?? [];
  // These are strings, joined rather than added, before they become a number.
  return year ? { year, key: Number(year + month + day) } : null;
}

/** The professions of the latest year. */
export function parseProfessions(reply: unknown): Profession[] {
  const rows = cloudRows(reply, { prefix: 'EMPLOYEE_COMPONENTS' });
  // One row under the company's own code switches the whole reply: from then on only such rows
  // count, and the standard ones are left out.
  const isOwn = rows.some((cell) => textOf(cell('ParentCode')) === OWN_PROFESSIONS);
  const counted = rows.flatMap((cell) => {
    const subject = textOf(cell('Subject'));
    const name = OTHERS.includes(subject) ? '其他专业' : subject;
    const date = toReportDateKey(cell('ReportDate'));
    const isCounted = isOwn ? textOf(cell('ParentCode')) === OWN_PROFESSIONS : STANDARD.includes(name);
    // Comes before the headcount is read, so a missing number matters only in a row that counts.
    if (!date || !name || !isCounted) return [];
    const value = numberOf(cell('EmployeeNum'));
    // Fails the whole parse, since leaving the row out would make the other shares too large.
    if (value === undefined) throw new Error('EMPLOYEE_COMPONENTS_VALUES_MISSING');
    return { name, value, key: date.key };
  });
  // With no rows counted this is -Infinity, but then the loop has nothing to do and the result is
  // an empty list.
  const latest = Math.max(...counted.map(({ key }) => key));
  // Standard professions start at 0, so all six appear even where the report lacks some. A
  // company's own appear only as they are found.
  const sums = new Map<string, number>(isOwn || !counted.length ? [] : STANDARD.map((name) => [name, 0]));
  for (const { name, value, key } of counted) {
    // Adds rather than sets, because rows can share a name: 其他 and 其他人员 both count as 其他专业.
    if (key === latest) sums.set(name, (sums.get(name) ?? 0) + value);
  }
  const total = [...sums.values()].reduce((sum, value) => sum + value, 0);
  // A total of 0 gives shares of 0 instead of NaN.
  return [...sums].map(([name, value]) => ({ name, value, percent: total ? value / total : 0 }));
}

/** Never down; what binary fractions leave behind doesn't count. */
const roundedUp = (value: number) => Math.ceil(100 * value - 1e-8) / 100;

export const parseSalaries = (reply: unknown): SalaryYear[] =>
  cloudRows(reply, { prefix: 'EMPLOYEE_SALARY' })
    .flatMap((cell) => {
      const date = toReportDateKey(cell('EndDate'));
      // A missing headcount counts as 0, for which perHead gives null.
      const staff = numberOf(cell('StaffNumber')) ?? 0;
      const salary = numberOf(cell('AvgBenefits'));
      const perHead = (column: string) => {
        const figure = numberOf(cell(column));
        // 10 over 3 people is 333.33… hundredths, raised to 334, so 3.34. A loss moves towards
        // zero: -10 over 3 gives -3.33. The small amount taken off keeps 1.1, which times 100
        // comes out just above 110, from becoming 1.11.
        return staff > 0 && figure !== undefined ? roundedUp(figure / staff) : null;
      };
      return date
        ? {
            year: date.year,
            avgRevenue: perHead('BusinessIncome'),
            avgProfit: perHead('NetProfit'),
            avgSalary: salary === undefined ? null : roundedUp(salary),
          }
        : [];
    })
    .sort((one, other) => Number(one.year) - Number(other.year));

/**
 * The default is worked out at each call, so the span ends on the day of the request even on a
 * page left open.
 */
const span = (now = new Date()) => ({
  startDate: toYmd(shiftMonthsClamped(now, -60)),
  endDate: toYmd(now),
});

/**
 * An error thrown by the parser rejects this promise just as a failed request does, so the caller
 * has one way to handle both.
 */
export const loadProfessions = async (zoltCode: string, signal: AbortSignal): Promise<Profession[]> =>
  parseProfessions(
    await postCloudCommand(
      'Kv9.EmployeeComponents',
      {
        CommandID: 'Cloud:Kv9:EmployeeComponents23FixedColumn',
        zoltcode: commandCode(zoltCode),
        ...span(),
        ipo: 'all',
        reportPeriod: 26,
        sort: 'ReportDate=desc,ProjectCode=asc,ValueType=asc',
      },
      signal,
    ),
  );

export const loadSalaries = async (zoltCode: string, signal: AbortSignal): Promise<SalaryYear[]> =>
  parseSalaries(
    await postMobileReport(
      'Kv9_2.Stock.Comp.EmployeeSalaryWatch',
      {
        zoltcode: commandCode(zoltCode),
        ...span(),
        ipo: 'all',
        showcolumnname: 'all',
      },
      signal,
    ),
  );
