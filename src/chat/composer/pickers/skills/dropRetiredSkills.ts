import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { CatalogRetirement } from './useSkillCatalog';

/** Takes what is gone out of the composer: everything of another account, else the skill that was switched off. */
export function dropRetiredSkills({ accountChanged, change }: CatalogRetirement): void {
  const { selectedSkills } = appStore.getState().a2a;
  if (accountChanged) {
    appStore.dispatch(a2aActions.setSelectedSkills([]));
    appStore.dispatch(a2aActions.setSelectedSecurities([]));
  } else if (change && !('enabled' in change && change.enabled)) {
    const kept = selectedSkills.filter(({ skillId }) => skillId !== change.skillId);
    if (kept.length < selectedSkills.length) appStore.dispatch(a2aActions.setSelectedSkills(kept));
  }
}
