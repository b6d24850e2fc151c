import { useEffect, useMemo, useState } from 'react';
import { useLoad } from '~/ui/load/useLoad';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import { useSecurityQuote, wholeQuote } from '../quote/useSecurityQuote';
import { companyResults } from '../sections/dividends/companyResults';
import { companyLines, quoteLines, toContextBlock } from './buildStockContextBlock';
import { loadCompanyFinancials } from './loadCompanyFinancials';
import type { SecurityFacts } from './SecurityFacts';
import { usePublishedContext } from './usePublishedContext';

interface StockContextPublisherProps {
  zoltCode: string;
  /** Companies have figures of their own, indices and funds don't. */
  hasCompany: boolean;
  facts: SecurityFacts;
}

/** Price and chart come first; nobody types a question sooner. */
const LATER_MS = 1000;

/** Keeps the expert informed of the security on the screen, as prices move. Draws nothing. */
export function StockContextPublisher({ zoltCode, hasCompany, facts }: StockContextPublisherProps) {
  const quote = useSecurityQuote(wholeQuote);
  const [isLater, setIsLater] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setIsLater, LATER_MS, true);
    return () => clearTimeout(timer);
  }, []);
  const financials = useLoad(isLater && hasCompany && zoltCode, () => loadCompanyFinancials(zoltCode)).data;
  const ofYears = useLoad(isLater && hasCompany && zoltCode, () => companyResults.get(zoltCode));
  usePageRetry(ofYears.retry);
  const results = ofYears.data;
  const marketCap = Number(quote.metrics?.marketCap || quote.metrics?.marketCap2 || 0);
  const ofCompany = useMemo(
    () => companyLines({ financials, results, facts, marketCap }),
    [financials, results, facts, marketCap],
  );

  const contextBlock = useMemo(
    () => toContextBlock([...quoteLines(quote, zoltCode), ...ofCompany]),
    [quote, zoltCode, ofCompany],
  );
  usePublishedContext(zoltCode, quote.name, contextBlock);
  return null;
}
