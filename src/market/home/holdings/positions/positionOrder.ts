import { compareHoldingNumbers } from '~/market/data/api/holdingTexts';

export const POSITION_SORT_FIELDS = [
  { field: 'cost', labelKey: 'assetsHoldingsEditCost' },
  { field: 'quantity', labelKey: 'assetsHoldingsEditQuantity' },
  { field: 'weight', labelKey: 'assetsHoldingsEditWeight' },
] as const;

type SortField = (typeof POSITION_SORT_FIELDS)[number]['field'];

export interface PositionSort {
  field: SortField;
  direction: 'asc' | 'desc';
}

/** The largest first; a second tap turns the order round. */
export const sortAfterTap = (sort: PositionSort | undefined, field: SortField): PositionSort => ({
  field,
  direction: sort?.field === field && sort.direction === 'desc' ? 'asc' : 'desc',
});

type Sortable = Record<SortField, string> & { code: string; name?: string };

/** The positions that a text is part of, by name or code, in the chosen order. */
export function arrangePositions<Position extends Sortable>(
  positions: readonly Position[],
  filter: string,
  sort: PositionSort | undefined,
): Position[] {
  const text = filter.trim().toLowerCase();
  const found = positions.filter(
    ({ code, name = '' }) => name.toLowerCase().includes(text) || code.toLowerCase().includes(text),
  );
  if (!sort) return found;
  found.sort((a, b) => compareHoldingNumbers(a[sort.field], b[sort.field]));
  return sort.direction === 'asc' ? found : found.reverse();
}
