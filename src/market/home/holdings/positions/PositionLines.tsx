import { useTranslation } from 'react-i18next';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';
import type { Trend } from '~/market/data/quotes/quoteCells';
import './PositionLines.css';

interface PositionLinesProps extends Pick<HoldingRecord, 'code' | 'cost' | 'quantity' | 'weight'> {
  name: string;
  /** Money has none. */
  quote?: { price: string; percent: string; trend: Trend };
}

/** One position: its price at the right, what is held of it below. */
export function PositionLines({ code, name, cost, quantity, weight, quote }: PositionLinesProps) {
  const { t } = useTranslation();
  const facts = [
    [t('assetsHoldingsEditCost'), cost],
    [t('assetsHoldingsEditQuantity'), quantity],
    [t('assetsHoldingsEditWeight'), weight],
  ];
  return (
    <>
      <span className="position__line">
        <strong className="position__name">{name}</strong>
        {quote && <span className={`position__price is-${quote.trend}`}>{quote.price}</span>}
      </span>
      <span className="position__line">
        <span className="position__code">{code}</span>
        {quote && <span className={`position__percent is-${quote.trend}`}>{quote.percent}</span>}
      </span>
      <span className="position__facts">
        {facts.map(([label, value]) => (
          <span key={label}>
            {label} {value}
          </span>
        ))}
      </span>
    </>
  );
}
