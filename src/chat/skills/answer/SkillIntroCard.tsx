/*
 * Renders a skill's introduction as finished Markdown, or nothing when there is no text to show.
 */
import { MarkdownContent } from '~/chat/render/text/MarkdownContent';
import type { Skill } from '../skillRecords';
import './SkillIntroCard.css';

interface SkillIntroCardProps {
  skill?: Skill | null;
  isCN?: boolean;
  text?: string;
}

/** What a chosen skill can do, before the first question. */
export function SkillIntroCard({ skill, isCN = true, text = '' }: SkillIntroCardProps) {
  const { introCn, introEn } = skill ?? {};
  // A given text wins over the skill's own; an empty one counts as absent, so with isCN and only
  // introEn filled, introEn is shown.
  const intro = text || (isCN ? introCn || introEn : introEn || introCn);
  if (!intro) return null;
  return (
    <div className="skill-intro-card">
      <div className="skill-intro-card-inner">
        <MarkdownContent text={intro} taskState="completed" hasLineEnds={false} />
      </div>
    </div>
  );
}
