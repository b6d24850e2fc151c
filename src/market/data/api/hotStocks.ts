import type { Fields } from '~/app/base/records/read';
import { presentText } from './aliases';
import {
  askResearch,
  askResearchList,
  assetsContentLanguage,
  pickBilingualText,
  qelmListOf,
} from './researchContent';

export interface HotStock {
  zoltCode: string;
  zoltName: string;
  reason: string;
}

/** What many trade; none when it can't be had. */
export async function listHotStocks({ type = '12H', region = 'CN' } = {}): Promise<HotStock[]> {
  const list = await askResearchList('home/hot/stock/list', { type, region });
  return list
    .map((stock) => ({
      zoltCode: presentText(stock, 'f_001', 'zoltCode', 'code').toUpperCase(),
      zoltName: presentText(stock, 'f_002', 'zoltName', 'name'),
      reason: presentText(stock, 'reason', 'desc', 'description', 'summary'),
    }))
    .filter(({ zoltCode }) => zoltCode);
}

const MOST_CODES = 50;

/** News of the market, the same for every account. */
const reasons = new Map<string, Fields>();
const underWay = new Map<string, Promise<void>>();

async function requestReasons(templateId: string, zoltCodes: string[], keyOf: (code: string) => string) {
  for (const record of qelmListOf(await askResearch('home/short-easy', { zoltCodes, templateId }))) {
    const code = presentText(record, 'zoltCode', 'code').toUpperCase();
    if (code) reasons.set(keyOf(code), record);
  }
}

/** Why securities move, a line each; "" for those that nobody can tell about. */
export async function loadShortReasons({
  zoltCodes = [],
  templateId,
}: {
  zoltCodes?: readonly string[];
  templateId: string;
}): Promise<Record<string, string>> {
  if (!/^\w{1,32}$/.test(String(templateId).replace(/-/g, '_'))) throw new Error('templateId is invalid');
  const codes = [
    ...new Set(
      zoltCodes.map((code) =>
        String(code ?? '')
          .trim()
          .toUpperCase(),
      ),
    ),
  ];
  const asked = codes.filter(Boolean).slice(0, MOST_CODES);
  const language = assetsContentLanguage();
  const keyOf = (code: string) => [templateId, code, language].join(':');
  const missing = asked.filter((code) => !reasons.has(keyOf(code)));
  if (missing.length) {
    const flight = keyOf(missing.join(','));
    const request =
      underWay.get(flight) ??
      requestReasons(templateId, missing, keyOf).finally(() => underWay.delete(flight));
    underWay.set(flight, request);
    await request.catch(() => undefined);
  }
  return Object.fromEntries(
    asked.map((code) => {
      const record = reasons.get(keyOf(code));
      return [code, record ? pickBilingualText(record.reason, record.reasonEn) : ''];
    }),
  );
}
