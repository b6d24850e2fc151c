import type { ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { resolveInlineTags } from '../../data/composer/composerScope';

/** The pickers mark what stands among the words already. */
export function followTags(text: string, scope: ProjectScope): void {
  const { selectedSkills, selectedSecurities } = appStore.getState().a2a;
  if (!text.includes('{') && !selectedSkills.length && !selectedSecurities.length) return;
  const { skills, stocks } = resolveInlineTags(text, scope);
  const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
  if (!isSame(skills, selectedSkills)) appStore.dispatch(a2aActions.setSelectedSkills(skills));
  if (!isSame(stocks, selectedSecurities)) appStore.dispatch(a2aActions.setSelectedSecurities(stocks));
}
