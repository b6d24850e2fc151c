const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

interface ExpertNames {
  expertMeta?: { name?: unknown; alias?: unknown; canonicalName?: unknown } | null;
  activeSubAgent?: unknown;
}

export function expertDisplayName({ expertMeta, activeSubAgent }: ExpertNames): string {
  const names = [expertMeta?.name, expertMeta?.alias, expertMeta?.canonicalName, activeSubAgent];
  return names.map(trimmed).find(Boolean) ?? '';
}

export const trimmedTitle = ({ title }: { title?: unknown }): string => trimmed(title);

/** "[Research] Solar outlook" gives "Solar outlook". */
export const stripBracketTag = (text: unknown): string => trimmed(text).replace(/^\[[^\]]+\]\s*/, '');
