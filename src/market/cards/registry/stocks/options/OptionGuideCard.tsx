import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { numberOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { loadHkOptionChain } from '~/market/data/api/optionService';
import { trendOfRate } from '~/market/data/lists/listRows';
import { useLiveQueryRows } from '~/market/data/lists/useLiveQueryRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import type { CardProps } from '../../CardProps';
import { DataCard } from '../../DataCard';
import { useCard } from '../../useCard';
import {
  buildOptionQuoteQuery,
  buildStrikeLadder,
  type OptionQuote,
  parseOptionChain,
  readOptionQuote,
} from './optionChain';
import './OptionGuideCard.css';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsError' };
const CURRENT = { up: 'is-current is-rise', down: 'is-current is-fall', flat: 'is-current' };
const SHARES_WITH_OPTIONS = /^\d{4,5}\.HK$/;

const chains = forAccount(async (code: string) => parseOptionChain(await loadHkOptionChain(code)), {
  minutes: 5,
});

function OptionQuoteCells({ quote, align }: { quote?: OptionQuote; align: 'left' | 'right' }) {
  const [price, change] = [numberOf(quote?.currentPrice), numberOf(quote?.changeText)];
  const texts = [
    price?.toFixed(2) ?? NO_VALUE,
    change === undefined ? NO_VALUE : `${change > 0 ? '+' : ''}${change.toFixed(2)}%`,
  ];
  return (align === 'left' ? texts : texts.reverse()).map((text, place) => (
    <td key={place} className={`is-${align}`}>
      <TrendText trend={quote?.trend ?? 'flat'}>{text}</TrendText>
    </td>
  ));
}

/** What it costs to buy or sell a Hong Kong share later at prices around the present one. */
export function OptionGuideCard({ zoltCode, cardKey, title, quote }: CardProps) {
  const { t } = useTranslation();
  const [chosen, setChosen] = useState(0);
  const code = zoltCode.trim().toUpperCase();
  const isEligible = SHARES_WITH_OPTIONS.test(code);
  const state = useCard(chains, isEligible ? [code] : null);
  const groups = state.data ?? [];
  const group = groups[chosen] ?? groups[0];
  const price = numberOf(quote?.priceNum) ?? numberOf(quote?.price);
  const ladder = useMemo(() => buildStrikeLadder(group, price), [group, price]);
  const codes = ladder.flatMap((entry) =>
    entry.type === 'option' ? [entry.call.zoltCode, entry.put.zoltCode] : [],
  );
  const live = useLiveQueryRows(buildOptionQuoteQuery(codes), readOptionQuote);
  const quoteOf = (contract: string) => live.rows.find((row) => row.zoltCode === contract);

  if (!isEligible) return null;
  const named = (word: string) => t(`assetsStockDetailOptionGuide${word}`);
  const heads = ['LatestPrice', 'Change', 'StrikePrice', 'Change', 'LatestPrice'];
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__option-card"
      title={title || named('Title')}
      tabs={groups.map(({ tabLabel }, key) => ({ key, label: tabLabel }))}
      activeTab={chosen}
      onTabChange={setChosen}
      state={state}
      texts={TEXTS}
    >
      <table className="option-guide">
        <thead>
          <tr>
            {heads.map((head, place) => (
              <th key={place}>{named(head)}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {ladder.map((entry) =>
            entry.type === 'current' ? (
              <tr key="current" className={CURRENT[trendOfRate(quote?.changeNum)]}>
                <td colSpan={5}>
                  <span>{entry.currentPrice.toFixed(2)}</span>
                </td>
              </tr>
            ) : (
              <tr key={entry.strike}>
                <OptionQuoteCells quote={quoteOf(entry.call.zoltCode)} align="left" />
                <th scope="row">{entry.strike.toFixed(2)}</th>
                <OptionQuoteCells quote={quoteOf(entry.put.zoltCode)} align="right" />
              </tr>
            ),
          )}
          {ladder.length === 0 && (
            <tr>
              <td colSpan={5}>{t(live.status === 'connecting' ? 'assetsLoading' : 'assetsEmpty')}</td>
            </tr>
          )}
        </tbody>
      </table>
    </DataCard>
  );
}
