import { useTranslation } from 'react-i18next';
import { HoldingField } from './HoldingField';
import './QuantityFields.css';

interface QuantityFieldsProps {
  /** As typed. */
  quantity: string;
  price: string;
  /** What was paid for each, unless it says otherwise. */
  priceLabel?: string;
  onQuantity: (text: string) => void;
  onPrice: (text: string) => void;
}

/** How many, and at what price. */
export function QuantityFields({ quantity, price, priceLabel, onQuantity, onPrice }: QuantityFieldsProps) {
  const { t } = useTranslation();
  return (
    <div className="holdings-fields">
      <HoldingField
        label={t('assetsHoldingsEditQuantity')}
        value={quantity}
        placeholder="0"
        isNumber
        onChange={onQuantity}
      />
      <HoldingField
        label={priceLabel ?? t('assetsHoldingsEditCost')}
        value={price}
        placeholder="0.00"
        isNumber
        onChange={onPrice}
      />
    </div>
  );
}
