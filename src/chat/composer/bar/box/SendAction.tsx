import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './ChatInputBox.css';
import type { SendingFocus } from './useSendingFocus';

declare global {
  interface Window {
    /** Installed by pages that run an answer of their own. */
    OrvexAbort?: () => void;
  }
}

/** The second tap of a double tap on "send" is no wish to stop. */
const DOUBLE_TAP_MS = 500;

export function StopButton({ focus }: { focus: SendingFocus }) {
  const { t } = useTranslation();
  const button = useRef<HTMLButtonElement>(null);
  const follow = useEffectEvent(() => focus.follow(button.current!));
  useLayoutEffect(() => follow(), []);
  const shownAt = useRef(0);
  useEffect(() => {
    shownAt.current = Date.now();
  }, []);
  return (
    <button
      ref={button}
      type="button"
      className="send-file-btn composer-submit-action composer-send-action is-stop"
      aria-label={t('composer.stopAnswer')}
      onClick={() => {
        if (Date.now() - shownAt.current < DOUBLE_TAP_MS) return;
        window.orvexChatAbort?.onAbort();
        window.OrvexAbort?.();
      }}
    >
      <Icon name="stop" isFilled />
    </button>
  );
}

export function SendButton({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation();
  return (
    <button
      type="submit"
      className="send-file-btn composer-submit-action composer-send-action"
      aria-label={t('composer.sendMessage')}
      disabled={disabled}
    >
      <Icon name="send" />
    </button>
  );
}
