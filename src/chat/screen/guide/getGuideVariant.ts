/** The guide that the address asks for, whoever the user is; null without one. */
export function getGuideVariant(query: URLSearchParams): 'A' | 'B' | null {
  const wanted = (query.get('firstTask') ?? query.get('guide') ?? '').trim().toLowerCase();
  if (['1', 'true', 'a'].includes(wanted)) return 'A';
  return ['2', 'b'].includes(wanted) ? 'B' : null;
}
