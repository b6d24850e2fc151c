/*
 * Shows the second step of the guide: waiting rows, a failure, an empty notice or the questions,
 * depending on works. Only the page number is kept here; loading, picking and going back belong to
 * OnboardingModal. Questions are cut into pages when isPaged is set, and the last button turns
 * them in a circle.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { QuestionTagText } from '~/chat/render/tree/question/QuestionTagText';
import { IconButton } from '~/ui/controls/IconButton';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import type { GuideWork } from './interleaveOnboardingWorks';
import { OnboardingIcon } from './OnboardingIcon';
import './onboarding.css';

const PAGE_SIZE = 5;

interface WorkStepProps {
  works: 'loading' | 'failed' | GuideWork[];
  /** A few at a time; else all at once. */
  isPaged: boolean;
  /**
   * Holds back the questions and the back button, while pages can still be turned.
   */
  isBusy: boolean;
  activeQuestionKey: string;
  /** The position counts from 1, over all pages. */
  onPick: (work: GuideWork, position: number) => void;
  onTurnPage: () => void;
  onBack: () => void;
}

/** Prepared questions of the chosen kinds. */
export function WorkStep({
  works,
  isPaged,
  isBusy,
  activeQuestionKey,
  onPick,
  onTurnPage,
  onBack,
}: WorkStepProps) {
  const { t } = useTranslation();
  // Counts from 0 and isn't reset when works changes. Going back in OnboardingModal removes this
  // step, so the next questions begin on the first page.
  const [page, setPage] = useState(0);
  // Loading and failure count as an empty list here, which is why the empty notice checks works as
  // well.
  const list = Array.isArray(works) ? works : [];
  // Paged, 12 works make 3 pages; page 2 is slice(10, 15), the last two, and they are picked as
  // positions 11 and 12.
  const pageSize = isPaged ? PAGE_SIZE : list.length;
  // An empty paged list gives 0 pages, so the button for more is left out as it is for one page.
  const pages = isPaged ? Math.ceil(list.length / PAGE_SIZE) : 1;
  return (
    <>
      <div className="orvex-onboarding-head">
        <IconButton icon="back" label={t('onboarding.back')} disabled={isBusy} onClick={onBack} />
        <h2>{t('onboarding.pick')}</h2>
      </div>
      {works === 'loading' &&
        [1, 2, 3].map((row) => <span key={row} className="orvex-onboarding-work orvex-onboarding-wait" />)}
      {works === 'failed' && (
        <p className="orvex-onboarding-status" role="alert">
          {t('onboarding.failed')}
        </p>
      )}
      {Array.isArray(works) && !list.length && (
        <p className="orvex-onboarding-status" role="status">
          {t('onboarding.empty')}
        </p>
      )}
      {list.slice(page * pageSize, (page + 1) * pageSize).map((work, index) => (
        <button
          key={work.variantKey}
          type="button"
          className={`orvex-onboarding-work${work.variantKey === activeQuestionKey ? ' is-active' : ''}`}
          {...pressableWhen(!isBusy, () => onPick(work, page * pageSize + index + 1))}
        >
          <span>
            <QuestionTagText text={work.displayText} hideSkillTags />
          </span>
        </button>
      ))}
      {pages > 1 && (
        <button
          type="button"
          className="orvex-onboarding-more"
          onClick={() => {
            // After the last page comes the first: with 3 pages, (2 + 1) % 3 is 0.
            setPage((page + 1) % pages);
            onTurnPage();
          }}
        >
          <OnboardingIcon name="refresh" size={16} />
          {`${t('onboarding.more')} (${page + 1}/${pages})`}
        </button>
      )}
    </>
  );
}
