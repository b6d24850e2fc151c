/*
 * Mounts the three pickers side by side and shows the one whose kind matches the open trigger. A
 * choice then goes one of two ways: as a segment to onTag when the bar has tags, or into the
 * selection, followed by onTaken. With a projectScope, skills and experts have to belong to that
 * project, and choosing them does nothing until it is ready. Securities are treated alike with and
 * without a project.
 */
import { type RefObject, useEffect } from 'react';
import { useSelector } from 'react-redux';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import { selectSelectedSecurities } from '~/chat/engine/store/a2aSelectors';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { SecuritySearchHit } from '~/market/data/api/securitySearch';
import type { ExpertEntry } from '../../pickers/experts/defaultAssistant';
import { ExpertDropdown } from '../../pickers/experts/ExpertDropdown';
import { applySelection } from '../../pickers/modes/applySelection';
import { toggled } from '../../pickers/modes/toggled';
import type { SuggestionAnchor } from '../../pickers/popover/suggestionAnchor';
import { dropRetiredSkills } from '../../pickers/skills/dropRetiredSkills';
import { SkillOverlay } from '../../pickers/skills/SkillOverlay';
import { useSkillCatalog } from '../../pickers/skills/useSkillCatalog';
import { StockPickerDropdown } from '../../pickers/stocks/StockPickerDropdown';
import { expertTagSegment } from '~/chat/tags/codec/expertTags';
import { stockTagSegment } from '~/chat/tags/codec/stockTags';
import type { TagSegment } from '~/chat/tags/codec/TagSegment';
import type { QuestionInputBarProps } from '../QuestionInputBarProps';
import type { ActiveMode } from '../useActiveMode';
import type { ComposerTrigger } from './findTriggers';
import { skillTagSegment } from './skillTagSegment';

interface TriggerPickersProps {
  open?: ComposerTrigger;
  bar: QuestionInputBarProps;
  mode: ActiveMode;
  hasFile: boolean;
  anchorRef: RefObject<SuggestionAnchor | null>;
  onSearch: (query: string) => void;
  onClose: (options?: { restoreFocus?: boolean }) => void;
  /** The choice is made: what was typed for it goes. */
  onTaken: () => void;
  /** Writes a chip in the place of what was typed; its place in the text stays open when it doesn't fit. */
  onTag: (segment: TagSegment | null) => void;
}

