import { Popup } from 'antd-mobile';
import { Fragment, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { highlightSkills } from '~/chat/composer/tags/highlightSkills';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { Skill } from '~/markets/skills/skillRecords';
import { ComposerIcon } from '../popover/ComposerIcon';
import { useGrowingList } from '../popover/useGrowingList';
import { useKeyboardLift } from '../popover/useKeyboardLift';
import { searchSkills } from './searchSkills';
import type { SkillOverlayProps } from './SkillOverlay';
import { skillDescription, skillName } from './skillTexts';
import './SkillSheet.css';

interface SkillSheetProps extends SkillOverlayProps {
  onSelect: (skill: Skill) => void;
  onExplore: () => void;
}

/** A skill in the list; the first one of its group carries the group's title. */
interface Row {
  skill: Skill;
  group: string;
  title?: string;
}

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
    return groups.flatMap(([group, skills = []]) =>
      searchSkills(skills, searchKeyword).map((skill, position) => ({
        skill,
        group,
        ...(position === 0 && { title: group }),
      })),
    );
  }, [createdSkills, officialSkills, communitySkills, internalSkills, showInternalTab, searchKeyword]);
}

function SkillGroups(props: SkillSheetProps) {
  const { globalLoading, selectedSkills = [], searchKeyword = '', setSearchKeyword, onSelect } = props;
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const query = searchKeyword.trim();
  const rows = useRows(props);
  const { shown, endRef } = useGrowingList(rows);
  const selectedIds = new Set(selectedSkills.map(({ skillId }) => skillId));
  const emptyText = query ? 'SkillDropdownEmptySearch' : 'SkillDropdownEmptyCreated';
  return (
    <>
      <input
        className="skill-overlay-search-input"
        type="search"
        enterKeyHint="search"
        placeholder={t('SkillSearchPlaceholder')}
        aria-label={t('SkillSearchPlaceholder')}
        value={searchKeyword}
        data-testid="skill-dropdown-search"
        onChange={(event) => setSearchKeyword?.(event.target.value)}
      />
      <div className="skill-overlay-list">
        {shown.map(({ skill, group, title }, position) => (
          <Fragment key={`${group}-${skill.skillId}`}>
            {title && position > 0 && <hr className="skill-overlay-divider" />}
            {title && <h3 className="skill-overlay-group-title">{t(title)}</h3>}
            <button
              type="button"
              className={`orvex-skill-card skill-overlay-item${selectedIds.has(skill.skillId) ? ' skill-overlay-item-active' : ''}`}
              aria-pressed={selectedIds.has(skill.skillId)}
              data-skill-id={skill.skillId}
              data-testid="skill-dropdown-item"
              onClick={() => globalLoading || onSelect(skill)}
            >
              <span className="skill-overlay-item-name">
                {highlightSkills(skillName(skill, isEnglish), query)}
              </span>
              <span className="skill-overlay-item-description">
                {highlightSkills(skillDescription(skill, isEnglish), query)}
              </span>
            </button>
          </Fragment>
        ))}
        <div ref={endRef} />
        {rows.length === 0 && (
          <div className="orvex-skill-empty orvex-skill-empty--below-create skill-overlay-empty">
            <span aria-hidden="true">✨</span>
            <strong>{t(`${emptyText}Title`)}</strong>
            <p>{t(`${emptyText}Desc`)}</p>
          </div>
        )}
      </div>
    </>
  );
}

/** The skills in groups, as a sheet of its own. */
export function SkillSheet(props: SkillSheetProps) {
  const { visible = false, onClose, loading, error, globalLoading, onRetry, onExplore } = props;
  const { t } = useTranslation();
  useKeyboardLift(visible);
  const close = () => onClose();
  return (
    <Popup
      className="skill-overlay"
      bodyClassName="orvex-skill-select-popup-body"
      visible={visible}
      onMaskClick={close}
      onClose={close}
      destroyOnClose
    >
      <header className="skill-overlay-header">
        <h2>{t('SkillLabel')}</h2>
        <button type="button" aria-label={t('sheet.close')} onClick={close}>
          <ComposerIcon name="close" />
        </button>
      </header>
      {error ? (
        <div className="skill-overlay-error" role="alert">
          <p>{t('SkillLoadFailed')}</p>
          <button type="button" disabled={loading || globalLoading} onClick={() => onRetry?.()}>
            {t('tryAgain')}
          </button>
        </div>
      ) : (
        <>
          {visible && <SkillGroups {...props} />}
          <button type="button" className="skill-overlay-manage-action" onClick={onExplore}>
            <ComposerIcon name="add" />
            {t('AddMoreSkills')}
          </button>
        </>
      )}
    </Popup>
  );
}
