import type { AccountScope } from '~/app/net/accountScope';

/** Raised on the window after the user's skills have changed, with the change as its detail. */
export const SKILL_CATALOG_UPDATED_EVENT = 'orvex-skill-catalog-updated';

export type SkillCatalogChange = { skillId: string; scope: AccountScope } & (
  { enabled: boolean } | { deleted: true }
);

/** How often the user's skills have changed since the page was opened: whatever was read before is outdated. */
let revision = 0;

export const skillCatalogRevision = (): number => revision;

const MARK_KEY = 'orvex_skills_changed_at';

/** Another one after each change on any page of the phone. */
export function skillChangeMark(): string {
  try {
    return localStorage.getItem(MARK_KEY) ?? '';
  } catch {
    return '';
  }
}

/** For every write that the service has confirmed. */
export function announceSkillChange(change: SkillCatalogChange): void {
  revision += 1;
  try {
    localStorage.setItem(MARK_KEY, String(Date.now()));
  } catch {
    // The phone's other pages learn of it when they ask again by themselves.
  }
  window.dispatchEvent(new CustomEvent(SKILL_CATALOG_UPDATED_EVENT, { detail: change }));
}