/** The pickers of skills, securities and experts, and what a choice does. */
export function TriggerPickers(props: TriggerPickersProps) {
  const { open, bar, mode, hasFile, anchorRef, onSearch, onClose, onTaken, onTag } = props;
  const { projectScope, globalLoading = false, inlineSuggestions } = bar;
  const chosenSecurities = useSelector(selectSelectedSecurities);
  const catalog = useSkillCatalog({
    active: open?.kind === 'skill' && !projectScope,
    onRetire: (retirement) => {
      dropRetiredSkills(retirement);
      // Only a change of account closes the skill picker; after another retirement it stays open
      // with what is left.
      if (retirement.accountChanged && open?.kind === 'skill') onClose();
    },
  });
  const { createdSkills, officialSkills, communitySkills, internalSkills } = catalog.data;
  // Puts each new catalog into the store. A project's skills are not written there.
  useEffect(() => {
    if (!projectScope) appStore.dispatch(a2aActions.setSkillData(catalog.data));
  }, [catalog.data, projectScope]);

  const selectSkill = (id: string) => {
    // A choice made while loading, or before the project is ready, changes nothing and leaves the
    // picker open.
    if (projectScope && (globalLoading || !projectScope.ready)) return;
    // The order matters for an id that stands in several lists: find takes the first match, so a
    // created skill goes before an official one.
    const skills = projectScope
      ? (projectScope.skills ?? [])
      : [...createdSkills, ...officialSkills, ...communitySkills, ...internalSkills];
    const found = skills.find(({ skillId }) => skillId === id);
    // An id that is in no list ends here, before anything is tracked or selected. Outside a
    // project the picker closes as well.
    if (!found) {
      if (!projectScope) onClose();
      return;
    }
    trackChatActionIfEnabled('skill');
    if (mode.hasTags) {
      // skillTagSegment keeps the object it gets as the payload, so picking these five fields here
      // decides what the chip carries.
      const { skillId, nameCn, nameEn, descriptionCn, descriptionEn } = found;
      // onTaken is skipped on this way, since onTag itself replaces what was typed.
      return onTag(skillTagSegment({ skillId, nameCn, nameEn, descriptionCn, descriptionEn }));
    }
    // mode.skills has already been through the filter in useActiveMode, so skills left out there
    // are not handed on to the store here.
    if (projectScope) appStore.dispatch(a2aActions.setSelectedSkills(toggled(mode.skills, found, 'skillId')));
    else applySelection({ kind: 'skill', skill: found }, { isTyped: true });
    onTaken();
  };

  const selectSecurity = (hit: SecuritySearchHit) => {
    // The defaults apply to undefined only: a hit without a type and category gets '' and 'other'.
    const { code, name, securityType = '', securityCategory = 'other' } = hit;
    trackChatActionIfEnabled('security');
    const security = { code, name, securityType, securityCategory };
    if (mode.hasTags) return onTag(stockTagSegment(security));
    // Past the return for tags, mode.securities is the selection of the store; with tags it would
    // be an empty list.
    appStore.dispatch(a2aActions.setSelectedSecurities(toggled(mode.securities, security, 'code')));
    onTaken();
  };

  const selectExpert = (expert: ExpertEntry) => {
    const isUsable = !!(expert.isOrvexDefault || expert.canonicalName);
    // Repeats the conditions of the dropdown's disabled prop and adds one: an entry that isn't the
    // default needs a canonicalName.
    if (globalLoading || mode.isLocked || hasFile || !isUsable) return;
    if (projectScope) {
      // The project's own record is looked up by canonicalName. The chip is built from that
      // record, while onSelectExpert gets the entry that was clicked.
      const member = projectScope.experts?.find((one) => one.canonicalName === expert.canonicalName);
      if (!projectScope.ready || !member) return;
      if (mode.hasTags) return onTag(expertTagSegment(member));
      projectScope.onSelectExpert?.(expert);
    } else {
      // Outside a project this way is taken even when the bar has tags; onTag is not called for
      // the expert.
      applySelection({ kind: 'expert', expert }, { isTyped: true });
    }
    onTaken();
  };

  // Gives each picker the same handlers, but the query only to the open one: for a skill trigger
  // with the query 'fin', the skill overlay gets 'fin' and the other two get ''.
  const frame = (kind: ComposerTrigger['kind']) => ({
    visible: open?.kind === kind,
    inline: inlineSuggestions,
    searchKeyword: open?.kind === kind ? open.query : '',
    setSearchKeyword: onSearch,
    anchorRef,
    onClose,
  });
  return (
    <>
      <SkillOverlay
        {...frame('skill')}
        {...(projectScope ? { createdSkills: projectScope.skills } : catalog.data)}
        variant="composer"
        showInternalTab={internalSkills.length > 0}
        loading={projectScope ? projectScope.loading || projectScope.skillLoading : catalog.loading}
        error={projectScope ? projectScope.error || projectScope.skillError : catalog.error}
        onRetry={projectScope ? projectScope.onRetry : () => void catalog.load()}
        disabled={!!projectScope && globalLoading}
        projectScope={projectScope}
        selectedSkills={mode.skills}
        onSelectSkill={selectSkill}
      />
      <StockPickerDropdown
        {...frame('stock')}
        // Also those that stand among the words.
        selectedSecurities={chosenSecurities}
        onSelectStock={selectSecurity}
      />
      <ExpertDropdown
        {...frame('expert')}
        projectScope={projectScope}
        activeSubAgent={mode.activeSubAgent}
        disabled={globalLoading || mode.isLocked || hasFile}
        onSelectExpert={selectExpert}
      />
    </>
  );
}
