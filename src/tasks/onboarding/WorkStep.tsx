import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { QuestionTagText } from '~/chat/render/tree/question/QuestionTagText';
import { IconButton } from '~/ui/controls/IconButton';
import type { GuideWork } from './interleaveOnboardingWorks';
import { OnboardingIcon } from './OnboardingIcon';
import './onboarding.css';

const PAGE_SIZE = 5;

interface WorkStepProps {
  works: 'loading' | 'failed' | GuideWork[];
  activeQuestionKey: string;
  /** The position counts from 1, over all pages. */
  onPick: (work: GuideWork, position: number) => void;
  onBack: () => void;
}

/** Prepared questions of the chosen kinds, a few at a time. */
export function WorkStep({ works, activeQuestionKey, onPick, onBack }: WorkStepProps) {
  const { t } = useTranslation();
  const [page, setPage] = useState(0);
  const list = Array.isArray(works) ? works : [];
  const pages = Math.ceil(list.length / PAGE_SIZE);
  return (
    <>
      <div className="orvex-onboarding-head">
        <IconButton icon="back" label={t('onboarding.back')} onClick={onBack} />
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
      {list.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE).map((work, index) => (
        <button
          key={work.variantKey}
          type="button"
          className={`orvex-onboarding-work${work.variantKey === activeQuestionKey ? ' is-active' : ''}`}
          onClick={() => onPick(work, page * PAGE_SIZE + index + 1)}
        >
          <span>
            <QuestionTagText text={work.displayText} hideSkillTags />
          </span>
        </button>
      ))}
      {pages > 1 && (
        <button type="button" className="orvex-onboarding-more" onClick={() => setPage((page + 1) % pages)}>
          <OnboardingIcon name="refresh" size={16} />
          {`${t('onboarding.more')} (${page + 1}/${pages})`}
        </button>
      )}
    </>
  );
}
