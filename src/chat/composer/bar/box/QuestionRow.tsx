import type { FormEvent, KeyboardEvent, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { KEY_CODE } from '~/app/base/conversation/chatConstants';
import { Icon } from '~/ui/icons/Icon';
import { IconButton } from '~/ui/controls/IconButton';
import { TagInput } from '../../tags/editor/TagInput';
import type { TagInputProps } from '../../tags/editor/TagInputProps';
import { SendButton, StopButton } from './SendAction';
import type { QuestionField } from './useQuestionField';
import './ChatInputBox.css';
import type { SendingFocus } from './useSendingFocus';

interface QuestionRowProps {
  field: QuestionField;
  /** Text, limits and listeners of the field. */
  input: TagInputProps;
  placeholder: string;
  addButton: ReactNode;
  modeButton: ReactNode;
  isAnswering: boolean;
  /** Beside the add button there is none for an empty question. */
  isSendShown: boolean;
  canSend: boolean;
  onSend: (isByKey?: boolean) => void;
  sendingFocus: SendingFocus;
  onVoice: () => void;
  onHeightChange: TagInputProps['onHeightChange'];
  /** Missing while the text fits. */
  onFullscreen?: () => void;
}

/** Where the question is written. */
export function QuestionRow(props: QuestionRowProps) {
  const { field, input, placeholder, isAnswering, isSendShown, canSend, onSend, onFullscreen } = props;
  const { t } = useTranslation();
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (!canSend) return;
    field.blur();
    onSend();
  };
  const keyDown = (event: KeyboardEvent) => {
    if (event.keyCode !== KEY_CODE.enter || !(event.ctrlKey || event.metaKey) || !canSend) return;
    event.preventDefault();
    field.blur();
    onSend(true);
  };
  return (
    <form className={`chat-input-box-body${onFullscreen ? ' has-more-btn' : ''}`} onSubmit={submit}>
      {props.addButton}
      {props.modeButton}
      <IconButton
        icon="voice"
        className="send-file-btn composer-mode-switch"
        label={t('composer.useVoice')}
        onClick={props.onVoice}
      />
      <div className="chat-input-textarea-box">
        <div className="chat-input-textarea-inner">
          <TagInput
            {...input}
            {...field.listeners}
            ref={field.handle}
            id="zolt-orvex-textarea"
            className="chat-input"
            placeholder={placeholder}
            enterKeyHint="enter"
            onKeyDown={keyDown}
            onHeightChange={props.onHeightChange}
          />
        </div>
      </div>
      {isAnswering ? (
        <StopButton focus={props.sendingFocus} />
      ) : (
        isSendShown && <SendButton disabled={!canSend} />
      )}
      {onFullscreen && (
        <button
          type="button"
          className="text-more-btn"
          aria-label={t('composer.openFullscreen')}
          onClick={onFullscreen}
        >
          <Icon name="expand" className="text-more-btn-icon" />
        </button>
      )}
    </form>
  );
}
