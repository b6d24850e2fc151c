/*
 * Shows a bottom sheet with six reasons to switch on and off, a comment field and two buttons.
 * SkillSurveySheet handles the frame, the room left by the keyboard and the closing, while
 * SurveyForm holds what the user has chosen and written until it is submitted. While a request is
 * busy, the form is disabled and the sheet is told that it is locked.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { TextArea } from '~/ui/controls/TextArea';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { useKeyboardInset } from '~/ui/useKeyboardInset';
import './SkillSurveySheet.css';

/**
 * Translation keys, from skill.modal.option.1 to skill.modal.option.6. They are translated at
 * render, since the language isn't settled when the module loads.
 */
const REASONS = [1, 2, 3, 4, 5, 6].map((place) => `skill.modal.option.${place}`);
/**
 * The survey request refuses a comment of 301 characters, so a higher limit here would let users
 * write what can't be sent.
 */
const LONGEST_COMMENT = 300;

interface SurveyFormProps {
  isBusy: boolean;
  onSkip: () => void;
  /** Reasons in the reader's language, in the order in which they were chosen. */
  onSubmit: (reasons: string[], comment: string) => void;
}

function SurveyForm({ isBusy, onSkip, onSubmit }: SurveyFormProps) {
  const { t } = useTranslation();
  const [reasons, setReasons] = useState<string[]>([]);
  const [comment, setComment] = useState('');
  // Reasons are compared by their translated text, which is also the React key, so the six texts
  // must differ in each language. Pressing A, B and then A again leaves [B].
  const toggle = (reason: string) =>
    setReasons(reasons.includes(reason) ? reasons.filter((one) => one !== reason) : [...reasons, reason]);
  return (
    <div className="skill-survey-modal">
      {REASONS.map((key) => t(key)).map((reason) => (
        <button
          key={reason}
          type="button"
          className={`skill-survey-reason ${reasons.includes(reason) ? 'active' : ''}`}
          aria-pressed={reasons.includes(reason)}
          disabled={isBusy}
          onClick={() => toggle(reason)}
        >
          {reason}
        </button>
      ))}
      <TextArea
        className="skill-survey-comment"
        rows={3}
        maxLength={LONGEST_COMMENT}
        value={comment}
        placeholder={t('skill.modal.placeholder')}
        aria-label={t('skill.modal.placeholder')}
        disabled={isBusy}
        onChange={setComment}
      />
      <div className="skill-survey-modal-actions">
        <Button disabled={isBusy} onClick={onSkip}>
          {t('skill.modal.cancel')}
        </Button>
        <Button kind="filled" disabled={isBusy} onClick={() => onSubmit(reasons, comment)}>
          {t(isBusy ? 'Submitting' : 'skill.modal.submit')}
        </Button>
      </div>
    </div>
  );
}

/** Asks what an answer lacked. Whoever closes it has given stars all the same. */
export function SkillSurveySheet({ visible, ...form }: SurveyFormProps & { visible: boolean }) {
  const { t } = useTranslation();
  // The bottom margin lifts the form above the keyboard, and the maximum height goes with it.
  const { bottom, maxHeight } = useKeyboardInset(visible);
  const title = t('skill.modal.title');
  return (
    <BottomSheet title={title} visible={visible} onClose={form.onSkip} isLocked={form.isBusy}>
      <div className="skill-survey-popup" style={{ maxHeight, marginBottom: bottom }}>
        <SheetHeading title={title} onClose={form.onSkip} isLocked={form.isBusy} />
        <SurveyForm {...form} />
      </div>
    </BottomSheet>
  );
}
