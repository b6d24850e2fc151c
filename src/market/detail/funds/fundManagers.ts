import { textOf } from '~/app/base/records/read';
import { mobileSiteOrigin } from '~/app/base/settings';
import { forAccount } from '~/app/net/forAccount';
import { getAppLanguage } from '~/i18n/appLanguage';
import { type ReadCell, reportRows } from '~/market/cards/registry/replyRows';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber, shiftMonthsClamped, toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { toReportDate } from './fundReports';

/** Somebody who manages a fund at present. */
export interface FundManager {
  managerId: string;
  name: string;
  /** "2019-03-15"; "" when nobody tells. */
  startDate: string;
  endDate: string;
  totalDays: number | null;
  /** Per cent. */
  termReturn: number | null;
  annualReturn: number | null;
  managerYears: number | null;
  rank: string;
  resume: string;
  companyName: string;
  education?: string;
  imageId: string;
  awardCount: number;
}

interface FundManagerCardData {
  /** Returns of such a fund aren't shown. */
  isReits: boolean;
  managers: FundManager[];
}

const MANAGERS =
  '_fundManager _termDate _dimmissionDate _totalReturn _annualReturn _rank _returnExceed _hisManagerNo _avgWorkYears _zoltCode _manageID _managerYears _authmeticReturnYearRate _geometryReturnYearRate';
const PROFILES =
  '_fundManagerId _fundManagerName _resume _investManagerYearLimit _sex _educationBackground _bornYear _nationality _fundCompanyFullNameCurrentIncumbent';
const AWARDS = 'ZoltCode FundShortName AwardYear AwardName AwardAgency PeriodReturn ManagerName ManagerID';

const DAY_MS = 86_400_000;
const NOTHING = ['', '--'];
/** What the reports write in place of a date. */
const NO_DATE = '65535';

interface Request {
  command: string;
  failure: string;
  /** In the order of the report. */
  columns: string;
}

interface Asked {
  zoltCode: string;
  managerIds?: readonly string[];
  language?: string;
  now?: Date;
}

/** What is asked about managers needs their ids. */
export function buildFundManagerRequests({
  zoltCode,
  managerIds = [],
  language = 'CN',
  now = new Date(),
}: Asked) {
  const code = commandCode(zoltCode);
  if (!code) throw new Error('INVALID_FUND_MANAGER_REQUEST');
  const ids = managerIds.flatMap((id) => id.trim() || []).join(',');
  const [today, from] = [toYmd(now), toYmd(shiftMonthsClamped(now, -240))];
  const lan = language.toUpperCase() === 'EN' ? 'EN' : 'CN';
  const request = (command: string, failure: string, columns: string): Request => ({
    command: `report name=${command}`,
    failure,
    columns,
  });
  const ofManagers = (...parts: Parameters<typeof request>) => (ids ? request(...parts) : null);
  const names = (columns: string) => columns.split(' ').join(',');
  return {
    managers: request(
      `FactSheet2.Nav.ChangeOfFundManagers23 zoltCode=[${code}] date=[${today}] showcolumnname=[all] lan=${lan}`,
      'FUND_MANAGERS_RESPONSE_FAILED',
      MANAGERS,
    ),
    images: ofManagers(
      `Fund.FundCompany.FundManagerImageInfo managerID=[${ids}]`,
      'FUND_MANAGER_IMAGES_RESPONSE_FAILED',
      'managerId imageId',
    ),
    profiles: ofManagers(
      `FactSheet2.Nav.FundManager.InvestManagerBasicInformation23 fundManagerIds=[${ids}] endDate=[${today}] showcolumnname=[${names(PROFILES)}] sort=[7=desc] lan=${lan}`,
      'FUND_MANAGER_PROFILES_RESPONSE_FAILED',
      PROFILES,
    ),
    awards: ofManagers(
      `FactSheet2.Fund.FundAwardInfomation24 startDate=[${from}] endDate=[${today}] zoltCode=[${code}] sort=[2=desc] showcolumnname=[${names(AWARDS)}] lan=${lan}`,
      'FUND_MANAGER_AWARDS_RESPONSE_FAILED',
      AWARDS,
    ),
    reits: request(
      `Kv9_2.Fund.BasicInfo.FundManager21 zoltCode=[${code}] showcolumnname=[isREITsHide]`,
      'FUND_REITS_RESPONSE_FAILED',
      'isREITsHide',
    ),
  };
}

type Row = (name: string) => unknown;

