import { QuestionTagText } from '~/chat/render/tree/question/QuestionTagText';
import type { TagSegment } from '~/chat/tags/codec/TagSegment';
import { TestCard } from '../TestCard';
import './TagLabPage.css';

interface Words {
  title: string;
  description?: string;
  /** Shown while there is nothing else. */
  empty?: string;
}

interface TagOutputProps {
  segments: readonly TagSegment[];
  /** As it would travel to the agent. */
  text: string;
  words: Record<'structure' | 'text' | 'bubble', Words>;
}

/** What a message box has made of its text, in three forms. */
export const TagOutput = ({ segments, text, words: { structure, text: plain, bubble } }: TagOutputProps) => (
  <>
    <TestCard title={structure.title} description={structure.description}>
      <pre className="tag-lab__output">{JSON.stringify(segments, null, 2)}</pre>
    </TestCard>
    <TestCard title={plain.title}>
      <p className="tag-lab__output">{text || plain.empty}</p>
    </TestCard>
    <TestCard title={bubble.title}>
      <div className="tag-lab__bubble">{text ? <QuestionTagText text={text} /> : bubble.empty}</div>
    </TestCard>
  </>
);
