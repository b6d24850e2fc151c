import { useEffect, useState } from 'react';
import { useSecurityQuote } from '../quote/useSecurityQuote';

/** The chart waits so long for the price, and the rest behind it; the price may never come. */
const PATIENCE_MS = { screen: 400, whole: 600 };

/**
 * The price comes first: its place is drawn alone, since whatever else is built or asked for meanwhile would delay it.
 * Then the chart and the rest of the first screen, and behind that what lies below.
 */
export function usePageStage(): 'price' | 'screen' | 'whole' {
  const hasPrice = useSecurityQuote((quote) => quote.hasLiveQuote);
  const [stage, setStage] = useState<'price' | 'screen' | 'whole'>('price');
  useEffect(() => {
    if (stage === 'whole') return undefined;
    const next = stage === 'price' ? 'screen' : 'whole';
    // A frame with the price in it goes first.
    const timer = setTimeout(setStage, hasPrice ? 20 : PATIENCE_MS[next], next);
    return () => clearTimeout(timer);
  }, [stage, hasPrice]);
  return stage;
}
