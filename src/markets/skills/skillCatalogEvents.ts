import type { AccountScope } from '~/app/net/accountScope';

/** Raised on the window after the user's skills have changed, with the change as its detail. */
export const SKILL_CATALOG_UPDATED_EVENT = 'orvex-skill-catalog-updated';

export type SkillCatalogChange = { skillId: string; scope: AccountScope } & (
  { enabled: boolean } | { deleted: true }
);

/** How often the user's skills have changed since the page was opened: whatever was read before is outdated. */
let revision = 0;

export const skillCatalogRevision = (): number => revision;

/** For every write that the service has confirmed. */
export function announceSkillChange(change: SkillCatalogChange): void {
  revision += 1;
  window.dispatchEvent(new CustomEvent(SKILL_CATALOG_UPDATED_EVENT, { detail: change }));
}
