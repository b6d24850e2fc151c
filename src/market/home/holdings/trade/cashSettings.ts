import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { firstPresent } from '~/market/data/api/aliases';
import { recordsIn } from '~/market/data/api/extractList';
import { getCashSettings } from '~/market/data/api/portfolios';

/** In "trade" buying needs cash and selling adds it, in "transfer" neither moves any. "unset": nobody has chosen yet. */
export type CashFlowMode = 'transfer' | 'trade' | 'unset';

interface PortfolioCashSetting {
  portfolioId: string;
  calcCashFlag: boolean;
}

export type CashSettings = readonly PortfolioCashSetting[];

const FRESH_MS = 300_000;

const loadSettings = async () => {
  const settings: CashSettings = recordsIn(await getCashSettings()).flatMap((row) => {
    const portfolioId = textOf(firstPresent(row, 'portfolioId', 'PortfolioId', 'PortfolioID'));
    return portfolioId ? [{ portfolioId, calcCashFlag: row.calcCashFlag === true }] : [];
  });
  return { settings, loadedAt: Date.now() };
};

/** When they can't be had anew, the last ones stand. */
const kept = forAccount(loadSettings, { minutes: Number.POSITIVE_INFINITY });

const watchers = new Set<(settings: CashSettings) => void>();

export function watchCashSettings(tell: (settings: CashSettings) => void): () => void {
  watchers.add(tell);
  return () => void watchers.delete(tell);
}

const tellAll = (settings: CashSettings) => watchers.forEach((tell) => tell(settings));

export const peekCashSettings = (): CashSettings => kept.peek()?.settings ?? [];

/**
 * The rules of all portfolios, asked for anew after five minutes; when that fails, the last ones known. A portfolio that
 * has none yet may have got one on another device: whoever names it hears of that.
 */
export async function loadCashSettings(portfolioId?: string): Promise<CashSettings> {
  const before = kept.peek();
  const isSet = !portfolioId || cashFlowModeOf(before?.settings ?? [], portfolioId) !== 'unset';
  if (before && isSet && Date.now() - before.loadedAt < FRESH_MS) return before.settings;
  try {
    const { settings } = await kept.reload();
    tellAll(settings);
    return settings;
  } catch {
    return peekCashSettings();
  }
}

/** What has just been saved needn't be asked for. */
export function keepCashSetting(setting: PortfolioCashSetting): void {
  const others = peekCashSettings().filter(({ portfolioId }) => portfolioId !== setting.portfolioId);
  const settings = [...others, setting];
  kept.set({ settings, loadedAt: Date.now() });
  tellAll(settings);
}

export function cashFlowModeOf(settings: CashSettings, portfolioId: string): CashFlowMode {
  const setting = settings.find((one) => one.portfolioId === portfolioId);
  if (!setting) return 'unset';
  return setting.calcCashFlag ? 'trade' : 'transfer';
}
