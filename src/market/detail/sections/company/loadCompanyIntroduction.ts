import { readDataUrl } from '~/app/base/records/readDataUrl';
import { textOf } from '~/app/base/records/read';
import { cloudRows } from '~/market/cards/registry/replyRows';
import { loadEquityInfoBundle, postCloudCommand } from '~/market/data/api/cloudCommands';
import { commandCode } from '~/market/data/client/commandCode';

type CompanyMarket = 'cn' | 'hk' | 'us' | 'unsupported';

const MARKETS: readonly [RegExp, CompanyMarket][] = [
  [/\.(SH|SZ|BJ)$/, 'cn'],
  [/\.HK$/, 'hk'],
  [/\.(O|N|A|US)$/, 'us'],
];

export const companyMarketOf = (zoltCode: string): CompanyMarket =>
  MARKETS.find(([form]) => form.test(zoltCode.trim().toUpperCase()))?.[1] ?? 'unsupported';

const FIELDS = [
  'text',
  'companyName',
  'address',
  'industry',
  'dateType',
  'date',
  'controller',
  'holderName',
  'holderPct',
] as const;
export type CompanyIntroduction = Record<(typeof FIELDS)[number], string>;

/** Some texts begin with the day of the report that they are from. */
const withoutDay = (text: string) => text.replace(/^\d{8}\s+/, '');

/** Null for a company of which the service has nothing. */
export async function loadCompanyIntroduction(
  zoltCode: string,
  signal: AbortSignal,
): Promise<CompanyIntroduction | null> {
  const ZoltCode = commandCode(zoltCode);
  const market = companyMarketOf(zoltCode);
  if (!ZoltCode || market === 'unsupported') return null;
  const reply = await postCloudCommand(
    'Kv9.CompanyProfile',
    market === 'cn'
      ? { CommandID: 'Cloud:Kv9:CompanyIntroduction', LinkCEL: 2, ZoltCode }
      : { CommandID: 'Cloud:HKKv9:CompanyIntro', ZoltCode },
    signal,
  );
  const [cell] = cloudRows(reply, { prefix: 'COMPANY_INTRODUCTION' });
  if (!cell) return null;
  const fields = FIELDS.map((name) => [name, withoutDay(textOf(cell(name)))]);
  return Object.fromEntries(fields) as CompanyIntroduction;
}

interface CompanyProfile {
  /** As a data URL; "" without a picture. */
  picture: string;
  industryCode: string;
  industryName: string;
}

/** Only over a secure connection, or from the page's own origin. */
function pictureAddress(address: string): string {
  if (!address) return '';
  try {
    const url = new URL(address, window.location.href);
    if (url.origin !== window.location.origin && url.protocol === 'http:') url.protocol = 'https:';
    return /^https?:$/.test(url.protocol) ? url.href : '';
  } catch {
    return '';
  }
}

async function loadPicture(address: string, signal: AbortSignal): Promise<string> {
  const url = pictureAddress(address);
  if (!url) return '';
  const response = await fetch(url, { signal });
  if (!response.ok) throw new Error('COMPANY_IMAGE_READ_FAILED');
  return readDataUrl(await response.blob());
}

/** What the head of a company's card shows beside its introduction. */
export async function loadCompanyProfile(zoltCode: string, signal: AbortSignal): Promise<CompanyProfile> {
  const reply = await loadEquityInfoBundle(zoltCode, signal);
  const [cell] = cloudRows(reply, { prefix: 'COMPANY_PROFILE' });
  const text = (name: string) => textOf(cell?.(name));
  return {
    // The industry is worth showing without a face.
    picture: await loadPicture(text('imageUrl'), signal).catch(() => ''),
    industryCode: text('industryCode'),
    industryName: text('industryName'),
  };
}
