import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { mobileSiteOrigin } from '~/app/base/settings';
import { forAccount } from '~/app/net/forAccount';
import { requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { withSessionRetry } from '~/app/net/sessionRecovery';
import { getAppLanguage } from '~/i18n/appLanguage';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { reportRows } from '../replyRows';

interface FundQuestion {
  path: string;
  params: object;
  /** The code for a reader without a session. */
  missing: string;
  /** This service wants the session under a further name. */
  hasOwnName?: boolean;
}

/** Both services want the session under names of their own: each attempt names the present one. */
const ask = ({ path, params, missing, hasOwnName = false }: FundQuestion): Promise<unknown> =>
  withSessionRetry(
    async () => {
      const sessionId = resolveSessionId();
      if (!sessionId) throw new Error(missing);
      return requestOther({
        url: `${mobileSiteOrigin}/zfgft/jfire/rest/${path}`,
        method: 'POST',
        params,
        headers: {
          Authorization: sessionId,
          ...(hasOwnName && { zoltfundsessionid: sessionId }),
          'x-request-source': 'qarn-app',
          'X-Csrf': sessionId.slice(0, 8),
        },
        includeErrorBody: true,
      });
    },
    { source: path },
  );

/** The record behind a good answer; null when there is none. */
function messageBodyOf(reply: unknown, failure: string) {
  const { success, resultCode, message, messageBody } = recordOf(reply);
  if (success !== true || textOf(resultCode) !== '200') throw new Error(textOf(message) || failure);
  return isRecord(messageBody) ? messageBody : null;
}

export interface FundCompany {
  name: string;
  /** "" when it has none. */
  nameEn: string;
  logoUrl: string;
  tags: string[];
  metrics: { date: string; value: number | undefined; rank: string }[];
}

function tagsOf(value: unknown): string[] {
  let tags = value;
  try {
    if (typeof value === 'string') tags = JSON.parse(value);
  } catch {
    return [];
  }
  return listOf(tags)
    .flatMap((tag) => textOf(tag) || [])
    .slice(0, 3);
}

export function parseFundCompany(reply: unknown): FundCompany | null {
  const found = messageBodyOf(reply, 'FUND_COMPANY_DETAIL_RESPONSE_FAILED');
  if (!found) return null;
  const metric = (name: string, rank = `${name}Rank`) => ({
    date: textOf(found[`${name}Date`]),
    value: parseReportNumber(found[name]),
    rank: textOf(found[rank]),
  });
  const logo = textOf(found.companyLogo);
  return {
    name: textOf(found.companyName),
    nameEn: textOf(found.companyNameEn),
    logoUrl: logo && `${mobileSiteOrigin}/imageWeb/ImgHandler.aspx?imageID=${encodeURIComponent(logo)}`,
    tags: tagsOf(found.tags),
    metrics: [
      metric('companyScale', 'scaleRank'),
      metric('operatingRevenue'),
      metric('totalProfit'),
      metric('annualizedReturn'),
    ],
  };
}

/** Who runs the fund. */
export const fundCompany = forAccount(async (zoltCode: string) => {
  const code = commandCode(zoltCode);
  if (!code) throw new Error('INVALID_FUND_COMPANY_REQUEST');
  const lan = getAppLanguage() === 'en-US' ? 'EN' : 'CN';
  const identity = await reportGatewayCommand(
    `report name=FactSheet.FundCompanyByZoltCode21 zoltCode=${code} lan=[${lan}]`,
  );
  const [cell] = reportRows(identity, 'FUND_COMPANY_ID_RESPONSE_FAILED');
  const companyCode = textOf(cell?.('companyId') ?? cell?.(0));
  if (!companyCode) return null;
  return parseFundCompany(
    await ask({
      path: 'fund-company/detail',
      params: { companyCode },
      missing: 'FUND_COMPANY_SESSION_MISSING',
      hasOwnName: true,
    }),
  );
});

/** When a purchase of today is confirmed, and when it first earns. */
async function loadTradeDays(zoltCode: string) {
  const fundCode = commandCode(zoltCode);
  if (!fundCode) return null;
  const reply = await ask({
    path: 'fund-page/trade-days',
    params: { fundCode, productType: '03', businessType: '0002' },
    missing: 'FUND_TRADING_RULES_SESSION_MISSING',
  });
  const found = messageBodyOf(reply, 'FUND_TRADING_RULES_RESPONSE_FAILED');
  return (
    found && {
      confirmDate: textOf(found.confirmDate),
      incomeStartDate: textOf(found.incomeStartDate),
    }
  );
}

export const tradeDays = forAccount(loadTradeDays, { isOfToday: true });
