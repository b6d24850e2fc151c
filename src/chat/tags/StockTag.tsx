import { Icon } from '~/ui/icons/Icon';
import { SecurityTypeBadge } from './SecurityTypeBadge';
import './tags.css';

export interface TaggedStock {
  code?: string;
  name?: string;
  /** The kind as the reader sees it, such as its market. */
  securityType?: string | null;
  securityCategory?: string;
}

interface StockTagProps {
  stock?: TaggedStock;
  readonly?: boolean;
}

export function StockTag({ stock = {}, readonly = true }: StockTagProps) {
  const name = stock.name || stock.code;
  if (!name) return null;
  return (
    <span
      className={`orvex-stock-tag${readonly ? ' readonly' : ''}`}
      title={name}
      data-testid="chat-stock-tag"
      data-stock-code={stock.code ?? ''}
      data-stock-name={name}
    >
      {!stock.securityType && <Icon name="stock" className="orvex-stock-tag-icon" />}
      <SecurityTypeBadge label={stock.securityType ?? undefined} category={stock.securityCategory} />
      <span className="orvex-stock-tag-text">{name}</span>
    </span>
  );
}
