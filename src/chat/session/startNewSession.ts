import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import type { EditingSkill, SessionMode } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { createComposerModeLock } from '~/chat/engine/conversation/composerModeLock';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { resetConversation } from './resetConversation';

interface ComposerSetup {
  targetChatMode?: string;
  selectedSkills?: SelectedSkill[];
  editingSkill?: EditingSkill | null;
  pendingPrompt?: string;
}

/** What the composer holds from now on. The prompt comes last: a change of mode drops it. */
function setUpComposer(
  {
    targetChatMode = FLOW_TYPE_MAP.DEFAULT,
    selectedSkills = [],
    editingSkill,
    pendingPrompt = '',
  }: ComposerSetup,
  entrySource = '',
): void {
  const { dispatch, getState } = appStore;
  const composerModeLock = createComposerModeLock(entrySource, getState().a2a.contextId);
  dispatch(a2aActions.setSelectedSkills(selectedSkills));
  dispatch(
    a2aActions.setOrvexConfigs({ chatMode: targetChatMode, ...(composerModeLock && { composerModeLock }) }),
  );
  dispatch(a2aActions.setEditingSkill(editingSkill));
  dispatch(a2aActions.setPendingPrompt(pendingPrompt));
}

/** Begins a conversation with the built-in agent. */
export function startNewSession({
  entrySource,
  ...setup
}: ComposerSetup & {
  /** "link-remake" keeps the composer in agent mode. */
  entrySource?: string;
} = {}): void {
  resetConversation();
  setUpComposer(setup, entrySource);
}

/**
 * The user, or a screen, chooses another kind of work. Deep research begins a conversation of its own when there are
 * questions already; true then.
 */
export function switchSessionMode({
  targetSessionMode,
  ...setup
}: ComposerSetup & { targetSessionMode: SessionMode | null }): boolean {
  const { dispatch, getState } = appStore;
  const { qaList, sessionMode, editingSkill, pendingPrompt } = getState().a2a;
  const isSame = sessionMode === targetSessionMode;
  if (qaList.length > 0 && targetSessionMode === 'REASON' && !isSame) {
    startNewSession(setup);
    return true;
  }
  const keepsEdited = qaList.length > 0 && !setup.editingSkill && targetSessionMode === 'CREATE_SKILL';
  setUpComposer(keepsEdited ? { ...setup, editingSkill, pendingPrompt } : setup);
  if (qaList.length === 0) dispatch(a2aActions.setSessionMode(null));
  else if (!isSame) dispatch(a2aActions.setSessionMode(targetSessionMode));
  return false;
}
