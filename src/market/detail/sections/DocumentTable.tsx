import { useTranslation } from 'react-i18next';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import type { Loaded } from '~/ui/load/useLoad';
import { formatDocumentTime } from '../documents/documentTime';
import type { SecurityFeedItem } from '../documents/securityFeeds';
import { isDocumentRowClickable } from '../documents/useOpenDocument';
import '../frame/BusinessCard.css';
import type { SectionItemKind, SectionProps } from '../page/SectionProps';
import './DocumentTable.css';

interface DocumentTableProps {
  titleKey: string;
  feed: Loaded<SecurityFeedItem[]>;
  kind: SectionItemKind;
  onItemClick: SectionProps['onItemClick'];
}

const MOST_ROWS = 8;

/** The service lists the newest last, except for what it finds day by day. */
const newestFirst = (items: readonly SecurityFeedItem[], kind: SectionItemKind) =>
  kind === 'commodity-news' ? items.slice(0, 3) : items.slice(-MOST_ROWS).reverse();

/** The latest documents of one kind about a security. */
export function DocumentTable({ titleKey, feed, kind, onItemClick }: DocumentTableProps) {
  const { t } = useTranslation();
  const items = newestFirst(feed.data ?? [], kind);
  return (
    <Card className="orvex-assets-stock-detail__section">
      <SectionHeader title={t(titleKey)} />
      {items.length === 0 && (
        <LoadState
          of={feed}
          placeholder={<Placeholder kind="lines" count={4} />}
          waiting={t('assetsLoading')}
          failed={t('assetsError')}
          empty={t('assetsStockDetailInfoEmpty')}
          isLine
        />
      )}
      {items.map((item) => (
        <button
          key={item.id}
          type="button"
          className={`document-table__row is-${kind}`}
          disabled={!isDocumentRowClickable(item, kind)}
          onClick={() => onItemClick(item, kind)}
        >
          <span className="document-table__fact">{formatDocumentTime(item.publishTime, kind)}</span>
          {kind !== 'commodity-news' && (
            <span className="document-table__fact document-table__source">{item.source || NO_VALUE}</span>
          )}
          <span className="document-table__title">{(kind === 'event' && item.summary) || item.title}</span>
        </button>
      ))}
    </Card>
  );
}
