export type AppLanguage = 'zh-CN' | 'en-US';

/** Any language tag becomes one of the two languages that exist here; what isn't English is Chinese. */
export function normalizeLanguage(value: unknown): AppLanguage {
  const tag = String(value || '')
    .trim()
    .toLowerCase();
  return tag === 'ens' || /^en([-_]|$)/.test(tag) ? 'en-US' : 'zh-CN';
}
