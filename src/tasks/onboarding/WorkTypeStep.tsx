/*
 * Shows the first step of the guide, a button for each kind of work. The choice itself is held by
 * OnboardingModal and comes back through chosen. Whether onNext is given decides the heading, the
 * toggle state of the buttons and whether there is a button to go on.
 */
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import type { WorkType } from './onboardingApi';
import { OnboardingIcon } from './OnboardingIcon';
import { OnboardingIntro } from './OnboardingIntro';
import { workTypeIcon } from './workTypes';

interface WorkTypeStepProps {
  types: WorkType[];
  chosen: string[];
  /**
   * The position counts from 0 here; OnboardingModal adds 1 before reporting it.
   */
  onChoose: (type: WorkType, position: number) => void;
  /** With it one can choose several kinds first. */
  onNext?: () => void;
}

/** What kinds of work does the newcomer want done? */
export function WorkTypeStep({ types, chosen, onChoose, onNext }: WorkTypeStepProps) {
  const { t } = useTranslation();
  return (
    <>
      <OnboardingIntro />
      <h2>{t(onNext ? 'onboarding.types' : 'onboarding.type')}</h2>
      <div className="orvex-onboarding-types">
        {types.map((type, position) => {
          // Without onNext, aria-pressed becomes undefined and React leaves it out, as a press
          // then leads on at once instead of toggling.
          const isChosen = chosen.includes(type.typeCode);
          return (
            <button
              key={type.typeCode}
              type="button"
              className={`orvex-onboarding-type${isChosen ? ' is-selected' : ''}`}
              aria-pressed={onNext && isChosen}
              onClick={() => onChoose(type, position)}
            >
              <OnboardingIcon name={workTypeIcon(position)} />
              <span>{type.typeName}</span>
            </button>
          );
        })}
      </div>
      {onNext && (
        <Button kind="filled" className="orvex-onboarding-next" disabled={!chosen.length} onClick={onNext}>
          {t('onboarding.next')}
        </Button>
      )}
    </>
  );
}
