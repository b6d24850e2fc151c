/*
 * Reads single fields of the `a2a` slice for whoever draws the conversation. `field` takes a key
 * and returns the selector for it, which hands out the stored value itself without copying. A
 * selected object therefore keeps its identity until a reducer replaces that field, and must not
 * be changed by the reader.
 */
import type { A2AState } from './A2AState';
import type { ConversationState } from './ConversationStore';

/**
 * The key's literal type carries through to the result, so `field('taskIds')` is known to give
 * `ContextTaskRef[]` and a misspelt key doesn't compile.
 */
const field =
  <Key extends keyof A2AState>(key: Key) =>
  (state: ConversationState): A2AState[Key] =>
    state.a2a[key];

/** Whoever selects the whole slice is drawn at every change of the conversation: prefer single fields. */
export const selectA2AState = (state: ConversationState): A2AState => state.a2a;

export const selectQaContextInfo = field('qaContextInfo');
export const selectA2AClient = field('a2aClient');
export const selectAgentId = field('agentId');
export const selectAgentInfo = field('agentInfo');
export const selectAgentConfigInfo = field('agentConfigInfo');
export const selectOrvexConfigs = field('orvexConfigs');
export const selectOrvexAuth = field('orvexAuth');
/**
 * The one selector here whose name differs from its field.
 */
export const selectSuggestContentData = field('popSuggestData');
export const selectRemeFileInfo = field('remeFileInfo');
export const selectIsRecord = field('isRecord');
export const selectSkillMap = field('skillMap');
export const selectArtifactsObj = field('artifactsObj');
export const selectPelmoTableData = field('pelmoTableData');
export const selectTaskIds = field('taskIds');
export const selectSkillData = field('skillData');
export const selectSelectedSkills = field('selectedSkills');
export const selectSelectedSecurities = field('selectedSecurities');
export const selectEditingSkill = field('editingSkill');
export const selectPendingPrompt = field('pendingPrompt');
export const selectShowRechargeDialog = field('showRechargeDialog');
export const selectPointsBalance = field('pointsBalance');
export const selectActiveSubAgent = field('activeSubAgent');
export const selectSessionMode = field('sessionMode');
