/** Why somebody leaves, and a drawing for each. */
export const CANCELLATION_REASONS = [
  {
    id: 'poor_experience',
    path: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8.5 16c2-2.4 5-2.4 7 0M9 9.5v.01M15 9.5v.01',
  },
  {
    id: 'pricing',
    path: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8.5 7.5 12 12l3.5-4.5M12 12v5M9 12.5h6M9 15h6',
  },
  { id: 'privacy', path: 'M12 3.5 19 6v5.5c0 4.2-2.8 7.2-7 9-4.2-1.8-7-4.8-7-9V6ZM12 10v3M12 15.5v.01' },
  { id: 'switch_product', path: 'M4 8.5h15M15.5 5 19 8.5 15.5 12M20 15.5H5M8.5 12 5 15.5 8.5 19' },
  { id: 'no_longer_needed', path: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8 12h8' },
  { id: 'other', path: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8 12h.01M12 12h.01M16 12h.01' },
] as const;

export type CancellationReason = (typeof CANCELLATION_REASONS)[number]['id'];
