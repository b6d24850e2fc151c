import { useCallback } from 'react';
import { useNavigate, useParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useSecurityQuote } from '../quote/useSecurityQuote';
import type { SectionItem, SectionItemKind } from './SectionProps';
import { StockSections } from './StockSections';

/** The body of a security's page. It reads little of the quote, so that a push leaves it alone. */
export function StockDetailView({ pageActive = true, preserveChatSession = false }: ScreenProps) {
  const { zoltCode = '' } = useParams();
  const navigate = useNavigate();
  const quote = useSecurityQuote(({ name, code, catalog, marketType, pricePrecision }) => ({
    name,
    code,
    catalog,
    marketType,
    pricePrecision,
  }));
  const title = quote.name && quote.code ? `${quote.name}(${quote.code.replace(/\.[^.]*$/, '')})` : '';
  const openSecurity = useOpenSecurity();
  const openItem = useCallback(
    (
      { documentId, title: itemTitle = '', documentType = 'news' }: SectionItem,
      kind: SectionItemKind = 'news',
    ) => {
      if (!documentId || kind === 'announcement') return;
      const query = new URLSearchParams({ title: itemTitle, documentType });
      void navigate(`/assets/stock/${zoltCode}/news/${encodeURIComponent(documentId)}?${query.toString()}`);
    },
    [navigate, zoltCode],
  );
  return (
    <HeaderPage
      title={title}
      onBack={() => void navigate(-1)}
      enabled={pageActive && !preserveChatSession}
      hasOwnHeader={preserveChatSession}
    >
      <StockSections
        zoltCode={zoltCode}
        catalog={quote.catalog}
        marketType={quote.marketType}
        quote={quote}
        onItemClick={openItem}
        onSecurityClick={openSecurity}
      />
    </HeaderPage>
  );
}
