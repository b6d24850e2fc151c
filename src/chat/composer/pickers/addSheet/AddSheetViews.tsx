/*
 * Draws one view of the add sheet at a time: the rows, or the skills, experts or modes that a row
 * leads to. It keeps no state: `view` comes from the caller, and a tapped row asks through
 * `onView`, which the caller may refuse. The lists arrive as finished nodes, so the chat sheet and
 * the project sheet share this frame and differ in what they put into it.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { Icon } from '~/ui/icons/Icon';
import './PageAddSheet.css';
import '../popover/pickers.css';

export type AddSheetView = 'main' | 'mode' | 'experts' | 'skills';

/**
 * Translation keys for the value beside the mode row. A chat mode without an entry here, such as
 * the default one, is shown as 'think_mode'.
 */
const MODE_LABELS: Record<string, string> = {
  [FLOW_TYPE_MAP.REASON]: 'DeepResearch',
  [FLOW_TYPE_MAP.AGENT]: 'AgentMode',
};

interface AddRowProps {
  icon: ReactNode;
  title: string;
  /**
   * Stands at the row's right of the title, as the current choice or a loading note; undefined or
   * empty leaves the span out.
   */
  value?: string;
  disabled?: boolean;
  onPress: () => void;
}

const AddRow = ({ icon, title, value, disabled, onPress }: AddRowProps) => (
  <button type="button" className="composer-add-row" disabled={disabled} onClick={onPress}>
    {icon}
    <span>{title}</span>
    {value && <span className="composer-add-value">{value}</span>}
    <Icon name="next" />
  </button>
);

interface AddSheetViewsProps {
  view: AddSheetView;
  onView: (view: AddSheetView) => void;
  /** Neither experts nor modes can be chosen. */
  hidesExpertsAndModes: boolean;
  chatMode: string;
  isModeDisabled?: boolean;
  isLoadingSkills?: boolean;
  /** Stands over the rows of the first view. */
  children: ReactNode;
  experts: ReactNode;
  skills: ReactNode;
  modes: ReactNode;
  /** The way back from the modes. */
  onLeaveModes: () => void;
}

/** What the add sheet shows: its rows, or what one of them leads to. */
export function AddSheetViews({
  view,
  onView,
  hidesExpertsAndModes,
  chatMode,
  isModeDisabled,
  isLoadingSkills,
  children,
  experts,
  skills,
  modes,
  onLeaveModes,
}: AddSheetViewsProps) {
  const { t } = useTranslation();
  if (view === 'skills') return <div className="composer-skill-page">{skills}</div>;
  // With experts and modes hidden, 'experts' and 'mode' match no branch and fall through to the
  // rows. A sheet opened with 'mode' as its first view therefore still shows something usable.
  if (view === 'experts' && !hidesExpertsAndModes)
    return <div className="composer-expert-page">{experts}</div>;
  if (view === 'mode' && !hidesExpertsAndModes) {
    return (
      <div className="composer-mode-options">
        <button type="button" className="composer-add-title" onClick={onLeaveModes}>
          <Icon name="back" />
          {t('composer.mode')}
        </button>
        {modes}
      </div>
    );
  }
  // The skills row stays in every case; hiding takes away the experts and mode rows together.
  return (
    <>
      {children}
      <div className="composer-add-options">
        {!hidesExpertsAndModes && (
          <AddRow
            icon={<Icon name="people" />}
            title={t('composer.experts')}
            onPress={() => onView('experts')}
          />
        )}
        <AddRow
          icon={<Icon name="skill" />}
          title={t('composer.skills')}
          value={isLoadingSkills ? t('sheet.loading') : undefined}
          onPress={() => onView('skills')}
        />
        {!hidesExpertsAndModes && (
          <AddRow
            icon={<Icon name="robot" />}
            title={t('composer.mode')}
            value={t(MODE_LABELS[chatMode] ?? 'think_mode')}
            disabled={isModeDisabled}
            onPress={() => onView('mode')}
          />
        )}
      </div>
    </>
  );
}
