import { useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useHasLargeText } from '~/ui/useTextScale';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { hasPeers, type Peer, peerBars, peerMetrics, peers } from './peerComparison';
import './PeerComparisonCard.css';

const TEXTS = { empty: 'assetsStockPeerComparisonEmpty', error: 'assetsStockPeerComparisonError' };
const words = (key: string) => `assetsStockPeerComparison${key[0].toUpperCase()}${key.slice(1)}`;
const ROW = 'orvex-assets-stock-detail__peer-comparison-row';

function valueText(value: number | null, format: string): string {
  if (!value) return NO_VALUE;
  const digits = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  const text = (format === 'amount' ? value / 1e8 : value).toLocaleString('en-US', digits);
  return format === 'percent' ? `${text}%` : text;
}

interface PeerRankingProps {
  items: readonly Peer[];
  format: string;
  /** Stands out among them. */
  own: string;
  onSelectPeer: (zoltCode: string) => void;
}

function PeerRanking({ items, format, own, onSelectPeer }: PeerRankingProps) {
  const bars = peerBars(items);
  const isLarge = useHasLargeText();
  const list = useRef<HTMLOListElement>(null);
  // Among two hundred the reader looks for one.
  useLayoutEffect(() => {
    const box = list.current;
    const row = box?.querySelector<HTMLElement>('.is-own');
    if (box && row) box.scrollTop = row.offsetTop - box.offsetTop - (box.clientHeight - row.offsetHeight) / 2;
  }, [items, own]);
  return (
    <ol ref={list} className={`peer-ranking ${isLarge ? 'is-large' : ''}`}>
      {items.map(({ kind, code, name, rank, value }, index) => {
        const text = valueText(value, format);
        const bar = bars[index];
        const row = (
          <>
            <span>{rank}</span>
            <span className="peer-ranking__name" title={name}>
              {name}
            </span>
            <span className="peer-ranking__track">
              {bar && <i style={{ left: `${bar.left}%`, width: `${bar.width}%` }} />}
            </span>
            <span>{text}</span>
          </>
        );
        const className = `${ROW} is-${kind}${Number(value) < 0 ? ' is-negative' : ''}${code === own ? ' is-own' : ''}`;
        return (
          <li key={code}>
            {kind === 'median' ? (
              <div className={className}>{row}</div>
            ) : (
              <button
                type="button"
                className={className}
                aria-label={`${name} ${text}`}
                onClick={() => onSelectPeer(code)}
              >
                {row}
              </button>
            )}
          </li>
        );
      })}
    </ol>
  );
}

/** How a company stands among those of its industry. */
export function PeerComparisonCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const openSecurity = useOpenSecurity();
  const [chosen, setChosen] = useState(peerMetrics[0].key);
  const state = useCard(peers, hasPeers(zoltCode) ? [zoltCode, chosen] : null);
  if (!hasPeers(zoltCode)) return null;
  const own = zoltCode.trim().toUpperCase();
  const open = (code: string) => {
    if (code !== own) openSecurity(code);
  };
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__peer-comparison"
      title={title}
      tabs={peerMetrics.map(({ key }) => ({ key, label: t(words(key)) }))}
      activeTab={chosen}
      onTabChange={setChosen}
      state={state}
      texts={TEXTS}
    >
      {state.data && (
        <PeerRanking
          items={state.data}
          format={peerMetrics.find(({ key }) => key === chosen)?.format ?? ''}
          own={own}
          onSelectPeer={open}
        />
      )}
    </DataCard>
  );
}
