import type { SecurityFeedItem } from '~/market/detail/documents/securityFeeds';
import { BankDetailCard } from './BankDetailCard';
import './BankDocumentList.css';
import { formatDisplayDate } from './bankFigures';

interface BankDocumentListProps {
  title: string;
  rows: readonly SecurityFeedItem[];
  limit?: number;
  /** Without the year. */
  compactDates?: boolean;
}

const dayKey = ({ publishTime }: SecurityFeedItem) =>
  Number(formatDisplayDate(publishTime).replace(/\D/g, ''));

/** The latest papers about a product. */
export function BankDocumentList({ title, rows, limit = 3, compactDates = false }: BankDocumentListProps) {
  const latest = [...rows].sort((one, other) => dayKey(other) - dayKey(one)).slice(0, limit);
  return (
    <BankDetailCard title={title}>
      {latest.length === 0 && <p className="bank-detail-card__empty">暂无数据</p>}
      <ul className="bank-documents">
        {latest.map((row) => (
          <li key={row.id}>
            <i>PDF</i>
            <span>{row.title}</span>
            <time>{formatDisplayDate(row.publishTime, compactDates)}</time>
          </li>
        ))}
      </ul>
    </BankDetailCard>
  );
}
