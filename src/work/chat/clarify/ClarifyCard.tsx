import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { Icon } from '~/ui/icons/Icon';
import './ClarifyCard.css';
import { changeDraft, type ClarifyDraft, finalAnswers, questionView } from './clarifyAnswers';
import type { ClarifyTask } from './ClarifyTask';

interface ClarifyCardProps {
  task: ClarifyTask;
  draft?: ClarifyDraft;
  busy?: boolean;
  error?: string;
  /** Grows when the user has asked for this card. */
  focusKey?: number;
  onDraftChange: (draft: ClarifyDraft) => void;
  onSubmit: (answers: string[][], otherSelected: boolean[]) => void;
  onDismiss: () => void;
}

const LETTERS = 26;
const markOf = (index: number) => (index < LETTERS ? String.fromCharCode(65 + index) : String(index + 1));

/** An expert's questions, one at a time. */
export function ClarifyCard({
  task,
  draft = {},
  busy = false,
  error = '',
  focusKey = 0,
  onDraftChange,
  onSubmit,
  onDismiss,
}: ClarifyCardProps) {
  const { t } = useTranslation();
  const heading = useRef<HTMLHeadingElement>(null);
  const { questions, inputId } = task;
  const last = questions.length - 1;
  const round = Math.min(Math.max(0, draft.round ?? 0), last);
  useEffect(() => {
    if (focusKey) heading.current?.focus({ preventScroll: true });
  }, [focusKey, round]);
  if (last < 0) return null;

  const question = questions[round];
  const { type, options, allowCustom, customPlaceholder } = question;
  const view = questionView(question, draft, round);
  const results = questions.map((one, index) => finalAnswers(one, questionView(one, draft, index)));
  const isLast = round === last;
  const isAnswered = isLast ? results.every(({ length }) => length) : results[round].length > 0;
  const change = (values: Partial<typeof view>) => {
    if (!busy) onDraftChange(changeDraft(task, draft, round, values));
  };
  const go = (to: number) => onDraftChange({ ...changeDraft(task, draft, round, {}), round: to });
  const choose = (value: string) => {
    if (type === 'radio') return change({ answers: [value], otherSelected: false });
    const { answers } = view;
    return change({
      answers: answers.includes(value) ? answers.filter((one) => one !== value) : [...answers, value],
    });
  };
  const chooseOther = () =>
    change(type === 'radio' ? { answers: [], otherSelected: true } : { otherSelected: !view.otherSelected });
  const goOn = () => {
    if (!isLast) return go(round + 1);
    return onSubmit(
      results,
      questions.map((one, index) => questionView(one, draft, index).otherSelected),
    );
  };
  const typeText =
    type === 'textarea'
      ? t('work.clarifyTextType')
      : type === 'select'
        ? t('work.clarifyMultiType')
        : t('work.clarifySingleType');
  const hasFailed = !!error && isLast;
  const inputType = type === 'select' ? 'checkbox' : 'radio';

  return (
    <section className="orvex-work-clarify" data-work-clarify-input={inputId} aria-busy={busy}>
      <p className="orvex-work-clarify__top">
        <span>
          <Icon name="help" size={16} /> {t('work.clarifyTitle')}
        </span>
        <small>{typeText}</small>
      </p>
      <h3 ref={heading} tabIndex={-1}>
        {question.question}
      </h3>
      {type === 'textarea' ? (
        <textarea
          rows={4}
          aria-label={question.question}
          placeholder={customPlaceholder || t('work.clarifyAnswerPlaceholder')}
          value={view.answers[0] ?? ''}
          disabled={busy}
          onChange={({ target }) => change({ answers: [target.value] })}
        />
      ) : (
        <div role={type === 'radio' ? 'radiogroup' : 'group'} aria-label={question.question}>
          {options.map(({ value, label, description }, index) => {
            const isChosen = view.answers.includes(value) && !(type === 'radio' && view.otherSelected);
            return (
              <label key={value} className={isChosen ? 'is-selected' : undefined}>
                <input
                  type={inputType}
                  className="orvex-unseen"
                  checked={isChosen}
                  disabled={busy}
                  onChange={() => choose(value)}
                />
                <b aria-hidden="true">{markOf(index)}</b>
                <span>
                  {label}
                  {description && <small>{description}</small>}
                </span>
              </label>
            );
          })}
          {allowCustom && (
            <label className={view.otherSelected ? 'is-selected' : undefined}>
              <input
                type={inputType}
                className="orvex-unseen"
                checked={view.otherSelected}
                disabled={busy}
                onChange={chooseOther}
              />
              <b aria-hidden="true">{markOf(options.length)}</b>
              <span>{t('work.clarifyOther')}</span>
            </label>
          )}
          {view.otherSelected && (
            <textarea
              rows={3}
              aria-label={t('work.clarifyOtherAnswer')}
              placeholder={customPlaceholder || t('work.clarifyOtherPlaceholder')}
              value={view.otherText}
              disabled={busy}
              onChange={({ target }) =>
                change({ otherText: target.value, ...(type === 'radio' && { answers: [] }) })
              }
            />
          )}
        </div>
      )}
      {error && (
        <p className="orvex-work-clarify__error" role="alert">
          {error}
        </p>
      )}
      <footer>
        {last > 0 && (
          <>
            <Button isSmall disabled={busy || round === 0} onClick={() => go(round - 1)}>
              {t('work.clarifyPrevious')}
            </Button>
            <span aria-label={t('work.clarifyProgress', { current: round + 1, total: last + 1 })}>
              {round + 1} / {last + 1}
            </span>
          </>
        )}
        <Button kind="filled" isSmall isBusy={busy} disabled={!isAnswered} onClick={goOn}>
          {busy
            ? t('work.clarifySubmitting')
            : hasFailed
              ? t('work.clarifyRetry')
              : t('work.clarifyContinue')}
          {!busy && !hasFailed && <span aria-hidden="true">→</span>}
        </Button>
      </footer>
      <button type="button" className="orvex-work-clarify__later" disabled={busy} onClick={onDismiss}>
        {t('work.clarifyDismiss')}
      </button>
    </section>
  );
}
