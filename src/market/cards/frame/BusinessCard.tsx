import { type ReactNode, useRef, useState } from 'react';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { Placeholder } from '~/ui/load/Placeholder';
import './BusinessCard.css';
import { type CardTab, CardTabs } from './CardTabs';

export type CardStatus = 'loading' | 'error' | 'empty' | 'ready';

interface BusinessCardProps<Key extends string | number> {
  title?: string;
  /** Beside the title, such as the date of a report. */
  meta?: ReactNode;
  tabs?: readonly CardTab<Key>[];
  activeTab?: Key;
  onTabChange?: (key: Key) => void;
  status?: CardStatus;
  loadingLabel?: string;
  emptyText?: string;
  errorText?: string;
  retryText?: string;
  onRetry?: () => void;
  className?: string;
  cardKey?: string;
  /** A card that has nothing to say isn't there. */
  hideWhenEmpty?: boolean;
  children?: ReactNode;
}

/** The frame of every card on a security's page: its head, its views, and how its data stands. */
export function BusinessCard<Key extends string | number>({
  title,
  meta,
  tabs,
  activeTab,
  onTabChange,
  status = 'ready',
  loadingLabel,
  emptyText,
  errorText,
  retryText,
  onRetry,
  className = '',
  cardKey,
  hideWhenEmpty = false,
  children,
}: BusinessCardProps<Key>) {
  const body = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState(0);
  /** What lies below a card must not jump while the card loads its next view. */
  const changeTab = (key: Key) => {
    setHeight(body.current?.offsetHeight ?? height);
    onTabChange?.(key);
  };

  if (hideWhenEmpty && status === 'empty') return null;
  const isNew = status === 'loading' && !height;
  return (
    <Card
      className={`orvex-assets-stock-detail__section orvex-assets-stock-detail__business-card ${isNew ? 'is-new' : ''} ${className}`}
      aria-label={title}
      data-stock-card={cardKey}
    >
      <header className="orvex-assets-stock-detail__business-card-head">
        <h5>{title}</h5>
        {meta && <span>{meta}</span>}
      </header>
      <CardTabs items={tabs} value={activeTab} onChange={changeTab} ariaLabel={title} />
      {status === 'loading' && (
        <div role="status" aria-label={loadingLabel} style={{ minHeight: height }}>
          <Placeholder kind="lines" />
        </div>
      )}
      {(status === 'error' || status === 'empty') && (
        <div
          className="orvex-assets-stock-detail__business-card-state"
          role={status === 'error' ? 'alert' : 'status'}
        >
          <p>{status === 'error' ? errorText : emptyText}</p>
          {status === 'error' && onRetry && (
            <Button isSmall onClick={onRetry}>
              {retryText}
            </Button>
          )}
        </div>
      )}
      {status === 'ready' && <div ref={body}>{children}</div>}
    </Card>
  );
}
