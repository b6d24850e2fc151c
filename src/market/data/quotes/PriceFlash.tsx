import { usePriceFlash } from './usePriceFlash';
import './PriceFlash.css';

interface PriceFlashProps {
  price: number;
  enabled?: boolean;
}

/**
 * The tint over a row or card whose price has just moved. Only this element is made anew at each change, so that what
 * it lies over keeps its charts and open menus. It fills the nearest positioned box.
 */
export function PriceFlash({ price, enabled = true }: PriceFlashProps) {
  const { key, direction } = usePriceFlash(price, { enabled });
  return direction ? (
    <span key={key} className={`market-price-flash is-flash-${direction}`} aria-hidden="true" />
  ) : null;
}
