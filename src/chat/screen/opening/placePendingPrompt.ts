import { extractInlineSkills } from '~/chat/tags/codec/extractInlineSkills';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { parseAssetReferences, withAssetReferences } from '~/chat/engine/conversation/assetReferences';

/** Puts the prompt that waits in the store into the composer, its skills among the chosen ones. */
export function placePendingPrompt(fill: (text: string) => void): void {
  const { dispatch, getState } = appStore;
  const { pendingPrompt } = getState().a2a;
  if (!pendingPrompt) return;
  dispatch(a2aActions.setPendingPrompt(''));
  const { text, references } = parseAssetReferences(pendingPrompt);
  const { fillText, skills } = extractInlineSkills(text);
  if (skills.length > 0) dispatch(a2aActions.setSelectedSkills(skills));
  fill(withAssetReferences(fillText, references));
}