/** Rows under the names that we know the columns by. */
async function rowsOf(request: Request | null): Promise<Row[]> {
  if (!request) return [];
  const { command, failure, columns } = request;
  const names = columns.split(' ');
  const toRow = (cell: ReadCell) => (name: string) => cell(names.indexOf(name));
  return reportRows(await reportGatewayCommand(command), failure).map(toRow);
}

const figure = (value: unknown): number | null => parseReportNumber(value) ?? null;

function startOf(value: unknown): string {
  const text = textOf(value);
  return NOTHING.includes(text) || text === NO_DATE ? '' : toReportDate(value) || text;
}

function daysSince(date: string, now: Date): number | null {
  const start = new Date(`${date}T00:00:00`).getTime();
  return date && !Number.isNaN(start) ? Math.max(0, Math.floor((now.getTime() - start) / DAY_MS)) : null;
}

/** Those of today; the report names the longest-serving one last. */
export const currentManagers = (rows: readonly Row[], now = new Date()): FundManager[] =>
  rows
    .filter((cell) => NOTHING.includes(textOf(cell('_dimmissionDate'))))
    .map((cell) => {
      const startDate = startOf(cell('_termDate'));
      return {
        managerId: textOf(cell('_manageID')),
        name: textOf(cell('_fundManager')),
        startDate,
        endDate: '',
        totalDays: daysSince(startDate, now),
        termReturn: figure(cell('_totalReturn')),
        annualReturn: figure(cell('_geometryReturnYearRate')),
        managerYears: figure(cell('_managerYears')),
        rank: textOf(cell('_rank')),
        resume: '',
        companyName: '',
        imageId: '',
        awardCount: 0,
      };
    })
    .filter(({ managerId, name }) => managerId || name)
    .reverse();

const languageWord = () => (getAppLanguage() === 'en-US' ? 'EN' : 'CN');

const managers = forAccount(async (zoltCode: string, language: string) =>
  currentManagers(await rowsOf(buildFundManagerRequests({ zoltCode, language }).managers)),
);

interface Loaded extends FundManagerCardData {
  /** Nothing failed on the way. */
  isWhole: boolean;
}

const cards = forAccount(
  async (zoltCode: string, language: string): Promise<Loaded> => {
    const current = await managers.get(zoltCode, language);
    const managerIds = current.map(({ managerId }) => managerId);
    const requests = buildFundManagerRequests({ zoltCode, managerIds, language });
    let isWhole = true;
    const orNone = (request: Request | null) =>
      rowsOf(request).catch((): Row[] => {
        isWhole = false;
        return [];
      });
    const [images, profiles, awards, reits] = await Promise.all(
      [requests.images, requests.profiles, requests.awards, requests.reits].map(orNone),
    );
    const of = (rows: readonly Row[], column: string, id: string) =>
      rows.filter((cell) => id && textOf(cell(column)) === id);
    return {
      isWhole,
      isReits: reits.some((cell) => textOf(cell('isREITsHide')) === '1'),
      managers: current.map((manager) => {
        const id = manager.managerId;
        const profile = of(profiles, '_fundManagerId', id).pop();
        return {
          ...manager,
          ...(profile && {
            resume: textOf(profile('_resume')),
            companyName: textOf(profile('_fundCompanyFullNameCurrentIncumbent')),
            education: textOf(profile('_educationBackground')),
          }),
          managerYears: figure(profile?.('_investManagerYearLimit')) ?? manager.managerYears,
          imageId: textOf(of(images, 'managerId', id).pop()?.('imageId')),
          awardCount: of(awards, 'ManagerID', id).length,
        };
      }),
    };
  },
  { keeps: ({ isWhole }) => isWhole },
);

interface OfFund {
  zoltCode: string;
}

/** Everything about a fund's managers. Only without them it fails; whatever else is missing comes the next time. */
export const loadFundManagerCard = ({ zoltCode }: OfFund): Promise<FundManagerCardData> =>
  cards.get(zoltCode, languageWord());

export function invalidateFundManagerCard(zoltCode: string): void {
  managers.forget(zoltCode);
  cards.forget(zoltCode);
}

export const loadCurrentFundManagers = ({ zoltCode }: OfFund): Promise<FundManager[]> =>
  managers.get(zoltCode, languageWord());

export const fundManagerImageUrl = (imageId: string): string =>
  imageId && `${mobileSiteOrigin}/imageWeb/ImgHandler.aspx?imageID=${encodeURIComponent(imageId)}`;
