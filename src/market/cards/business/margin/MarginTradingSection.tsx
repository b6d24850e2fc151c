/*
 * Shows how an A-share is traded on credit: six figures and a flow chart, with a tab for each of
 * the two ways. The loader in replies keeps the reply as it came, not what was read of it, so a
 * change of tab only parses the same reply again with another mode. Each reply is thus parsed
 * first in the loader, which throws on a bad one and notes whether it has data, and then in the
 * component for what is shown. Other codes pass null in place of a key and render nothing.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { getAppLanguage } from '~/i18n/appLanguage';
import { loadMarginFinancing } from '~/market/data/api/cloudCommands';
import { trendOfRate } from '~/market/data/lists/listRows';
import type { Trend } from '~/market/data/quotes/quoteCells';
import type { SectionProps } from '../../frame/SectionProps';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { FigureGrid } from '../parts/FigureGrid';
import { PartialNote } from '../parts/PartialNote';
import { formatMarginAmount } from './marginAmounts';
import { isAShareCode, type MarginMode, type MarginSummary, parseMarginReply } from './marginFinancing';
import { MarginFlowChart } from './MarginFlowChart';

const TEXTS = { empty: 'assetsStockDetailMarginEmpty', error: 'assetsStockDetailMarginError' };
const TABS = [
  ['financing', 'assetsStockDetailMarginFinancingTab'],
  ['securities', 'assetsStockDetailMarginSecuritiesTab'],
] as const;

/**
 * Runs in pairs for a grid of two columns: the newest day's figure on the left, a sum over 5, 10
 * or 20 days on the right. The words are the ends of text keys, so a new one needs its text as
 * well.
 */
const SUMMARY: readonly [keyof MarginSummary, Record<MarginMode, string>][] = [
  ['latestNet', { financing: 'LatestFinancingNet', securities: 'LatestSecuritiesNet' }],
  ['net5', { financing: 'Net5Financing', securities: 'Net5Securities' }],
  ['latestBought', { financing: 'FinancingBought', securities: 'SecuritiesSold' }],
  ['net10', { financing: 'Net10Financing', securities: 'Net10Securities' }],
  ['latestPaid', { financing: 'FinancingPaid', securities: 'SecuritiesPaid' }],
  ['net20', { financing: 'Net20Financing', securities: 'Net20Securities' }],
];

/** What is bought is red and what is paid back green, however much. */
function trendOf(key: keyof MarginSummary, value: number | undefined): Trend {
  // Has to come first, or a missing latestPaid would be coloured as a fall.
  if (value === undefined) return 'flat';
  if (key === 'latestPaid') return 'down';
  return key === 'latestBought' ? 'up' : trendOfRate(value);
}

const replies = forAccount(
  (code: string) => async (signal) => {
    // Parsed without a mode, as hasData looks at the figures of both modes and so holds for either
    // tab.
    const reply = await loadMarginFinancing(code, undefined, signal);
    // Fails here when nothing can be read of it.
    return { reply, hasData: parseMarginReply(reply).hasData };
  },
  { minutes: 5 },
);

/** How a mainland share is traded on credit. */
export function MarginTradingSection({ zoltCode }: Pick<SectionProps, 'zoltCode'>) {
  const { t } = useTranslation();
  const [mode, setMode] = useState<MarginMode>('financing');
  const isEligible = isAShareCode(zoltCode);
  const state = useCard(replies, isEligible ? [zoltCode] : null, ({ hasData }) => !hasData);
  const reply = state.data?.reply;
  // The mode only picks columns and doesn't decide whether parsing throws, so a reply that passed
  // the loader can be read here for either tab.
  const flow = useMemo(() => (reply ? parseMarginReply(reply, mode) : null), [reply, mode]);
  // Stands below the hooks because React needs the same ones in the same order on each render,
  // also when the code changes.
  if (!isEligible) return null;
  return (
    <DataCard
      title={t('assetsStockDetailMarginTitle')}
      tabs={state.status === 'ready' ? TABS.map(([key, label]) => ({ key, label: t(label) })) : undefined}
      activeTab={mode}
      onTabChange={setMode}
      state={state}
      texts={TEXTS}
    >
      {recordOf(reply).partialFailure === true && (
        <PartialNote text={t('assetsStockDetailMarginPartialError')} onRetry={state.retry} />
      )}
      {flow && (
        <>
          <FigureGrid
            columns={2}
            figures={SUMMARY.map(([key, labels]) => ({
              label: t(`assetsStockDetailMargin${labels[mode]}`),
              value: formatMarginAmount(
                flow.summary[key],
                mode === 'securities' ? t('assetsStockDetailMarginShareUnit') : '',
                getAppLanguage(),
              ),
              trend: trendOf(key, flow.summary[key]),
            }))}
          />
          <MarginFlowChart rows={flow.rows} activeTab={mode} />
        </>
      )}
    </DataCard>
  );
}
