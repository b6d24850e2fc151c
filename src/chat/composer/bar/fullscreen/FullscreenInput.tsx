/*
 * Renders a page-filling editor into the document body, working on the same value and handlers as
 * the small field because the caller's input props are spread into it. The caller's ref is
 * attached to the field here, and both the delayed focus and the fading scrollbar reach the
 * textarea through it. Closing and sending stay with the caller: the buttons and the key handler
 * only call onClose or onSend, so the layer stands until the caller stops rendering it.
 */
import { type KeyboardEvent, type RefObject, useEffect } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { KEY_CODE } from '~/app/base/conversation/chatConstants';
import { useModal } from '~/ui/layer/useModal';
import { useTouchMoveLock } from '~/ui/touch/useTouchMoveLock';
import { Icon } from '~/ui/icons/Icon';
import { useKeyboardLift } from '../../pickers/popover/useKeyboardLift';
import { TagInput } from '../../tags/editor/TagInput';
import type { TagInputHandle, TagInputProps } from '../../tags/editor/TagInputProps';
import { useFadingScrollbar } from './useFadingScrollbar';
import './FullscreenInput.css';
import '../box/ChatInputBox.css';

/** The layer has to stand before the keyboard comes. */
const FOCUS_DELAY_MS = 150;

interface FullscreenInputProps {
  handle: RefObject<TagInputHandle | null>;
  /** The question: what is written here stands in the small field, too. */
  input: TagInputProps;
  canSend: boolean;
  onClose: () => void;
  onSend: () => void;
}

/** The whole page for a long question. */
export function FullscreenInput({ handle, input, canSend, onClose, onSend }: FullscreenInputProps) {
  const { t } = useTranslation();
  const modal = useModal({ label: t('composer.openFullscreen'), onClose, hasFocusedField: true });
  const scrollbar = useFadingScrollbar(handle, input.value);
  useTouchMoveLock(true, modal.ref);
  useKeyboardLift(true);

  // Puts the caret behind the last character, so that writing goes on where the text ends. The
  // cleanup drops the timer when the layer closes within the delay.
  useEffect(() => {
    const timer = setTimeout(() => {
      const field = handle.current?.textareaRef.current;
      field?.focus({ preventScroll: true });
      field?.setSelectionRange(field.value.length, field.value.length);
    }, FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [handle]);

  const keyDown = (event: KeyboardEvent) => {
    // Enter alone returns here and is left to the field. With Ctrl or Cmd the default is prevented
    // even while canSend is false.
    if (event.keyCode !== KEY_CODE.enter || !(event.ctrlKey || event.metaKey)) return;
    event.preventDefault();
    if (canSend) onSend();
  };
  // What stands after the spreads wins over them: a className, autoHeight, placeholder or
  // onKeyDown in input has no effect on this field.
  return createPortal(
    <div {...modal} className="expand-box-input">
      <TagInput
        {...input}
        {...scrollbar.listeners}
        ref={handle}
        className={`expand-box-input-textarea ${scrollbar.className}`}
        autoHeight={false}
        placeholder={t('howCanIHelpYou')}
        onKeyDown={keyDown}
      />
      <div className="expand-box-right">
        <button
          type="button"
          className="expand-box-close"
          aria-label={t('composer.leaveFullscreen')}
          onClick={onClose}
        >
          <Icon name="collapse" className="expand-box-collapse-icon" />
        </button>
        <button
          type="button"
          className="send-file-btn composer-submit-action expand-box-send"
          aria-label={t('composer.sendMessage')}
          disabled={!canSend}
          onClick={onSend}
        >
          <Icon name="send" />
        </button>
      </div>
    </div>,
    document.body,
  );
}
