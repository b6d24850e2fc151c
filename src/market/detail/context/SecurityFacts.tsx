import { createContext, useContext, useEffect } from 'react';

/** What sections of the page have found out, for the expert who is asked about the security. */
export interface SecurityFacts {
  companyIntroduction?: string;
  aiInsights?: readonly {
    keyword: string;
    conclusion: string;
    detailItems: readonly { keyword: string; conclusion: string }[];
  }[];
}

export const SecurityFactsContext = createContext<(facts: SecurityFacts) => void>(() => undefined);

/** Tells the page's expert what a section shows. `facts` keeps its identity while it says the same. */
export function useTellFacts(facts: SecurityFacts | undefined): void {
  const tell = useContext(SecurityFactsContext);
  useEffect(() => {
    if (facts) tell(facts);
  }, [tell, facts]);
}
