/*
 * Shows the skills in titled groups on a sheet of their own, with a search field above and a
 * button for adding more below. The groups are flattened into one array of rows, because
 * useGrowingList draws a single list bit by bit. Titles therefore travel on the rows, and dividers
 * are drawn from them. A load error replaces both the list and the button with a panel for trying
 * again.
 */
import { Fragment, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { Skill } from '~/chat/skills/skillRecords';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';
import { OverlaySearch, OverlaySheet } from '../popover/OverlaySheet';
import { useGrowingList } from '../popover/useGrowingList';
import { searchSkills } from './searchSkills';
import { SkillCard } from './SkillCard';
import type { SkillOverlayProps } from './SkillOverlay';

interface SkillSheetProps extends SkillOverlayProps {
  onSelect: (skill: Skill) => void;
  onExplore: () => void;
}

/** A skill in the list; the first one of its group carries the group's title. */
interface Row {
  skill: Skill;
  /**
   * Translation key of the group's title, and part of the row's React key.
   */
  group: string;
  title?: string;
}

/**
 * Filters each group by itself, then joins them in a fixed order. The memo keeps the array the
 * same between renders, as useGrowingList needs in order not to start over.
 */
function useRows(props: SkillOverlayProps): Row[] {
  const { createdSkills, officialSkills, communitySkills, internalSkills, showInternalTab } = props;
  const { searchKeyword = '' } = props;
  return useMemo(() => {
    const groups: [title: string, skills: readonly Skill[] | undefined][] = [
      ['SkillGroupCreated', createdSkills],
      ['SkillGroupOfficial', officialSkills],
      ['SkillGroupCommunity', communitySkills],
      ['SkillGroupInternal', showInternalTab ? internalSkills : undefined],
    ];
    // The title goes to the first match and not to the first skill, so a group without matches
    // vanishes along with its title. If nothing of one's own matches but two official skills do,
    // the rows are those two, and the first carries SkillGroupOfficial.
    return groups.flatMap(([group, skills = []]) =>
      searchSkills(skills, searchKeyword).map((skill, position) => ({
        skill,
        group,
        ...(position === 0 && { title: group }),
      })),
    );
  }, [createdSkills, officialSkills, communitySkills, internalSkills, showInternalTab, searchKeyword]);
}

/**
 * Mounted only while the sheet is visible, so each opening starts again with the first rows.
 */
function SkillGroups(props: SkillSheetProps) {
  const { globalLoading, selectedSkills = [], searchKeyword = '', setSearchKeyword, onSelect } = props;
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const query = searchKeyword.trim();
  const rows = useRows(props);
  const { shown, endRef } = useGrowingList(rows);
  const selectedIds = new Set(selectedSkills.map(({ skillId }) => skillId));
  // Only the stem of two translation keys: a search without matches ends up at
  // SkillDropdownEmptySearchTitle and SkillDropdownEmptySearchDesc.
  const emptyText = query ? 'SkillDropdownEmptySearch' : 'SkillDropdownEmptyCreated';
  return (
    <>
      <OverlaySearch
        kind="skill"
        label={t('SkillSearchPlaceholder')}
        keyword={searchKeyword}
        setKeyword={setSearchKeyword}
      />
      <div className="overlay-sheet-list">
        {shown.map(({ skill, group, title }, position) => {
          const isSelected = selectedIds.has(skill.skillId);
          // Duplicates are not removed across groups here, so the same skill may stand in two of
          // them; the group in the key tells the two rows apart. The divider is left out at
          // position 0, where no group comes before.
          return (
            <Fragment key={`${group}-${skill.skillId}`}>
              {title && position > 0 && <hr className="skill-overlay-divider" />}
              {title && <h3 className="skill-overlay-group-title">{t(title)}</h3>}
              <SkillCard
                className={`orvex-skill-card skill-overlay-item${isSelected ? ' skill-overlay-item-active' : ''}`}
                skill={skill}
                keyword={query}
                isSelected={isSelected}
                disabled={globalLoading}
                isEnglish={isEnglish}
                onSelect={onSelect}
              />
            </Fragment>
          );
        })}
        <div ref={endRef} />
        {rows.length === 0 && (
          <div className="orvex-skill-empty orvex-skill-empty--below-create skill-overlay-empty">
            <StatusPanel picture="✨" title={t(`${emptyText}Title`)} text={t(`${emptyText}Desc`)} />
          </div>
        )}
      </div>
    </>
  );
}

/** The skills in groups, as a sheet of its own. */
export function SkillSheet(props: SkillSheetProps) {
  // While loading or globalLoading is set, trying again is disabled, which keeps a second attempt
  // from starting during the first.
  const { visible = false, onClose, loading, error, globalLoading, onRetry, onExplore } = props;
  const { t } = useTranslation();
  return (
    <OverlaySheet kind="skill" visible={visible} title={t('SkillLabel')} onClose={() => onClose()}>
      {error ? (
        <StatusPanel
          role="alert"
          title={t('SkillLoadFailed')}
          actions={[
            { label: t('tryAgain'), onClick: () => onRetry?.(), isDisabled: !!loading || !!globalLoading },
          ]}
        />
      ) : (
        <>
          {visible && <SkillGroups {...props} />}
          <button type="button" className="skill-overlay-manage-action" onClick={onExplore}>
            <Icon name="add" />
            {t('AddMoreSkills')}
          </button>
        </>
      )}
    </OverlaySheet>
  );
}
