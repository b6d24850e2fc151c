import { useParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { SecurityQuoteScope } from '../quote/SecurityQuoteScope';
import { StockDetailView } from './StockDetailView';

/** One security: its price, its chart, its story. */
export function StockDetailPage(props: ScreenProps) {
  const { zoltCode = '' } = useParams();
  return (
    <SecurityQuoteScope key={zoltCode} zoltCode={zoltCode}>
      <StockDetailView {...props} />
    </SecurityQuoteScope>
  );
}
