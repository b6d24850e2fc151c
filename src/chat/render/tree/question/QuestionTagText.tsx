/*
 * Turns the segments of a question into text and chips, in their order. A caller that has parsed
 * the text already passes the segments, and the text is then ignored.
 */
import { parseQuestionSegments, type QuestionSegment } from '~/chat/tags/codec/parseQuestionSegments';
import { SkillTag } from '~/chat/tags/SkillTag';
import { StockTag } from '~/chat/tags/StockTag';

interface QuestionTagTextProps {
  text?: string;
  /** The text, read already. */
  segments?: QuestionSegment[];
  hideSkillTags?: boolean;
}

/** A question with the skills and securities that it names as chips. */
export function QuestionTagText({ text, segments, hideSkillTags = false }: QuestionTagTextProps) {
  // Positions serve as keys, which suits chips that hold their place in the text.
  return (segments ?? parseQuestionSegments(text)).map((segment, position) => {
    if (segment.type === 'text') return segment.text;
    if (segment.type === 'stock') return <StockTag key={position} stock={segment.stock} />;
    if (hideSkillTags) return null;
    return (
      <span key={position} className="question-inline-skill-tag">
        <SkillTag skill={segment.skill} />
      </span>
    );
  });
}
