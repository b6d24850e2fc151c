import { useTranslation } from 'react-i18next';
import type { Skill } from '~/chat/skills/skillRecords';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { Placeholder } from '~/ui/load/Placeholder';
import type { Pages } from '~/ui/load/usePages';
import { NoSkills } from './NoSkills';
import { SkillSquareCard } from './SkillSquareCard';
import { useSkillSquare } from './SkillSquareContext';
import type { SkillGroupKey } from './skillTabs';

interface SkillPagesProps {
  of: Pages<Skill>;
  source: SkillGroupKey;
}

/** All skills of one source, page by page. */
export function SkillPages({ of, source }: SkillPagesProps) {
  const { t } = useTranslation();
  const { keyword, goToSkillDetail, syncSkillEnabledState } = useSkillSquare();
  const isEnglish = useAppLanguage() === 'en-US';
  return (
    <>
      {of.data?.map((skill) => (
        <SkillSquareCard
          key={skill.skillId}
          skill={skill}
          fromTab={source}
          sourceTab={source}
          keyword={keyword}
          isEnglish={isEnglish}
          onOpen={goToSkillDetail}
          onSwitched={syncSkillEnabledState}
        />
      ))}
      <PagesEnd
        of={of}
        placeholder={<Placeholder kind="cards" count={4} />}
        failed={t('SkillLoadFailed')}
        empty={<NoSkills />}
      />
    </>
  );
}
