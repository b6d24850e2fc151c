/*
 * Renders label and value pairs as a definition list; labels serve as React keys, so they must be
 * unique.
 */
import './BankInfoList.css';

interface BankInfoListProps {
  /** Ready to show. */
  rows: readonly { label: string; value: string }[];
}

export const BankInfoList = ({ rows }: BankInfoListProps) => (
  <dl className="bank-info-list">
    {rows.map(({ label, value }) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);
