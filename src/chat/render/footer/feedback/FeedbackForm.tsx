import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { getFeedbackOptions } from '~/account/service/answerFeedbackApi';
import { useLatest } from '~/app/net/useLatest';
import { getAppLanguage } from '~/i18n/appLanguage';
import type { FramedBodyProps } from '~/ui/sheet/sheetBodies';
import { Button } from '~/ui/controls/Button';
import { TextArea } from '~/ui/controls/TextArea';
import './FeedbackForm.css';
import { type FeedbackReason, readFeedbackReasons } from './readFeedbackReasons';

const MAX_DETAIL_LENGTH = 1000;

type Reasons = 'loading' | 'failed' | FeedbackReason[];

interface FeedbackFormProps extends FramedBodyProps {
  /** The opener is submitting. */
  busy?: boolean;
}

/** What is wrong with an answer: a reason to choose and a text. The opener submits them and closes the sheet. */
export function FeedbackForm({ busy = false, onAction }: FeedbackFormProps) {
  const { t } = useTranslation();
  const [reasons, setReasons] = useState<Reasons>('loading');
  const [selected, setSelected] = useState('');
  const [detail, setDetail] = useState('');
  const [attempt, setAttempt] = useState(0);
  const latest = useLatest();

  useEffect(() => {
    const isLatest = latest();
    const show = (found: Reasons) => isLatest() && setReasons(found);
    getFeedbackOptions()
      .then((reply) => show(readFeedbackReasons(reply, getAppLanguage() === 'en-US')))
      .catch(() => show('failed'));
  }, [latest, attempt]);

  const reload = () => {
    setReasons('loading');
    setAttempt((count) => count + 1);
  };
  const submit = () =>
    onAction?.({ name: 'submit', payload: { feedbackType: selected, detailedFeedback: detail } });

  return (
    <div className="chat-feedback-form">
      {reasons === 'loading' && (
        <p className="chat-feedback-status" role="status">
          {t('ChatFeedbackLoading')}
        </p>
      )}
      {reasons === 'failed' && (
        <div className="chat-feedback-status" role="alert">
          {t('ChatFeedbackLoadError')}
          <button type="button" onClick={reload}>
            {t('ChatFeedbackRetry')}
          </button>
        </div>
      )}
      {Array.isArray(reasons) && (
        <div className="chat-feedback-options" role="radiogroup" aria-label={t('ChatFeedbackTitle')}>
          {reasons.map(({ code, label }) => (
            <button
              key={code}
              type="button"
              role="radio"
              aria-checked={code === selected}
              className={code === selected ? 'selected' : undefined}
              disabled={busy}
              onClick={() => setSelected(code)}
            >
              {label}
            </button>
          ))}
        </div>
      )}
      <label htmlFor="chat-feedback-detail">{t('ChatFeedbackDetail')}</label>
      <TextArea
        id="chat-feedback-detail"
        className="chat-feedback-detail"
        rows={4}
        maxLength={MAX_DETAIL_LENGTH}
        value={detail}
        placeholder={t('ChatFeedbackPlaceholder')}
        disabled={busy}
        onChange={setDetail}
      />
      <div className="chat-feedback-actions">
        <Button disabled={busy} onClick={() => onAction?.({ name: 'close' })}>
          {t('ChatFeedbackCancel')}
        </Button>
        <Button kind="filled" disabled={busy || !Array.isArray(reasons)} onClick={submit}>
          {t(busy ? 'ChatFeedbackSubmitting' : 'ChatFeedbackSubmit')}
        </Button>
      </div>
    </div>
  );
}
