/** An id as exactly one part of a path. Encoding doesn't help against dots: "%2E%2E" still climbs. */
export function pathSegment(id: string | number): string {
  const text = String(id);
  if (['', '.', '..'].includes(text)) throw new Error('Invalid id');
  return encodeURIComponent(text);
}
