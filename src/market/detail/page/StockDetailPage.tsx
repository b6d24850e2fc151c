import { Suspense } from 'react';
import { useParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { PaneActivityContext } from '~/market/data/panes/usePaneActivity';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { lazyComponent } from '~/ui/lazyComponent';
import { isForexCode } from '../forex/forexUtils';
import { SectionPlaceholder } from '~/market/cards/frame/SectionPlaceholder';
import { SecurityQuoteScope } from '../quote/SecurityQuoteScope';
import { StockDetailView } from './StockDetailView';

const ForexDetailPage = lazyComponent(() =>
  import('../forex/ForexDetailPage').then((m) => m.ForexDetailPage),
);

/** One security: its price, its chart, its story. Under another page it draws nothing. */
export function StockDetailPage(props: ScreenProps) {
  const { zoltCode = '' } = useParams();
  return (
    <PaneActivityContext value={props.pageActive ?? true}>
      {isForexCode(zoltCode) ? (
        <Suspense fallback={<SectionPlaceholder />}>
          <ForexDetailPage key={zoltCode} zoltCode={normalizeCode(zoltCode)} {...props} />
        </Suspense>
      ) : (
        <SecurityQuoteScope key={zoltCode} zoltCode={zoltCode}>
          <StockDetailView {...props} />
        </SecurityQuoteScope>
      )}
    </PaneActivityContext>
  );
}
