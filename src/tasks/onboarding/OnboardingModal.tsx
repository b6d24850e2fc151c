import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import { type GuideWork, interleaveOnboardingWorks } from './interleaveOnboardingWorks';
import './onboarding.css';
import { getOnboardingWorks, getWorkTypes, type LocaleKey, type WorkType } from './onboardingApi';
import { WorkStep } from './WorkStep';
import { WorkTypeStep } from './WorkTypeStep';
import { getBuiltInWorkTypes } from './workTypes';

/** A kind of work at its place in the list, which counts from 1. */
export interface ChosenType extends WorkType {
  index: number;
}

interface OnboardingModalProps {
  localeKey: LocaleKey;
  /** The question that stands in the message box. */
  activeQuestionKey: string;
  onSkip: () => void;
  onPickQuestion: (work: GuideWork, position: number) => void;
  /** The questions on offer; none any more when the guide is gone. */
  onPregeneratedWorksChange: (works: GuideWork[]) => void;
  /** A kind of work was added to the choice. */
  onSelectType: (type: ChosenType) => void;
  onSelectionChange: (types: ChosenType[]) => void;
}

/** The newcomer's guide, in the place of the start screen: kinds of work first, then questions to begin with. */
export function OnboardingModal({
  localeKey,
  activeQuestionKey,
  onSkip,
  onPickQuestion,
  onPregeneratedWorksChange,
  onSelectType,
  onSelectionChange,
}: OnboardingModalProps) {
  const { t } = useTranslation();
  const [types, setTypes] = useState(() => getBuiltInWorkTypes(localeKey));
  const [chosen, setChosen] = useState<string[]>([]);
  /** Null while the kinds are chosen. */
  const [works, setWorks] = useState<'loading' | 'failed' | GuideWork[] | null>(null);
  const latest = useLatest();
  const reportWorks = useRef(onPregeneratedWorksChange);

  useEffect(() => {
    const isLatest = latest('types');
    getWorkTypes(localeKey)
      .then((found) => found.length && isLatest() && setTypes(found))
      .catch(() => undefined);
  }, [latest, localeKey]);

  useEffect(() => {
    const report = reportWorks.current;
    report(Array.isArray(works) ? works : []);
    return () => report([]);
  }, [works]);

  const chosenTypes = (codes: string[]) =>
    types.flatMap((type, position) =>
      codes.includes(type.typeCode) ? [{ ...type, index: position + 1 }] : [],
    );
  const toggle = (type: WorkType, position: number) => {
    const isAdded = !chosen.includes(type.typeCode);
    const codes = isAdded
      ? [...chosen, type.typeCode]
      : chosen.filter((typeCode) => typeCode !== type.typeCode);
    if (isAdded) onSelectType({ ...type, index: position + 1 });
    setChosen(codes);
    onSelectionChange(chosenTypes(codes));
  };
  const load = async () => {
    const isLatest = latest('works');
    setWorks('loading');
    try {
      const groups = await Promise.all(
        chosenTypes(chosen).map(async ({ index, ...type }) => ({
          type,
          typeIndex: index,
          works: await getOnboardingWorks(type.typeCode, localeKey),
        })),
      );
      if (isLatest()) setWorks(interleaveOnboardingWorks(groups));
    } catch {
      if (isLatest()) setWorks('failed');
    }
  };
  const goBack = () => {
    latest('works');
    setWorks(null);
  };

  return (
    <section
      className="orvex-onboarding-modal orvex-onboarding-modal--inline"
      aria-label={t('onboarding.name')}
    >
      <button type="button" className="orvex-onboarding-skip" onClick={onSkip}>
        {t('onboarding.skip')}
      </button>
      {works ? (
        <WorkStep
          works={works}
          activeQuestionKey={activeQuestionKey}
          onPick={onPickQuestion}
          onBack={goBack}
        />
      ) : (
        <WorkTypeStep types={types} chosen={chosen} onToggle={toggle} onNext={() => void load()} />
      )}
    </section>
  );
}
