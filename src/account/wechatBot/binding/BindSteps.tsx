/*
 * Lists the binding's steps from the present one onwards; those already done are left out. A
 * failure is shown at the step where it happened.
 */
import { useTranslation } from 'react-i18next';
import './BindSteps.css';
import { BIND_STEPS, bindStepIndex } from './bindStepIndex';

interface BindStepsProps {
  step: string;
  /** Where it was when it failed. */
  failedStep?: string;
}

/** What is still to come, with a name for the present step. */
export function BindSteps({ step, failedStep = '' }: BindStepsProps) {
  const { t } = useTranslation();
  // "failed" is no place in the list, so the step before it stands in; "expired" is looked up
  // under its own name.
  const index = bindStepIndex(step === 'failed' ? failedStep : step);
  // Keeps the index within the list: -1 becomes 0, and one beyond the end becomes the last.
  const present = Math.min(Math.max(index, 0), BIND_STEPS.length - 1);
  const hasFailed = step === 'failed' || step === 'expired';
  return (
    <ol className="wx-bind-steps">
      {BIND_STEPS.slice(present).map((id, ahead) => {
        // Numbers still count from the whole list: with present at 2, the first item drawn is 3
        // and the next 4.
        const isPresent = ahead === 0;
        const title = t(`wx-bot.dialog.step.${id}.title`);
        return (
          <li
            key={id}
            className={isPresent ? (hasFailed ? 'is-failed' : 'is-present') : ''}
            aria-current={isPresent ? 'step' : undefined}
          >
            <span aria-hidden>{isPresent && hasFailed ? '!' : present + ahead + 1}</span>
            <span className={isPresent ? '' : 'orvex-unseen'}>{title}</span>
          </li>
        );
      })}
    </ol>
  );
}
