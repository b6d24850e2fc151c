import {
  type FormEvent,
  type ReactNode,
  type Ref,
  type RefObject,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useTranslation } from 'react-i18next';
import type { ChatDoc } from '~/chat/engine/ChatAttachment';
import './QuestionInputBar.css';

export interface QuestionInputBarHandle {
  /** Replaces the text; focuses the box unless told otherwise. */
  externalInput: (text?: string, options?: { focus?: boolean }) => void;
  /** False when no file can be chosen now. */
  openDocumentPicker: () => boolean;
}

export interface QuestionInputBarProps {
  ref?: Ref<QuestionInputBarHandle>;
  chatDoc?: ChatDoc;
  fileParseLoading?: boolean;
  /** An answer runs, or the screen is busy: the bar offers to stop it. */
  globalLoading?: boolean;
  sendBlocked?: boolean;
  /** False means that the question was not sent; its text comes back then. */
  getSearchData: (question: string) => boolean | Promise<boolean>;
  showFileBoxButton?: boolean;
  showModeHint?: boolean;
  topSlot?: ReactNode;
  fixedExpertLabel?: string;
  fixedExpertIcon?: string;
  placeholderOverride?: string;
  hideModeToggle?: boolean;
  inlineSuggestions?: boolean;
  inlineTags?: boolean;
  orderedBody?: boolean;
  hideSelectedSkillTags?: boolean;
  onHeaderAction?: () => void;
  chatListContainerRef?: RefObject<HTMLElement | null>;
  onValueChange?: (text: string) => void;
}

/** Takes questions as plain text. */
export function QuestionInputBar({
  ref,
  globalLoading = false,
  sendBlocked = false,
  getSearchData,
  topSlot,
  placeholderOverride,
  onValueChange,
}: QuestionInputBarProps) {
  const { t } = useTranslation();
  const box = useRef<HTMLTextAreaElement>(null);
  const [text, setText] = useState('');

  const change = (value: string) => {
    setText(value);
    onValueChange?.(value);
  };
  useImperativeHandle(ref, () => ({
    externalInput: (value = '', { focus = true } = {}) => {
      change(value);
      if (focus) box.current?.focus();
    },
    openDocumentPicker: () => false,
  }));

  const submit = async (event: FormEvent) => {
    event.preventDefault();
    const question = text.trim();
    if (!question || sendBlocked || globalLoading) return;
    change('');
    if (!(await getSearchData(question))) change(question);
  };

  return (
    <form className="orvex-composer-shell" onSubmit={(event) => void submit(event)}>
      {topSlot}
      <div className="orvex-composer-shell__row">
        <textarea
          ref={box}
          id="zolt-orvex-textarea"
          rows={1}
          value={text}
          placeholder={placeholderOverride || t('chatInputIdlePlaceholder')}
          onChange={(event) => change(event.target.value)}
        />
        {globalLoading ? (
          <button type="button" onClick={() => window.orvexChatAbort?.onAbort()}>
            {t('assetsChatStop')}
          </button>
        ) : (
          <button type="submit" disabled={!text.trim() || sendBlocked}>
            {t('Send')}
          </button>
        )}
      </div>
    </form>
  );
}
