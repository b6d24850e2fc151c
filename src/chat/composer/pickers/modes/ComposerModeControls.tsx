import {
  type KeyboardEvent,
  type ReactNode,
  type RefObject,
  Suspense,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { isDeepResearchSkill } from '~/app/base/conversation/conversationMode';
import { selectSelectedSkills } from '~/chat/engine/store/a2aSelectors';
import { lazyComponent } from '~/ui/lazyComponent';
import { Icon } from '~/ui/icons/Icon';
import { applySelection, type ComposerBounds, type ComposerSelection } from './applySelection';
import { mayOpenExperts, watchExpertsClosing } from './expertEntrance';
import { useComposerMode } from './useComposerMode';
import './modes.css';

const ExpertPickerSheet = lazyComponent(() =>
  import('../experts/ExpertPickerSheet').then((m) => m.ExpertPickerSheet),
);

interface ModeChipProps {
  testId: string;
  icon: ReactNode;
  children: ReactNode;
  isActive: boolean;
  isDisabled?: boolean;
  /** Where the keyboard enters the row. */
  isStop: boolean;
  onPress: () => void;
}

const ModeChip = ({
  testId,
  icon,
  children,
  isActive,
  isDisabled = false,
  isStop,
  onPress,
}: ModeChipProps) => (
  <button
    type="button"
    className={`chat-input-box-item${isDisabled ? ' chat-input-box-item-disabled' : ''}${isActive ? ' chat-input-box-item-hover' : ''}`}
    aria-pressed={isActive}
    tabIndex={isStop ? 0 : -1}
    disabled={isDisabled}
    data-testid={testId}
    onClick={onPress}
  >
    {icon}
    {children}
  </button>
);

/** The row is one stop for the keyboard; arrows lead along it. */
function moveAlong(event: KeyboardEvent<HTMLElement>): void {
  const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
  if (!step) return;
  event.preventDefault();
  const chips = [...event.currentTarget.querySelectorAll<HTMLElement>('button:enabled')];
  const at = chips.findIndex((chip) => chip === document.activeElement);
  chips[(at + step + chips.length) % chips.length]?.focus();
}

interface ComposerModeControlsProps extends ComposerBounds {
  /** Keeps how far the row is scrolled while it isn't there. */
  scrollLeftRef: RefObject<number>;
  /** Replaces the text: what was written for the agent alone goes with its mode. The question bar sees to it itself. */
  setQuestion?: (text: string) => void;
}

/** The modes and the experts as a row of chips over the question. */
export function ComposerModeControls({ scrollLeftRef, setQuestion, ...bounds }: ComposerModeControlsProps) {
  const { t, i18n } = useTranslation();
  const { chatMode, isQuick, isAgent, isResearch, hasFile, activeSubAgent } = useComposerMode();
  const [isChoosing, setIsChoosing] = useState(false);
  /** Once it has been open the sheet stays, with its list. */
  const [hasSheet, setHasSheet] = useState(false);
  const row = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    row.current!.scrollLeft = scrollLeftRef.current;
  }, [scrollLeftRef]);
  useEffect(() => watchExpertsClosing(() => setIsChoosing(false)), []);

  const empty = useEffectEvent(() => setQuestion?.(''));
  const hasSkills = useSelector(selectSelectedSkills).some((skill) => !isDeepResearchSkill(skill));
  useEffect(() => {
    if (chatMode !== FLOW_TYPE_MAP.AGENT || hasSkills) return undefined;
    return () => empty();
  }, [chatMode, hasSkills]);

  const isBlocked = !!bounds.lockedExpertLabel || hasFile;
  const stop =
    isBlocked || isAgent
      ? activeSubAgent && !isBlocked
        ? 'expert'
        : 'agent'
      : isResearch
        ? 'reason'
        : 'quick';
  const choose = (selection: ComposerSelection) => {
    setIsChoosing(false);
    applySelection(selection, bounds);
  };
  const chooseMode = (mode: string) => () => choose({ kind: 'mode', mode });
  const openExperts = () => {
    if (!mayOpenExperts({ ...bounds, hasFile })) return;
    setHasSheet(true);
    setIsChoosing(true);
  };
  return (
    <>
      <div
        ref={row}
        className="chat-input-box-item-wrapper"
        role="toolbar"
        aria-label={t('composer.chooseMode')}
        onKeyDown={moveAlong}
        data-i18n-lang={i18n.language}
        onScroll={({ currentTarget }) => {
          scrollLeftRef.current = currentTarget.scrollLeft;
        }}
      >
        <ModeChip
          testId="mode-toggle-default"
          icon={<Icon name="quick" />}
          isActive={isQuick}
          isStop={stop === 'quick'}
          isDisabled={isBlocked}
          onPress={chooseMode(FLOW_TYPE_MAP.DEFAULT)}
        >
          {t('think_mode')}
        </ModeChip>
        <ModeChip
          testId="mode-toggle-agent"
          icon={<Icon name="robot" />}
          isActive={isAgent && !activeSubAgent}
          isStop={stop === 'agent'}
          onPress={chooseMode(FLOW_TYPE_MAP.AGENT)}
        >
          {t('AgentMode')}
        </ModeChip>
        <ModeChip
          testId="mode-toggle-reason"
          icon={<Icon name="research" />}
          isActive={isResearch}
          isStop={stop === 'reason'}
          isDisabled={isBlocked}
          onPress={chooseMode(FLOW_TYPE_MAP.REASON)}
        >
          {t('DeepResearch')}
        </ModeChip>
        <ModeChip
          testId="expert-dropdown-trigger"
          icon={<Icon name="people" />}
          isActive={!!activeSubAgent}
          isStop={stop === 'expert'}
          isDisabled={isBlocked}
          onPress={openExperts}
        >
          {t('FinancialExpertModeLabel')}
          <Icon name="down" />
        </ModeChip>
      </div>
      {hasSheet && (
        <Suspense>
          <ExpertPickerSheet
            visible={isChoosing}
            activeSubAgent={activeSubAgent}
            onClose={() => setIsChoosing(false)}
            onSelectExpert={(expert) => choose({ kind: 'expert', expert })}
          />
        </Suspense>
      )}
    </>
  );
}
