import { trendOfRate } from '~/market/data/lists/listRows';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { ListRow } from '~/ui/controls/ListRow';
import { Icon } from '~/ui/icons/Icon';
import { BankLogo } from './BankLogo';
import { RETURN_PERIOD_OPTIONS, type ReturnPeriod } from './bankOptions';
import './BankTable.css';
import type { BankProduct } from './queryBankProducts';
import { useOpenBankProduct } from './useOpenBankProduct';

interface BankTableProps {
  products: readonly BankProduct[];
  /** So many empty rows stand for products that aren't there. */
  emptyRows: number;
  period: ReturnPeriod;
  onPeriodChange: (period: ReturnPeriod) => void;
  /** The list loads: its period can't be changed now. */
  isBusy: boolean;
}

function Return({ value }: { value: number | undefined }) {
  if (value === undefined) return <>{NO_VALUE}</>;
  // Whoever earns nothing with a product loses by it.
  return (
    <TrendText trend={trendOfRate(value) === 'up' ? 'up' : 'down'}>
      {formatQuoteNumber(value, 'percent')}
    </TrendText>
  );
}

/** Products by what they returned; a tap on the heading goes on to another period. */
export function BankTable({ products, emptyRows, period, onPeriodChange, isBusy }: BankTableProps) {
  const openProduct = useOpenBankProduct();
  const place = RETURN_PERIOD_OPTIONS.findIndex(({ key }) => key === period);
  const next = RETURN_PERIOD_OPTIONS[(place + 1) % RETURN_PERIOD_OPTIONS.length];
  return (
    <div className="bank-table" aria-busy={isBusy}>
      <div className="bank-table__head">
        <span>产品名称</span>
        <button
          type="button"
          aria-disabled={isBusy}
          onClick={() => {
            if (!isBusy) onPeriodChange(next.key);
          }}
        >
          {RETURN_PERIOD_OPTIONS[place].label}
          <Icon name="refresh" size={14} />
        </button>
      </div>
      {products.map(({ code, name, issuer, returns }) => (
        <ListRow
          key={code}
          picture={<BankLogo name={issuer} size="small" />}
          title={name || NO_VALUE}
          value={<Return value={returns[period]} />}
          onClick={() => openProduct(code)}
        />
      ))}
      {products.length === 0 &&
        Array.from({ length: emptyRows }, (_, row) => (
          <ListRow
            key={row}
            picture={<BankLogo name={NO_VALUE} size="small" />}
            title={NO_VALUE}
            value={NO_VALUE}
            disabled
          />
        ))}
    </div>
  );
}
