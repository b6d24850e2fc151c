import { type ReactNode, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { IconButton } from '~/ui/controls/IconButton';
import { useVoiceHold } from './useVoiceHold';
import './VoiceInputPanel.css';
import { VoiceToTextPopover } from './VoiceToTextPopover';
import '../bar/box/ChatInputBox.css';

interface VoiceInputPanelProps {
  /** Whoever came by key goes on here. */
  takesFocus?: boolean;
  /** No question can be sent now. */
  isBlocked: boolean;
  /** False means that the question was not sent. */
  search: (text: string) => unknown;
  /** Goes on in the text box: with these words or, without any, with what stands there. */
  switchToKeyBoardAndFocus: (draft: { text: string; persistPreference?: boolean }) => void;
  /** What stands right of the button. */
  rightSlot?: ReactNode;
}

/** Asks by voice: hold, speak, let go. */
export function VoiceInputPanel(props: VoiceInputPanelProps) {
  const { takesFocus, isBlocked, search, switchToKeyBoardAndFocus, rightSlot } = props;
  const { t } = useTranslation();
  const button = useRef<HTMLButtonElement>(null);

  async function send(text: string): Promise<void> {
    try {
      if ((await search(text)) !== false) return;
    } catch (error) {
      console.warn('[voice]', error);
    }
    // Nobody wants to say it all again.
    switchToKeyBoardAndFocus({ text });
  }

  const { state, abort } = useVoiceHold(button, {
    isBlocked,
    onText: (text, isForEditing) => (isForEditing ? switchToKeyBoardAndFocus({ text }) : void send(text)),
  });

  return (
    <div className="chat-input-box-body composer-voice">
      <IconButton
        icon="keyboard"
        className="composer-voice__keyboard"
        autoFocus={takesFocus}
        label={t('composer.useKeyboard')}
        onClick={() => {
          trackEvent('chat.input.keyboard.switch');
          switchToKeyBoardAndFocus({ text: '', persistPreference: true });
        }}
      />
      <div className="composer-voice-center">
        <button ref={button} type="button" className="touch-voice-button touch-voice-button-z1">
          {t('HoldToSpeak')}
        </button>
      </div>
      {rightSlot}
      {state.status !== 'idle' && <VoiceToTextPopover state={state} onCancelWhileLoading={abort} />}
    </div>
  );
}
