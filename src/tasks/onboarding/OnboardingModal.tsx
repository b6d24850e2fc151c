import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import { CenterDialog } from '~/ui/layer/CenterDialog';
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
  localeKey?: LocaleKey;
  /** Several kinds of work can be chosen; else the first one leads to its questions at once. */
  multiSelectEnabled?: boolean;
  /** A part of the page, instead of a popup over it. */
  inline?: boolean;
  /** The question that stands in the message box. */
  activeQuestionKey?: string;
  /** Without it one can't skip the guide. */
  onSkip?: () => void;
  /** The position counts from 1. */
  onPickQuestion?: (work: GuideWork, position: number) => void;
  /** Asked first about a question whose answer stands ready; true when it has been opened. */
  onOpenPregeneratedWork?: (work: GuideWork) => Promise<boolean>;
  /** The questions on offer; none any more when the guide is gone. */
  onPregeneratedWorksChange?: (works: GuideWork[]) => void;
  /** A kind of work was added to the choice. */
  onSelectType?: (type: ChosenType) => void;
  onSelectionChange?: (types: ChosenType[]) => void;
  /** A message box below the questions. */
  renderComposer?: () => ReactNode;
}

/** What the service has for a kind of work, else what is built in. */
async function worksOrBuiltIn(typeCode: string, localeKey: LocaleKey) {
  const works = await getOnboardingWorks(typeCode, localeKey).catch(() => []);
  if (works.length) return works;
  const { getBuiltInWorks } = await import('./builtInWorks');
  return getBuiltInWorks(typeCode, localeKey);
}

/** The newcomer's guide: kinds of work first, then questions to begin with. */
export function OnboardingModal({
  localeKey = 'CHS',
  multiSelectEnabled = false,
  inline = false,
  activeQuestionKey = '',
  onSkip,
  onPickQuestion,
  onOpenPregeneratedWork,
  onPregeneratedWorksChange,
  onSelectType,
  onSelectionChange,
  renderComposer,
}: OnboardingModalProps) {
  const { t } = useTranslation();
  const body = useRef<HTMLElement>(null);
  const latest = useLatest();
  const [isVisible, setIsVisible] = useState(true);
  /** An answer that stands ready is being opened. */
  const [isBusy, setIsBusy] = useState(false);
  const [types, setTypes] = useState(() => getBuiltInWorkTypes(localeKey));
  const [chosen, setChosen] = useState<string[]>([]);
  /** Stays as it was when the first choice was made. */
  const [pinnedMode, setPinnedMode] = useState<boolean>();
  const isMultiple = pinnedMode ?? multiSelectEnabled;
  /** Null while the kinds are chosen. */
  const [works, setWorks] = useState<'loading' | 'failed' | GuideWork[] | null>(null);
  const [language, setLanguage] = useState(localeKey);
  if (language !== localeKey) {
    setLanguage(localeKey);
    setTypes(getBuiltInWorkTypes(localeKey));
    setWorks(null);
  }

  useEffect(() => {
    const isLatest = latest('types');
    getWorkTypes(localeKey)
      .then((found) => found.length && isLatest() && setTypes(found))
      .catch(() => undefined);
    // Questions in another language come too late.
    return () => void latest('works');
  }, [latest, localeKey]);

  const chosenTypes = (codes: string[]) =>
    types.flatMap((type, position) =>
      codes.includes(type.typeCode) ? [{ ...type, index: position + 1 }] : [],
    );
  const reportSelection = useEffectEvent(() => onSelectionChange?.(chosenTypes(chosen)));
  useEffect(() => reportSelection(), [chosen, types]);
  const reportWorks = useEffectEvent((list: GuideWork[]) => onPregeneratedWorksChange?.(list));
  useEffect(() => {
    reportWorks(Array.isArray(works) ? works : []);
    return () => reportWorks([]);
  }, [works]);
  const isAsking = works !== null;
  const wasAsking = useRef(isAsking);
  useEffect(() => {
    if (wasAsking.current !== isAsking) body.current?.scrollIntoView();
    wasAsking.current = isAsking;
  }, [isAsking]);

  const load = async (codes: string[]) => {
    const isLatest = latest('works');
    setWorks('loading');
    // Who has chosen several kinds is told when one of them fails.
    const ask = isMultiple ? getOnboardingWorks : worksOrBuiltIn;
    try {
      const groups = await Promise.all(
        chosenTypes(codes).map(async ({ index, ...type }) => ({
          type,
          typeIndex: index,
          works: await ask(type.typeCode, localeKey),
        })),
      );
      if (isLatest()) setWorks(interleaveOnboardingWorks(groups));
    } catch {
      if (isLatest()) setWorks('failed');
    }
  };
  const choose = (type: WorkType, position: number) => {
    const { typeCode } = type;
    const isAdded = !isMultiple || !chosen.includes(typeCode);
    setPinnedMode(isMultiple);
    if (isAdded) onSelectType?.({ ...type, index: position + 1 });
    if (!isMultiple) {
      setChosen([typeCode]);
      void load([typeCode]);
    } else setChosen(isAdded ? [...chosen, typeCode] : chosen.filter((code) => code !== typeCode));
  };
  const goBack = () => {
    latest('works');
    if (!isMultiple) setChosen([]);
    setWorks(null);
  };
  const pick = async (work: GuideWork, position: number) => {
    if (!work.isRealtime && onOpenPregeneratedWork) {
      setIsBusy(true);
      const isOpen = await onOpenPregeneratedWork(work).catch(() => undefined);
      setIsBusy(false);
      if (isOpen) setIsVisible(false);
      if (isOpen !== false) return;
    }
    onPickQuestion?.(work, position);
  };

  const guide = (
    <section
      ref={body}
      className={`orvex-onboarding-modal${inline ? ' orvex-onboarding-modal--inline' : ''}`}
      aria-label={t('onboarding.name')}
    >
      {onSkip && (
        <button type="button" className="orvex-onboarding-skip" disabled={isBusy} onClick={onSkip}>
          {t('onboarding.skip')}
        </button>
      )}
      {works ? (
        <WorkStep
          works={works}
          isPaged={isMultiple}
          isBusy={isBusy}
          activeQuestionKey={activeQuestionKey}
          onPick={(work, position) => void pick(work, position)}
          onTurnPage={() => body.current?.scrollIntoView()}
          onBack={goBack}
        />
      ) : (
        <WorkTypeStep
          types={types}
          chosen={chosen}
          onChoose={choose}
          onNext={isMultiple ? () => void load(chosen) : undefined}
        />
      )}
      {renderComposer?.()}
    </section>
  );
  if (inline) return guide;
  return (
    <CenterDialog
      popupClassName="orvex-onboarding-modal-wrapper"
      label={t('onboarding.name')}
      visible={isVisible}
      onClose={() => {
        setIsVisible(false);
        onSkip?.();
      }}
    >
      {guide}
    </CenterDialog>
  );
}
