import { useState } from 'react';
import { keepEqual } from '~/app/base/records/keepEqual';
import { buildQuoteSummaryMap, type QuoteSummary } from './buildQuoteSummaryMap';
import { useLiveQuotes } from './useLiveQuotes';

/** The quotes of these securities by code. One that shows the same as before is the same object as before. */
export function useQuoteSummaries(codes: readonly string[]): ReadonlyMap<string, QuoteSummary> {
  const { rows } = useLiveQuotes(codes);
  const [known, setKnown] = useState(() => ({ rows, summaries: buildQuoteSummaryMap(rows) }));
  if (known.rows === rows) return known.summaries;
  const summaries = buildQuoteSummaryMap(rows);
  for (const [code, summary] of summaries) summaries.set(code, keepEqual(known.summaries.get(code), summary));
  setKnown({ rows, summaries });
  return summaries;
}
