import { useMemo } from 'react';
import type { AnswerStateRef, QuestionInfo } from '../tree/AnswerRenderer';
import { MarkdownText } from './elements/MarkdownText';
import { TextScopeContext } from './elements/TextScope';
import './EnhancedText.css';

export interface EnhancedTextProps {
  /** Markdown. */
  text?: string;
  question?: string;
  questionIndexID?: string | number;
  itemContextId?: string;
  /** Nothing more will come. */
  isDone?: boolean;
  allowTextSelection?: boolean;
  _state?: AnswerStateRef;
  _questionInfo?: QuestionInfo;
}

const noQuestion: QuestionInfo = {};

/** The text of answers and documents, with what can be tapped in it. */
export function EnhancedText({
  text = '',
  itemContextId = '',
  isDone = false,
  allowTextSelection = false,
  _questionInfo = noQuestion,
}: EnhancedTextProps) {
  const fileScopeId = String(
    _questionInfo.resourceRepoId ||
      itemContextId ||
      _questionInfo.itemContextId ||
      _questionInfo.contextId ||
      '',
  ).trim();
  const scope = useMemo(() => ({ isDone, itemContextId, fileScopeId }), [isDone, itemContextId, fileScopeId]);
  return (
    <div className={`enhanced-text-wrapper${allowTextSelection ? ' selectable' : ''}`}>
      <TextScopeContext value={scope}>
        <MarkdownText text={text} />
      </TextScopeContext>
    </div>
  );
}
