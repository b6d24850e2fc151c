import { useCallback, useEffect, useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { classifySecurityTemplate, securityMarketOf } from '~/market/data/calendar/securityKind';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { takeTitle } from '~/ui/header/useRouteAppHeader';
import { type SecurityFacts, SecurityFactsContext } from '../context/SecurityFacts';
import { StockContextPublisher } from '../context/StockContextPublisher';
import { useOpenDocument } from '../documents/useOpenDocument';
import { useWatchlistToggle } from '../documents/useWatchlistToggle';
import { PageRetry } from '~/market/cards/frame/PageRetry';
import { SectionPlaceholder } from '~/market/cards/frame/SectionPlaceholder';
import { DetailHeader } from '../quote/DetailHeader';
import { DetailQuoteCard } from '../quote/DetailQuoteCard';
import { useSecurityQuote } from '../quote/useSecurityQuote';
import { SecurityPage } from './SecurityPage';
import './StockDetailView.css';
import { StockSections } from './StockSections';
import { TemplateCards } from './TemplateCards';
import { TrendSection } from './TrendSection';
import { usePageStage } from './usePageStage';
import { useVisit } from './useVisit';

const STOCK_MARKETS: readonly string[] = ['cn', 'hk', 'us', 'tw'];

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
  const { catalog } = quote;
  const market = securityMarketOf(catalog, zoltCode);
  const template = classifySecurityTemplate({ catalog, zoltCode });
  const kind = { detailSecurityType: market, detailTemplateType: template };
  const stage = usePageStage();
  const isBegun = stage !== 'price';
  const { inWatchlist, toggle } = useWatchlistToggle(isBegun ? zoltCode : '');
  const openSecurity = useOpenSecurity();
  const openItem = useOpenDocument(zoltCode);
  const [facts, setFacts] = useState<SecurityFacts>({});
  const tellFacts = useCallback((more: SecurityFacts) => setFacts((known) => ({ ...known, ...more })), []);
  const hasCompany = STOCK_MARKETS.includes(market);
  const hasTemplateCards = market === 'index' || market === 'fund' || market === 'commodity';
  const sectionProps = {
    zoltCode,
    catalog,
    marketType: quote.marketType,
    quote,
    onItemClick: openItem,
    onSecurityClick: openSecurity,
  };
  const page = (
    <SecurityFactsContext value={tellFacts}>
      {isBegun && !preserveChatSession && (
        <StockContextPublisher zoltCode={zoltCode} hasCompany={hasCompany} facts={facts} />
      )}
      <DetailHeader zoltCode={zoltCode} />
      <DetailQuoteCard
        zoltCode={zoltCode}
        {...kind}
        isBrief={!isBegun}
        inWatchlist={inWatchlist}
        toggleWatchlist={toggle}
      />
      {isBegun ? (
        <TrendSection zoltCode={zoltCode} {...kind} />
      ) : (
        <div className="stock-detail__chart-place" />
      )}
      {stage === 'whole' && hasCompany && <StockSections {...sectionProps} />}
      {stage === 'whole' && hasTemplateCards && <TemplateCards template={template} {...sectionProps} />}
      {stage === 'screen' && <SectionPlaceholder height={320} />}
    </SecurityFactsContext>
  );

  const shortCode = (quote.code ?? '').replace(/\.[^.]*$/, '');
  const isNamedAlone = market === 'commodity';
  const title = quote.name && shortCode ? `${quote.name}${isNamedAlone ? '' : `(${shortCode})`}` : '';
  useVisit({ zoltCode: isBegun ? zoltCode : '', name: quote.name, isFund: market === 'fund' });
  // Naming the page takes the browser longer than drawing the price, which comes first.
  useEffect(() => (pageActive && isBegun ? takeTitle(title) : undefined), [pageActive, isBegun, title]);
  useEffect(() => {
    if (template === 'bank_financial' && zoltCode)
      void navigate(`/assets/bank-financial/${encodeURIComponent(zoltCode)}`, { replace: true });
  }, [template, zoltCode, navigate]);

  return (
    <SecurityPage
      title={title}
      template={template}
      hasExpert={isBegun}
      pageActive={pageActive}
      preserveChatSession={preserveChatSession}
    >
      <PageRetry>{page}</PageRetry>
    </SecurityPage>
  );
}
