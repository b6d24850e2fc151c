import { useContext, useId, useLayoutEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import {
  AnswerFooterContext,
  type AnswerFooterValue,
  AnswerPlaybackContext,
  type AnswerPlaybackController,
} from '~/chat/engine/item/answerContexts';
import { Icon } from '~/ui/icons/Icon';
import { ActionIconButton } from './ActionIconButton';
import './AnswerSpeechButton.css';

interface AnswerSpeechButtonProps {
  /** Stands in as long as the answer shows no footer. */
  fallback?: boolean;
  text?: string;
}

/** Reads the answer aloud, or stops. */
export function AnswerSpeechButton({ fallback = false, text = '' }: AnswerSpeechButtonProps) {
  const playback = useContext(AnswerPlaybackContext);
  const footer = useContext(AnswerFooterContext);
  if (!playback?.supported || !footer) return null;
  return <SpeechControl playback={playback} footer={footer} isFallback={fallback} text={text} />;
}

interface SpeechControlProps {
  playback: AnswerPlaybackController;
  footer: AnswerFooterValue;
  isFallback: boolean;
  text: string;
}

function SpeechControl({ playback, footer, isFallback, text }: SpeechControlProps) {
  const { t } = useTranslation();
  const id = useId();
  const { registerFooter, activeFooter, answerIndex, taskState, uiState } = footer;
  useLayoutEffect(() => (isFallback ? undefined : registerFooter(id)), [isFallback, registerFooter, id]);
  if (activeFooter !== (isFallback ? null : id)) return null;

  const source = { taskState, uiState, text };
  const { hasText, status, canPlay } = playback.getAnswerPlayback(answerIndex, source);
  if (!hasText) return null;
  const isBusy = status === 'loading' || status === 'speaking';
  const toggle = () => {
    if (!isBusy) trackChatActionIfEnabled('answerPlay');
    playback.toggleAnswer(answerIndex, source);
  };
  return (
    <ActionIconButton
      className={`icon-box answer-speech-button is-${status}`}
      active={isBusy}
      disabled={!isBusy && !canPlay}
      ariaLabel={t(isBusy ? 'answerSpeech.stop' : 'answerSpeech.play')}
      onClick={toggle}
    >
      <span className="answer-speech-ring" />
      {status === 'speaking' ? (
        <span className="answer-speech-wave">
          <i />
          <i />
          <i />
          <i />
        </span>
      ) : (
        <Icon name="speaker" />
      )}
    </ActionIconButton>
  );
}
