import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import {
  type ChatTrackAction,
  trackChatActionIfEnabled,
  trackEvent,
} from '~/app/host/tracking/trackingAdapter';
import type { SessionMode } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { filterReasoningSkills } from '~/chat/session/sessionModes';
import { switchSessionMode } from '~/chat/session/startNewSession';
import type { Skill } from '~/chat/skills/skillRecords';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import type { ExpertEntry } from '../experts/defaultAssistant';
import { hasAttachment } from './hasAttachment';
import { setPartner } from './setPartner';
import { toggled } from './toggled';

/** What one chooses in the composer's sheets and chips. A sheet of the host's sends it to the page as it is. */
export type ComposerSelection =
  { kind: 'mode'; mode: string } | { kind: 'expert'; expert: ExpertEntry } | { kind: 'skill'; skill: Skill };

/** What the composer allows at the moment. */
export interface ComposerBounds {
  /** A question is being answered. */
  globalLoading?: boolean;
  /** The conversation has one expert for good. */
  lockedExpertLabel?: string;
  /** Told the chat mode that the user chose. */
  onManualModeChange?: (chatMode: string) => void;
  /** Chosen by a sign within the text: it adds to what was chosen before, whereas the sheets begin anew. */
  isTyped?: boolean;
}

/** The sheet has to be gone before the keyboard comes. */
const FOCUS_DELAY_MS = 120;

interface ModeChoice {
  sessionMode: SessionMode;
  action: ChatTrackAction;
  event?: string;
}

const MODES: Record<string, ModeChoice | undefined> = {
  [FLOW_TYPE_MAP.DEFAULT]: {
    sessionMode: 'DEFAULT',
    action: 'quick',
    event: 'chat.mode.finance-qa.select',
  },
  [FLOW_TYPE_MAP.AGENT]: { sessionMode: 'AGENT', action: 'agent', event: 'chat.mode.deep-research.select' },
  [FLOW_TYPE_MAP.REASON]: { sessionMode: 'REASON', action: 'research' },
};

const state = () => appStore.getState().a2a;
const keptSkills = () => filterReasoningSkills(state().selectedSkills);

function chooseMode(chatMode: string, { sessionMode, action, event }: ModeChoice): void {
  trackChatActionIfEnabled(action);
  if (event) trackEvent(event);
  // An expert works in agent mode, too.
  if (sessionMode !== 'AGENT') setPartner();
  switchSessionMode({
    targetSessionMode: sessionMode,
    targetChatMode: chatMode,
    selectedSkills: sessionMode === 'DEFAULT' ? [] : keptSkills(),
  });
}

function chooseExpert(expert: ExpertEntry, isTyped: boolean): void {
  const { isOrvexDefault, canonicalName, name } = expert;
  if (!isTyped) trackChatActionIfEnabled('expert');
  if (!isOrvexDefault) trackEvent('chat.mode.expert.select', { expertName: name || canonicalName });
  setPartner(expert);
  switchSessionMode({
    targetSessionMode: 'AGENT',
    targetChatMode: FLOW_TYPE_MAP.AGENT,
    selectedSkills: isOrvexDefault || isTyped ? keptSkills() : [],
  });
  if (!isOrvexDefault && !isTyped)
    setTimeout(() => document.getElementById('zolt-orvex-textarea')?.focus(), FOCUS_DELAY_MS);
}

/**
 * Skills need the agent; deep research has them as well. They are the built-in assistant's: chosen in a sheet, they call
 * it back even from a fixed expert. Only an advisor stays, with his mode.
 */
function toggleSkill(skill: Skill, { lockedExpertLabel, isTyped }: ComposerBounds): void {
  const { qaContextInfo, orvexConfigs } = state();
  const selectedSkills = toggled<SelectedSkill>(keptSkills(), skill, 'skillId');
  const isPartnerFixed = !!qaContextInfo.personalAssistant || (isTyped && !!lockedExpertLabel);
  if (!isPartnerFixed && !isTyped) setPartner();
  if (isPartnerFixed || orvexConfigs.chatMode === FLOW_TYPE_MAP.REASON) {
    appStore.dispatch(a2aActions.clearEditingSkill());
    appStore.dispatch(a2aActions.setSelectedSkills(selectedSkills));
    return;
  }
  switchSessionMode({
    targetSessionMode: 'AGENT',
    targetChatMode: FLOW_TYPE_MAP.AGENT,
    selectedSkills,
  });
}

export function refuseExpertsWithFiles(): void {
  const text = translate('cancelFileOndeepThink', { type: translate('ExpertTeam') });
  void showToast(text, { duration: 2000 });
}

/** Writes a choice into the conversation. False: it isn't possible now. */
export function applySelection(selection: ComposerSelection, bounds: ComposerBounds): boolean {
  const { globalLoading, lockedExpertLabel, onManualModeChange, isTyped = false } = bounds;
  if (selection.kind === 'skill') {
    toggleSkill(selection.skill, bounds);
    return true;
  }
  if (lockedExpertLabel) return false;
  if (selection.kind === 'mode') {
    const choice = MODES[selection.mode];
    if (!choice) return false;
    chooseMode(selection.mode, choice);
    onManualModeChange?.(selection.mode);
    return true;
  }
  const { expert } = selection;
  if (globalLoading || !(expert.isOrvexDefault || expert.canonicalName)) return false;
  if (hasAttachment(state().chatDoc)) {
    refuseExpertsWithFiles();
    return false;
  }
  chooseExpert(expert, isTyped);
  onManualModeChange?.(FLOW_TYPE_MAP.AGENT);
  return true;
}
