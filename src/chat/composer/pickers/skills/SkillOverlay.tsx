/*
 * Offers the enabled skills in one of two forms, chosen by variant: a flat list in the popover of
 * a text box, or a sheet with groups. Both forms share the same select and explore handlers, which
 * report the choice and lead to the skill square. The flat list gets all catalogs merged into one
 * array, while the sheet receives the separate catalogs through the props and groups them itself.
 */
import { Suspense, useMemo } from 'react';
import { useNavigate } from 'react-router';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import type { Skill } from '~/chat/skills/skillRecords';
import { skillName } from '~/chat/skills/skillTexts';
import { translate } from '~/i18n/translate';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { SkillCatalog } from '~/chat/session/skillCatalog';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { lazyComponent } from '~/ui/lazyComponent';
import { ComposerSuggestionPopover, type SuggestionFrameProps } from '../popover/ComposerSuggestionPopover';
import type { ProjectScope } from '../ProjectScope';
import { SkillSelectorList } from './SkillSelectorList';

/**
 * The Suspense around it has no fallback, so nothing is drawn until the module has arrived.
 */
const SkillSheet = lazyComponent(() => import('./SkillSheet').then((m) => m.SkillSheet));

export interface SkillOverlayProps extends SuggestionFrameProps, Partial<SkillCatalog> {
  /** "composer": belongs to a text box. "default": a sheet with the skills in groups. */
  variant?: 'composer' | 'default';
  disabled?: boolean;
  loading?: boolean;
  error?: unknown;
  onRetry?: () => void;
  /** Something is being sent or loaded: nothing can be chosen. */
  globalLoading?: boolean;
  /**
   * Read in the composer variant only: any scope hides the way to the skill square, and one that
   * is not ready yet also disables the cards.
   */
  projectScope?: Pick<ProjectScope, 'ready'> | null;
  showInternalTab?: boolean;
  selectedSkills?: readonly SelectedSkill[];
  searchKeyword?: string;
  setSearchKeyword?: (keyword: string) => void;
  onSelectSkill: (skillId: string) => void;
  /** Asked before the skill square opens; true: the host has done something better. */
  onEmptyAction?: (tab: 'official') => boolean;
}

/**
 * One shared array for all defaults. A new [] at each render would rebuild the merged list, and
 * useGrowingList would jump back to the top.
 */
const NOTHING: never[] = [];

/** Lets the user choose one of the skills that are enabled. */
export function SkillOverlay(props: SkillOverlayProps) {
  const {
    variant = 'default',
    onClose,
    createdSkills = NOTHING,
    officialSkills = NOTHING,
    communitySkills = NOTHING,
    internalSkills = NOTHING,
    showInternalTab = false,
    onSelectSkill,
    onEmptyAction,
  } = props;
  const isEnglish = useAppLanguage() === 'en-US';
  const navigate = useNavigate();
  // The order matters: SkillSelectorList keeps the first of two skills with the same id, so one's
  // own wins over the official one.
  const skills = useMemo(
    () => [
      ...createdSkills,
      ...officialSkills,
      ...communitySkills,
      ...(showInternalTab ? internalSkills : NOTHING),
    ],
    [createdSkills, officialSkills, communitySkills, internalSkills, showInternalTab],
  );

  // When the host answers true, the overlay is neither closed nor left from here.
  const explore = () => {
    if (onEmptyAction?.('official')) return;
    onClose();
    void navigate('/skillSquare');
  };
  // Tracks the name in the current language, but passes on only the id.
  const select = (skill: Skill) => {
    trackEvent('chat.skill.select', { SkillName: skillName(skill, isEnglish) });
    onSelectSkill(skill.skillId);
  };

  if (variant !== 'composer') {
    return (
      <Suspense>
        <SkillSheet {...props} onSelect={select} onExplore={explore} />
      </Suspense>
    );
  }
  const { visible = false, inline, anchorRef, projectScope, disabled, globalLoading } = props;
  return (
    <ComposerSuggestionPopover
      title={translate('composer.skills')}
      visible={visible}
      onClose={onClose}
      inline={inline}
      anchorRef={anchorRef}
    >
      <SkillSelectorList
        skills={skills}
        selectedSkills={props.selectedSkills}
        keyword={props.searchKeyword}
        setKeyword={props.setSearchKeyword}
        loading={props.loading}
        error={props.error}
        onRetry={props.onRetry}
        onSelect={select}
        onClose={onClose}
        onExplore={projectScope ? undefined : explore}
        disabled={disabled || globalLoading || projectScope?.ready === false}
      />
    </ComposerSuggestionPopover>
  );
}
