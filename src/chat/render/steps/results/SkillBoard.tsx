import { useTranslation } from 'react-i18next';
import type { SkillMeta } from '../toolCall/ToolCallProps';
import './SkillBoard.css';

/** What a skill that an agent writes is called, and what it does. `lang` is "CHS" for Chinese. */
export function SkillBoard({ skill, lang }: { skill: SkillMeta; lang: string }) {
  const { t } = useTranslation();
  const { name_cn: zh, name_en: en, description = '' } = skill;
  return (
    <div className="skill-meta-board">
      <h3 className="skill-meta-board-title">{lang === 'CHS' ? zh || en : en || zh}</h3>
      <p className="skill-meta-board-desc">
        {t('SkillDescription')}: {description.replace(/\(project\)/g, '')}
      </p>
    </div>
  );
}
