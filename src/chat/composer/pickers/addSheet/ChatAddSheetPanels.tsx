/*
 * Keeps the view and the search word of a chat's add sheet, loads experts and skills, and hands
 * finished lists to the shared frame. Every choice runs through `choose`: a remote composer
 * receives it as it is, otherwise it is applied to this page, which also ends the sheet on
 * success. Entering a view runs through `open`, which can refuse. Going back through `showMain`
 * clears the search word, because both lists share it.
 */
import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { selectSelectedSkills } from '~/chat/engine/store/a2aSelectors';
import { showToast } from '~/ui/showToast';
import { ExpertSelector } from '../experts/ExpertSelector';
import { useExpertList } from '../experts/useExpertList';
import { mayOpenExperts, watchExpertsClosing } from '../modes/expertEntrance';
import { useComposerMode } from '../modes/useComposerMode';
import { dropRetiredSkills } from '../skills/dropRetiredSkills';
import { SkillSelectorList } from '../skills/SkillSelectorList';
import { useSkillCatalog } from '../skills/useSkillCatalog';
import type { AddSheetPanelsProps, AddSheetSelection, RemoteComposer } from './AddSheetPanelsProps';
import { type AddSheetView, AddSheetViews } from './AddSheetViews';
import { ModeOptionList } from './ModeOptionList';
import { useAddSelection } from './useAddSelection';
import { useSearchLayout } from './useSearchLayout';

interface ChatAddSheetPanelsProps extends AddSheetPanelsProps {
  /**
   * When given, the history and attachment of that composer count, not those of this page.
   */
  remote?: RemoteComposer;
}

/** The add sheet of a chat: the service's experts, the user's skills. */
export function ChatAddSheetPanels({
  initialView = 'main',
  hideModeToggle = false,
  remote,
  onDone,
  children,
  ...bounds
}: ChatAddSheetPanelsProps) {
  const { t } = useTranslation();
  const apply = useAddSelection(bounds, onDone);
  const { lockedExpertLabel } = bounds;
  const selectedSkills = useSelector(selectSelectedSkills);
  const mode = useComposerMode(remote?.hasHistory);
  // `??` lets a remote `false` stand: a file attached on this page must not block a composer
  // elsewhere that has none.
  const hasFile = remote?.hasAttachment ?? mode.hasFile;
  const [view, setView] = useState<AddSheetView>(initialView);
  const [keyword, setKeyword] = useState('');
  const isSearching = view === 'experts' || view === 'skills';
  useSearchLayout(isSearching);

  const showMain = () => {
    setKeyword('');
    setView('main');
  };
  // The lock can arrive while one of these views is open. Setting state during render makes React
  // render again at once, and as the view is then 'main' the condition fails, so this can't loop.
  if (lockedExpertLabel && (view === 'experts' || view === 'mode')) showMain();
  // The effect runs once, so it reads the view through the updater; a captured `view` would stay
  // the first one. Views other than the experts are left as they are.
  useEffect(
    () => watchExpertsClosing(() => setView((current) => (current === 'experts' ? 'main' : current))),
    [],
  );

  const experts = useExpertList({ isShown: view === 'experts', isKept: true });
  const catalog = useSkillCatalog({
    active: view === 'skills',
    // After a change of account the open list belongs to someone else, so the sheet returns to its
    // rows. Other retirements leave the view alone and just drop the skills concerned.
    onRetire: (retirement) => {
      if (retirement.accountChanged) showMain();
      dropRetiredSkills(retirement);
    },
  });
  const { createdSkills, officialSkills, communitySkills, internalSkills } = catalog.data;
  // The user's own skills lead the list. The memo keeps the array the same until one of the four
  // groups changes.
  const skills = useMemo(
    () => [...createdSkills, ...officialSkills, ...communitySkills, ...internalSkills],
    [createdSkills, officialSkills, communitySkills, internalSkills],
  );

  // Guards entry to a view; a refusal leaves the current one standing. Skills can't be opened
  // while a file is attached, and a toast says to remove it first.
  const open = (next: AddSheetView) => {
    if (next === 'experts' && !mayOpenExperts({ ...bounds, hasFile, isDigitalHome: remote?.digitalHome }))
      return;
    if (next === 'skills' && hasFile) {
      void showToast(t('composer.removeAttachmentFirst'));
      return;
    }
    setView(next);
  };
  // A remote composer gets the selection without any check here. Locally, a refused expert leads
  // back to the rows, while a refused skill or mode leaves its list open.
  const choose = (selection: AddSheetSelection) => {
    if (remote) remote.select(selection);
    else if (!apply(selection) && selection.kind === 'expert') showMain();
  };

  return (
    <AddSheetViews
      view={view}
      onView={open}
      hidesExpertsAndModes={hideModeToggle || !!lockedExpertLabel}
      chatMode={mode.chatMode}
      isLoadingSkills={catalog.loading}
      onLeaveModes={() => (initialView === 'mode' ? onDone('close') : showMain())}
      experts={
        <ExpertSelector
          {...experts}
          activeSubAgent={mode.activeSubAgent}
          orvexActive={mode.isAgent && !mode.activeSubAgent}
          searchKeyword={keyword}
          setSearchKeyword={setKeyword}
          onClose={showMain}
          onSelectExpert={(expert) => choose({ kind: 'expert', expert })}
        />
      }
      skills={
        <SkillSelectorList
          skills={skills}
          selectedSkills={selectedSkills}
          keyword={keyword}
          setKeyword={setKeyword}
          loading={catalog.loading}
          error={catalog.error}
          onRetry={() => void catalog.load()}
          onSelect={(skill) => catalog.isCurrent() && choose({ kind: 'skill', skill })}
          onClose={showMain}
          onExplore={() => choose({ kind: 'skill-market', tab: 'official' })}
        />
      }
      modes={
        <ModeOptionList
          isQuick={mode.isQuick}
          isAgent={mode.isAgent}
          disabledByFile={hasFile}
          onChoose={(chatMode) => choose({ kind: 'mode', mode: chatMode })}
        />
      }
    >
      {children}
    </AddSheetViews>
  );
}
