import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { listPopularStocks } from '~/market/data/api/mobileMarketApi';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { type LiveQuoteItem, mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { buildIndexSparkline } from '~/market/data/trend/buildIndexSparkline';
import { Sparkline } from '~/market/data/trend/Sparkline';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { Button } from '~/ui/controls/Button';
import { useLoad } from '~/ui/load/useLoad';
import { CardGrid } from '../panes/CardGrid';
import { QuoteCard } from '../panes/QuoteCard';
import { formatWatchlistCell, parseSignedNumber } from './formatWatchlistCell';
import { securityNameOf } from './securityNameOf';
import './WatchlistRecommendations.css';

/** For when nobody can tell what is popular. */
const DEFAULT_RECOMMENDED_CODES = [
  '600519.SH',
  '688256.SH',
  '300750.SZ',
  '00700.HK',
  '09988.HK',
  '01810.HK',
  'TSLA.US',
  'NVDA.US',
  'GOOGL.US',
];

async function loadCodes(): Promise<readonly string[]> {
  const stocks = await listPopularStocks().catch(() => []);
  const codes = stocks.slice(0, DEFAULT_RECOMMENDED_CODES.length).map(({ zoltCode }) => zoltCode);
  return codes.length ? codes : DEFAULT_RECOMMENDED_CODES;
}

function trendOf(percent: string) {
  const number = parseSignedNumber(percent) ?? 0;
  if (number === 0) return 'flat';
  return number > 0 ? 'up' : 'down';
}

type Item = LiveQuoteItem<{ code: string; name: string }>;

function RecommendationSparkline({ code, trend }: { code: string; trend: 'up' | 'down' | 'flat' }) {
  const { type, points, tradeTimeProfile } = useStockTrend(code, 'minute');
  const shape = useMemo(
    () => (type === 'minute' ? buildIndexSparkline(points, tradeTimeProfile) : null),
    [type, points, tradeTimeProfile],
  );
  return shape && <Sparkline line={shape.line} trend={trend} />;
}

function RecommendationCard({ item, onOpen }: { item: Item; onOpen: () => void }) {
  const { code, quotePrice, quoteChange, quotePercent } = item;
  const name = securityNameOf(item);
  const trend = trendOf(quotePercent);
  return (
    <QuoteCard
      name={name || NO_VALUE}
      label={name ? `${name} ${code}` : code}
      price={formatWatchlistCell(quotePrice, { kind: 'price' })}
      changes={[
        formatWatchlistCell(quoteChange, { kind: 'price', isSigned: true }),
        formatWatchlistCell(quotePercent, { kind: 'percent', isSigned: true }),
      ]}
      trend={trend}
      onOpen={onOpen}
    >
      <RecommendationSparkline code={code} trend={trend} />
    </QuoteCard>
  );
}

interface WatchlistRecommendationsProps {
  isSaving: boolean;
  onAddAll: (codes: readonly string[]) => void;
}

const NO_CODES: readonly string[] = [];

/** What many others follow, for whoever follows nothing yet. */
export function WatchlistRecommendations({ isSaving, onAddAll }: WatchlistRecommendationsProps) {
  const { t } = useTranslation();
  const openSecurity = useOpenSecurity();
  const { data: codes = NO_CODES } = useLoad('popular stocks', loadCodes);
  const items = useMemo(() => codes.map((code) => ({ code, name: code })), [codes]);
  const { rows } = useLiveQuotes(codes);
  return (
    <div className="watchlist-recommendations">
      <h2>{t('assetsWatchlistRecommended')}</h2>
      {codes.length ? (
        <CardGrid>
          {mergeLiveQuotes(items, rows).map((item) => (
            <RecommendationCard key={item.code} item={item} onOpen={() => openSecurity(item.code, codes)} />
          ))}
        </CardGrid>
      ) : (
        <p role="status">{t('assetsLoading')}</p>
      )}
      <Button kind="filled" disabled={!codes.length} isBusy={isSaving} onClick={() => onAddAll(codes)}>
        {t(isSaving ? 'assetsLoading' : 'assetsWatchlistAddAll')}
      </Button>
    </div>
  );
}
