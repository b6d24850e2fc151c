export const MOST_INDICES = 6;

/** A full selection takes nothing further. */
export function toggleIndexSelection(codes: string[], code: string, max = MOST_INDICES): string[] {
  if (codes.includes(code)) return codes.filter((other) => other !== code);
  return codes.length < max ? [...codes, code] : codes;
}

export const isCategoryFullySelected = (selected: readonly string[], codes: readonly string[]): boolean =>
  codes.length > 0 && codes.every((code) => selected.includes(code));

/** Takes a whole category out, or as much of it in as there is room for. */
export function toggleCategorySelection(selected: string[], codes: string[], max: number): string[] {
  if (isCategoryFullySelected(selected, codes)) return selected.filter((code) => !codes.includes(code));
  return [...new Set([...selected, ...codes])].slice(0, max);
}
