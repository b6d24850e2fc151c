/*
 * Draws a card with the latest documents of a feed, each as a button that hands the item and its
 * kind back to the caller. The kind decides how many rows are taken and from which end, how the
 * time is written, whether the source is shown, and whether an event's summary replaces its title.
 * The feed's loading state goes to the card through cardStateOf.
 */
import { useTranslation } from 'react-i18next';
import { DataCard } from '~/market/cards/registry/DataCard';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { Loaded } from '~/ui/load/useLoad';
import { useHasLargeText } from '~/ui/useTextScale';
import { formatDocumentTime } from '../documents/documentTime';
import type { SecurityFeedItem } from '../documents/securityFeeds';
import { isDocumentRowClickable } from '../documents/useOpenDocument';
import { cardStateOf } from '~/market/cards/frame/cardStateOf';
import type { SectionItemKind, SectionProps } from '~/market/cards/frame/SectionProps';
import './DocumentTable.css';

interface DocumentTableProps {
  titleKey: string;
  feed: Loaded<SecurityFeedItem[]>;
  kind: SectionItemKind;
  onItemClick: SectionProps['onItemClick'];
}

/**
 * Holds for each kind except commodity news, which takes its first three. Of ten items, slice(-8)
 * keeps the third to the tenth, and reverse puts the tenth on top.
 */
const MOST_ROWS = 8;

/** The service lists the newest last, except for what it finds day by day. */
const newestFirst = (items: readonly SecurityFeedItem[], kind: SectionItemKind) =>
  kind === 'commodity-news' ? items.slice(0, 3) : items.slice(-MOST_ROWS).reverse();

/** The latest documents of one kind about a security. */
export function DocumentTable({ titleKey, feed, kind, onItemClick }: DocumentTableProps) {
  const { t } = useTranslation();
  // Without data the list is empty. The slice inside makes a copy, so reverse doesn't turn round
  // the loaded array itself.
  const items = newestFirst(feed.data ?? [], kind);
  const isLarge = useHasLargeText();
  return (
    <DataCard
      title={t(titleKey)}
      state={cardStateOf(feed)}
      texts={{ empty: 'assetsStockDetailInfoEmpty', error: 'assetsError' }}
    >
      {items.map((item) => (
        <button
          key={item.id}
          type="button"
          className={`document-table__row is-${kind} ${isLarge ? 'is-large' : ''}`}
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
    </DataCard>
  );
}
