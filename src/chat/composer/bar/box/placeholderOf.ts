import { translate } from '~/i18n/translate';
import type { QuestionInputBarProps } from '../QuestionInputBarProps';
import type { ActiveMode } from '../useActiveMode';

interface BoxState {
  isExpanded: boolean;
  isTyping: boolean;
  hasFile: boolean;
  pendingPrompt: string;
  isEnglish: boolean;
}

/** What the empty box invites to. */
export function placeholderOf(
  { placeholderOverride, projectScope }: QuestionInputBarProps,
  { isLocked, hasActiveMode, expertLabel }: ActiveMode,
  { isExpanded, isTyping, hasFile, pendingPrompt, isEnglish }: BoxState,
): string {
  // A project's own words give way to what can be put into the question.
  if (placeholderOverride && !(projectScope && isExpanded)) return placeholderOverride;
  if (projectScope && !isExpanded) return translate('composer.describeTask');
  if (isLocked) return translate('composer.placeholderLocked');
  if (pendingPrompt) return pendingPrompt;
  const isBusyBox = isTyping || hasFile || (hasActiveMode && !!expertLabel);
  return translate(isEnglish && isBusyBox ? 'composer.placeholderTyping' : 'chatInputIdlePlaceholder');
}
