import { getAppLanguage } from '~/i18n/appLanguage';
import { textOf } from '~/app/base/records/read';
import { reportRows } from '~/market/cards/registry/replyRows';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber, toYmd } from '~/market/data/api/reportValues';

export interface BankRateQuote {
  bank: string;
  /** Of a hundred units, in yuan. */
  price: number;
}

export interface BestBankRate extends BankRateQuote {
  /** What one compares with: the price of the Bank of China. */
  benchmark: BankRateQuote | null;
}

/** What banks pay for foreign money, and what they take for it. */
export type PriceType = 1 | 4;

/** Each bank's price; fails when the report can't be had. */
async function loadForexPriceOverview(
  currency: string,
  type: PriceType,
  date: string,
  lan: 'cn' | 'en',
): Promise<BankRateQuote[]> {
  const reply = await reportGatewayCommand(
    `report name=Bond.SpecialReport.ForexPricesOverview20 date=${date} type=${type} currencyCodes=${currency} lan=${lan}`,
  );
  return reportRows(reply, 'FOREX_PRICES_FAILED').flatMap((row) => {
    const [bank, price] = [textOf(row('BankName')), parseReportNumber(row('Price'))];
    return bank && price && price > 0 && price < 1e12 ? [{ bank, price }] : [];
  });
}

const isBankOfChina = ({ bank }: BankRateQuote) => /中国银行|bank of china/i.test(bank);

/** The first of those that nobody beats. */
export function bestRate(
  quotes: readonly BankRateQuote[],
  isBetter: (price: number, than: number) => boolean,
): BestBankRate | null {
  if (!quotes.length) return null;
  const best = quotes.reduce((found, quote) => (isBetter(quote.price, found.price) ? quote : found));
  return { ...best, benchmark: quotes.find(isBankOfChina) ?? null };
}

/** Where one gets most for foreign money, and where one pays least. */
export async function loadBestBankRates(
  currency: string,
  date = new Date(),
): Promise<{ buy: BestBankRate | null; sell: BestBankRate | null }> {
  const code = currency.trim().toUpperCase();
  if (!/^[A-Z]{3}$/.test(code)) return { buy: null, sell: null };
  const lan = getAppLanguage() === 'en-US' ? 'en' : 'cn';
  const [buying, selling] = await Promise.all(
    ([1, 4] as const).map((type) => loadForexPriceOverview(code, type, toYmd(date), lan).catch(() => [])),
  );
  return {
    buy: bestRate(buying, (price, than) => price > than),
    sell: bestRate(selling, (price, than) => price < than),
  };
}
