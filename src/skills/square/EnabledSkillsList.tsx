import { useTranslation } from 'react-i18next';
import type { Skill } from '~/chat/skills/skillRecords';
import { skillDescription, skillName } from '~/chat/skills/skillTexts';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { NoSkills } from './NoSkills';
import { SkillSquareCard } from './SkillSquareCard';
import { useSkillSquare } from './SkillSquareContext';
import { ENABLED_GROUP_KEYS, TAB_TITLES } from './skillTabs';

/** What the user has switched on, by source. */
export function EnabledSkillsList() {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const { enabledState, isInternalUser, keyword, goToSkillDetail, syncSkillEnabledState } = useSkillSquare();
  const words = keyword.toLowerCase();
  const isFound = (skill: Skill) =>
    [skillName, skillDescription].some((text) => text(skill, isEnglish).toLowerCase().includes(words));
  const groups = ENABLED_GROUP_KEYS.filter((key) => key !== 'internal' || isInternalUser)
    .map((key) => ({ key, skills: enabledState.data?.[key].filter(isFound) ?? [] }))
    .filter(({ skills }) => skills.length > 0);
  return (
    <>
      {(groups.length === 0 || enabledState.status === 'failed') && (
        <LoadState
          of={enabledState}
          placeholder={<Placeholder kind="cards" count={4} />}
          failed={t('SkillLoadFailed')}
          empty={<NoSkills />}
        />
      )}
      {groups.map(({ key, skills }) => (
        <section key={key} className="orvex-skill-enabled-group">
          <h2>{`${t(TAB_TITLES[key])} (${skills.length})`}</h2>
          {skills.map((skill) => (
            <SkillSquareCard
              key={skill.skillId}
              skill={skill}
              fromTab="enabled"
              sourceTab={key}
              fromEnabledGroup={key}
              keyword={keyword}
              isEnglish={isEnglish}
              onOpen={goToSkillDetail}
              onSwitched={syncSkillEnabledState}
            />
          ))}
        </section>
      ))}
    </>
  );
}
