import { type RefObject, useRef, useState } from 'react';
import { FLOW_TYPE_MAP, QUESTION_MAX_LEN } from '~/app/base/conversation/chatConstants';
import { userAgentFlags } from '~/app/host/userAgent';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { ProjectScope } from '../../pickers/ProjectScope';
import { notifyWorkComposerOverlay } from '../../pickers/workComposerOverlay';
import { serializeTagSegments } from '~/chat/tags/codec/serializeTagSegments';
import type { TagSegment } from '~/chat/tags/codec/TagSegment';
import type { TagInputHandle, TagInputProps } from '../../tags/editor/TagInputProps';
import type { TextStretch } from '../../tags/editor/TextFieldElement';
import type { QuestionInputBarProps } from '../QuestionInputBarProps';
import type { TriggerKind } from '../triggers/findTriggers';
import { useTriggers } from '../triggers/useTriggers';
import type { ActiveMode } from '../useActiveMode';
import { useCaretCall } from './useCaretCall';
import type { QuestionText } from './useQuestionText';

interface QuestionInputOptions {
  bar: QuestionInputBarProps;
  mode: ActiveMode;
  question: QuestionText;
  /** The field that is written in now. */
  handle: RefObject<TagInputHandle | null>;
  hasFile: boolean;
  /** No picker may open: the sheet is open, or a field without pickers covers the page. */
  isPaused: boolean;
}

const PICKER_MODES: string[] = [FLOW_TYPE_MAP.DEFAULT, FLOW_TYPE_MAP.AGENT, FLOW_TYPE_MAP.REASON];

const expertsOf = ({ primaryExpertOptions, fixedExpert, experts = [] }: ProjectScope) =>
  primaryExpertOptions ?? (fixedExpert ? [fixedExpert, ...experts] : experts);

const refuseExpertsWithFiles = async () => {
  const module = await import('../../pickers/modes/applySelection');
  module.refuseExpertsWithFiles();
};

/** What typing does beside changing the text: it opens pickers, whose choices go into the text or out of it. */
export function useQuestionInput({ bar, mode, question, handle, hasFile, isPaused }: QuestionInputOptions) {
  const { projectScope, globalLoading = false, inlineSuggestions = false } = bar;
  const { text, latest } = question;
  const language = useAppLanguage();
  const focus = useCaretCall(handle);
  const isComposing = useRef(false);
  /** What an input method writes into: its letters may be more than there is room for, unlike the word they become. */
  const composedInto = useRef<{ text: string; caret: number }>(undefined);
  /** Chips of securities show their kind, which the text doesn't tell. */
  const [stockDisplay, setStockDisplay] = useState<TagInputProps['stockDisplayByCode']>();
  if (stockDisplay && !text) setStockDisplay(undefined);

  const mayOpen = (kind: TriggerKind): boolean => {
    const isPickerMode = !!projectScope || PICKER_MODES.includes(mode.chatMode);
    if (kind === 'stock' && inlineSuggestions) return true;
    if (kind !== 'expert') return isPickerMode;
    if (mode.isLocked || !(isPickerMode || inlineSuggestions)) return false;
    if (hasFile && !inlineSuggestions) void refuseExpertsWithFiles();
    return !hasFile;
  };
  const triggers = useTriggers({
    text,
    isInline: inlineSuggestions,
    isPaused: isPaused || globalLoading,
    mayOpen,
    onOpen: () => notifyWorkComposerOverlay(handle.current?.textareaRef.current, 'command'),
  });

  const look = () => {
    const { value, selectionStart } = handle.current?.textareaRef.current ?? {};
    if (value !== latest.current || selectionStart === undefined) return;
    if (isComposing.current) triggers.compose(value, selectionStart);
    else triggers.look(value, selectionStart);
  };
  /** Our own change: what the text holds now are no commands. */
  const put = (next: string, caret: number) => {
    triggers.settle(next);
    question.write(next);
    focus({ start: caret, end: caret });
  };
  const replace = ({ start, end }: TextStretch, by: string) =>
    put(latest.current.slice(0, start) + by + latest.current.slice(end), start + by.length);

  const input: TagInputProps = {
    value: text,
    inlineTags: mode.hasTags,
    stockDisplayByCode: stockDisplay,
    expertOptions: projectScope ? expertsOf(projectScope) : undefined,
    language: mode.hasTags ? language : undefined,
    disabled: globalLoading,
    // A longer text can be shortened.
    maxLength: Math.max(QUESTION_MAX_LEN, text.length + 1),
    onChange: (value, { target }) => {
      const caret = target.selectionStart - (value.length - latest.current.length);
      if (composedInto.current) question.write(value);
      else if (!question.change(value)) {
        // The framework puts the old text back, and the caret behind it.
        queueMicrotask(() => target.setSelectionRange(caret, caret));
        return;
      }
      look();
    },
    onSelect: inlineSuggestions ? look : undefined,
    onCompositionStart: () => {
      const caret = handle.current?.textareaRef.current?.selectionStart ?? 0;
      composedInto.current = { text: latest.current, caret };
      // Keyboards on Android compose every word, also of names that a picker is to search for.
      isComposing.current = !userAgentFlags.android;
    },
    onCompositionEnd: () => {
      const before = composedInto.current;
      isComposing.current = false;
      composedInto.current = undefined;
      if (!before || question.change(latest.current, before.text)) look();
      else put(before.text, before.caret);
    },
  };

  return {
    input,
    triggers,
    handle,

    /** A choice outside of the text: the sign and what was typed after it go. */
    take(): void {
      if (triggers.open) replace(triggers.open, '');
    },

    /** False: there is no room for it. */
    insertTag(segment: TagSegment | null, stretch?: TextStretch): boolean {
      const field = handle.current?.textareaRef.current;
      if (segment?.type !== 'tag' || globalLoading || isComposing.current || !field) return false;
      const { start, end } = stretch ?? { start: field.selectionStart, end: field.selectionEnd };
      const tag = serializeTagSegments([segment], language);
      if (text.length - (end - start) + tag.length >= QUESTION_MAX_LEN) return false;
      const { code, securityType, securityCategory } = segment.tag.payload ?? {};
      if (segment.tag.type === 'stock' && code)
        setStockDisplay((known) => ({ ...known, [code]: { securityType, securityCategory } }));
      if (!field.insertTag) {
        replace({ start, end }, tag);
        return true;
      }
      triggers.settle(text.slice(0, start) + tag + text.slice(end));
      return field.insertTag(segment.tag, { start, end });
    },
  };
}

export type QuestionInput = ReturnType<typeof useQuestionInput>;
