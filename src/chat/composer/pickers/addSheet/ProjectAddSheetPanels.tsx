/*
 * Fills the add sheet from a project scope in place of the service's own lists. The view and
 * search word are kept here, modes go to the store, and experts go to the scope's callbacks.
 * Skills go to the scope where it inserts them itself, else to the store. Each choice checks its
 * own conditions before acting and ends the sheet with 'done'; a refused one leaves it open.
 */
import { useState } from 'react';
import { useSelector } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { selectSelectedSkills } from '~/chat/engine/store/a2aSelectors';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { Skill } from '~/chat/skills/skillRecords';
import type { ExpertEntry } from '../experts/defaultAssistant';
import { ExpertSelector } from '../experts/ExpertSelector';
import { useComposerMode } from '../modes/useComposerMode';
import { toggled } from '../modes/toggled';
import type { ProjectScope } from '../ProjectScope';
import { SkillSelectorList } from '../skills/SkillSelectorList';
import type { AddSheetPanelsProps } from './AddSheetPanelsProps';
import { type AddSheetView, AddSheetViews } from './AddSheetViews';
import { ModeOptionList } from './ModeOptionList';

/**
 * There is no locked expert in a project, so `hideModeToggle` alone decides whether experts and
 * modes are hidden.
 */
interface ProjectAddSheetPanelsProps extends Omit<AddSheetPanelsProps, 'lockedExpertLabel'> {
  projectScope: ProjectScope;
}

/** The add sheet of a team project: its members and its skills. */
export function ProjectAddSheetPanels({
  initialView = 'main',
  hideModeToggle = false,
  projectScope,
  globalLoading = false,
  onManualModeChange,
  onDone,
  children,
}: ProjectAddSheetPanelsProps) {
  const selectedSkills = useSelector(selectSelectedSkills);
  const { chatMode, hasFile } = useComposerMode();
  const [view, setView] = useState<AddSheetView>(initialView);
  const [keyword, setKeyword] = useState('');
  const { skills, experts, loading, error, onRetry } = projectScope;
  // Nothing can be chosen until the project has loaded, or while `globalLoading` holds.
  const isBlocked = globalLoading || !projectScope.ready;
  // A file narrows the choice further. With a ready project and a file attached, `isBlocked` is
  // false and this is true: skills and the agent mode stay open, experts and quick answers don't.
  const isRestricted = isBlocked || hasFile;

  const showMain = () => {
    setKeyword('');
    setView('main');
  };
  const chooseMode = (mode: string) => {
    // With a file, AGENT passes and DEFAULT returns here. The cards are disabled by the same two
    // flags, so this repeats their rule where the store is written.
    if (isBlocked || (isRestricted && mode !== FLOW_TYPE_MAP.AGENT)) return;
    appStore.dispatch(a2aActions.setOrvexConfigs({ chatMode: mode }));
    // The session knows two modes: anything but the default flow type counts as AGENT.
    appStore.dispatch(a2aActions.setSessionMode(mode === FLOW_TYPE_MAP.DEFAULT ? 'DEFAULT' : 'AGENT'));
    onManualModeChange?.(mode);
    onDone('done');
  };
  const chooseExpert = (expert: ExpertEntry) => {
    // Compares by `canonicalName`, since project members may lack the other ids. While the members
    // are undefined, nobody matches and the choice is refused.
    const isMember = experts?.some(({ canonicalName }) => canonicalName === expert.canonicalName);
    if (isRestricted || !isMember) return;
    projectScope.onSelectExpert?.(expert);
    onDone('done');
  };
  const chooseSkill = (skill: Skill) => {
    if (isBlocked) return;
    if (projectScope.onInsertSkill) {
      // False means that the skill wasn't written into the text; the sheet stays open for another
      // choice.
      if (!projectScope.onInsertSkill(skill)) return;
    } else {
      // Without a project handler the skill is switched in the store's selection, matched by
      // `skillId`.
      appStore.dispatch(a2aActions.setSelectedSkills(toggled(selectedSkills, skill, 'skillId')));
    }
    onDone('done');
  };

  return (
    <AddSheetViews
      view={view}
      onView={setView}
      hidesExpertsAndModes={hideModeToggle}
      chatMode={chatMode}
      isModeDisabled={isBlocked}
      onLeaveModes={() => (initialView === 'mode' ? onDone('close') : showMain())}
      experts={
        <ExpertSelector
          experts={experts}
          includeOrvex={false}
          selectedExperts={projectScope.selectedExperts}
          loading={loading}
          error={error}
          disabled={isRestricted}
          searchKeyword={keyword}
          setSearchKeyword={setKeyword}
          onClose={showMain}
          onRetry={onRetry}
          onSelectExpert={chooseExpert}
        />
      }
      skills={
        <SkillSelectorList
          skills={skills}
          selectedSkills={selectedSkills}
          keyword={keyword}
          setKeyword={setKeyword}
          loading={loading || projectScope.skillLoading}
          error={error || projectScope.skillError}
          disabled={isBlocked}
          onRetry={onRetry}
          onSelect={chooseSkill}
          onClose={showMain}
        />
      }
      modes={
        <ModeOptionList
          isQuick={chatMode === FLOW_TYPE_MAP.DEFAULT}
          isAgent={chatMode === FLOW_TYPE_MAP.AGENT}
          disabled={isBlocked}
          disabledByFile={isRestricted}
          onChoose={chooseMode}
        />
      }
    >
      {children}
    </AddSheetViews>
  );
}
