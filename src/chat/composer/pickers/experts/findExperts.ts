import type { ExpertEntry } from './defaultAssistant';

type SearchedField = 'name' | 'alias' | 'canonicalName' | 'description' | 'identity' | 'capability';

/** The experts that the keyword is found in. */
export function findExperts(
  experts: readonly ExpertEntry[],
  keyword: string,
  fields: readonly SearchedField[],
): readonly ExpertEntry[] {
  const wanted = keyword.trim().toLowerCase();
  if (!wanted) return experts;
  return experts.filter((expert) => fields.some((field) => expert[field]?.toLowerCase().includes(wanted)));
}
