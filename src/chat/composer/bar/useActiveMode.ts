/*
 * Merges the store's settings with the bar's props into one record, so that the rules about which
 * of them wins stand in one place. An expert fixed by the bar goes before one chosen in the store,
 * and a mode lock both locks the choice and hides the modes. The only state of its own is whether
 * quick answers were chosen by hand: noteManualMode sets it, and a render that finds another mode,
 * an expert or a skill takes it back.
 */
import { useCallback, useState } from 'react';
import { useSelector } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { expertDisplayName } from '~/app/base/conversation/expertNames';
import type { SelectedSecurity } from '~/chat/engine/store/A2AState';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import {
  selectActiveSubAgent,
  selectOrvexConfigs,
  selectQaContextInfo,
  selectSelectedSecurities,
  selectSelectedSkills,
} from '~/chat/engine/store/a2aSelectors';
import { isComposerModeLockActive } from '~/chat/engine/conversation/composerModeLock';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { filterReasoningSkills } from '~/chat/session/sessionModes';
import type { QuestionInputBarProps } from './QuestionInputBarProps';

/** In which mode, by whom and with what the next question will be answered. */
export interface ActiveMode {
  chatMode: string;
  /** The chosen skills, and those of them that the bar shows. */
  skills: SelectedSkill[];
  /**
   * Empty when the bar has tags, although skills is still filled then.
   */
  shownSkills: SelectedSkill[];
  /**
   * Also empty when the bar has tags. Whoever needs those among the words has to read the store,
   * as TriggerPickers does.
   */
  securities: SelectedSecurity[];
  activeSubAgent: string | null;
  assistant?: PersonalAssistant | null;
  expertLabel: string;
  expertIcon: string;
  /** Suggested by the expert. */
  examples: string[];
  /** Anything but the usual quick answers. */
  hasActiveMode: boolean;
  /** The user chose quick answers by hand. */
  showsQuickMode: boolean;
  /** Neither the mode nor the expert can be changed. */
  isLocked: boolean;
  hidesModes: boolean;
  /** Skills, securities and experts are chips among the words. */
  hasTags: boolean;
  /**
   * Notes a choice made by hand; it doesn't change the chatMode in the store.
   */
  noteManualMode: (chatMode: string) => void;
}

/**
 * One shared array keeps the same identity from render to render, where a fresh [] would count as
 * a change in a dependency list.
 */
const NONE: never[] = [];
const MAX_EXAMPLES = 3;
const WORK_MODES: string[] = [FLOW_TYPE_MAP.AGENT, FLOW_TYPE_MAP.REASON];

export function useActiveMode(bar: QuestionInputBarProps): ActiveMode {
  const { fixedExpertLabel = '', fixedExpertIcon = '', hideModeToggle = false } = bar;
  const hasTags = !!(bar.inlineTags || bar.orderedBody);
  const { chatMode } = useSelector(selectOrvexConfigs);
  const hasModeLock = useSelector(({ a2a }: ConversationState) =>
    isComposerModeLockActive(a2a.orvexConfigs.composerModeLock, a2a.contextId),
  );
  const { name, expertMeta, personalAssistant } = useSelector(selectQaContextInfo);
  const activeSubAgent = useSelector(selectActiveSubAgent);
  const securities = useSelector(selectSelectedSecurities);
  const skills = filterReasoningSkills(useSelector(selectSelectedSkills));
  const [isQuickChosen, setQuickChosen] = useState(false);

  // Securities don't count here: quick answers stay plain with some chosen.
  const isPlain =
    chatMode === FLOW_TYPE_MAP.DEFAULT && !activeSubAgent && !fixedExpertLabel && skills.length === 0;
  // Set while rendering, so React renders again at once; the condition is false by then, which
  // ends it. Without the reset, an old choice would show again as soon as the user came back to
  // the default mode.
  if (isQuickChosen && !isPlain) setQuickChosen(false);
  // isPlain is tested once more because isQuickChosen is still true in the very render that resets
  // it.
  const showsQuickMode = isQuickChosen && isPlain;
  // Under a lock each call notes false, whatever mode it is given.
  const noteManualMode = useCallback(
    (mode: string) => setQuickChosen(!hasModeLock && mode === FLOW_TYPE_MAP.DEFAULT),
    [hasModeLock],
  );

  // The context can have a name while no expert is active; it is not shown as an expert's then.
  const ownLabel = activeSubAgent ? name || expertDisplayName({ expertMeta, activeSubAgent }) : '';
  const ownIcon = (activeSubAgent && expertMeta?.icon) || '';
  // An id such as 'inline-7' is left out only when the bar sets hideSelectedSkillTags.
  const isShown = ({ skillId }: SelectedSkill) =>
    !bar.hideSelectedSkillTags || !skillId.startsWith('inline-');
  // The icon follows the source of the label: a fixed label without a fixed icon gives '', not the
  // icon of the chosen expert. A fixed expert locks the choice, but doesn't hide the modes by
  // itself.
  return {
    chatMode,
    skills,
    shownSkills: hasTags ? NONE : skills.filter(isShown),
    securities: hasTags ? NONE : securities,
    activeSubAgent,
    assistant: personalAssistant,
    expertLabel: fixedExpertLabel || ownLabel,
    expertIcon: fixedExpertLabel ? fixedExpertIcon : ownIcon,
    examples: expertMeta?.sampleQuestions?.slice(0, MAX_EXAMPLES) ?? NONE,
    hasActiveMode: !!fixedExpertLabel || !!activeSubAgent || showsQuickMode || WORK_MODES.includes(chatMode),
    showsQuickMode,
    isLocked: !!fixedExpertLabel || hasModeLock,
    hidesModes: hideModeToggle || hasModeLock,
    hasTags,
    noteManualMode,
  };
}
