import { startTransition, useEffect, useMemo, useRef, useState } from 'react';
import { isBrokenOff } from '~/chat/engine/protocol/taskStates';
import { useAnswerPart, type AnswerRendererProps, type QuestionInfo } from '../tree/AnswerRenderer';
import { buildAnswerLinks } from './answer/buildAnswerLinks';
import { processAnswerText } from './answer/processAnswerText';
import { runningText, withoutHalf } from './answer/runningText';
import { stripDetailsBlocks } from './answer/stripDetailsBlocks';
import { EnhancedText } from './EnhancedText';
import type { NerList } from './entities/NerEntity';
import { useNerEntities } from './entities/useNerEntities';
import { SkillFeedback } from './SkillFeedback';
import type { ZoltCite } from './tracing/citationApi';
import './MarkdownContent.css';

interface MarkdownContentProps extends Partial<AnswerRendererProps> {
  /** In the order in which the pieces arrived. */
  text?: string | string[];
  /** "final" for what the agent says in the end. */
  type?: string;
  nerList?: NerList;
  /** What a trace of the file's sources has found. */
  citeList?: ZoltCite[];
  /** False for documents. */
  hasLineEnds?: boolean;
}

const noQuestion: QuestionInfo = {};

/** Explanations that unfold are left out of these answers. */
const CHAT_MODE_WITHOUT_DETAILS = '4';

function assemble(text: string | string[], chatMode?: string): string {
  if (typeof text === 'string') return text;
  return (chatMode === CHAT_MODE_WITHOUT_DETAILS ? stripDetailsBlocks(text) : text).join('');
}

/**
 * The end of a long answer changes every paragraph with a source. That may take several frames, in which the reader goes
 * on scrolling.
 */
function useIsWorking(isRunning: boolean): boolean {
  const [isFinished, setIsFinished] = useState(!isRunning);
  useEffect(() => startTransition(() => setIsFinished(!isRunning)), [isRunning]);
  return isRunning || !isFinished;
}

/**
 * The text of an answer. While it runs its citations are hidden; at its end they become links to the sources, and names
 * of securities links to their pages.
 */
export function MarkdownContent({
  text = '',
  type,
  nerList,
  citeList,
  hasLineEnds = true,
  taskState,
  _id,
  _state,
  _nerEligible = false,
  _questionInfo = noQuestion,
  _wasRunning,
}: MarkdownContentProps) {
  const { chatMode, itemContextId, questionIndexID } = _questionInfo;
  const isCut = isBrokenOff(taskState);
  const joined = useMemo(() => {
    const whole = assemble(text, chatMode);
    return isCut ? withoutHalf(whole) : whole;
  }, [text, chatMode, isCut]);
  const isWorking = useIsWorking(taskState === 'working' || !joined);

  const box = useRef<HTMLDivElement>(null);
  const entities = useNerEntities({
    text: joined,
    taskState,
    isEligible: _nerEligible,
    identity: JSON.stringify([itemContextId, questionIndexID, _id]),
    nerList,
    box,
  });
  const sourcesNode = useAnswerPart(_state, (state) =>
    isWorking ? undefined : state.children?.find(({ componentName }) => componentName === 'A2A.AnswerLinks'),
  );
  const links = useMemo(
    () => (isWorking ? null : buildAnswerLinks(sourcesNode?.properties ?? {}, questionIndexID)),
    [isWorking, sourcesNode, questionIndexID],
  );
  const [whileRunning] = useState(runningText);
  const processed = useMemo(() => {
    if (!links) return { text: whileRunning(joined), done: false };
    const { result, ...lists } = links;
    return processAnswerText({ text: joined, links: result, sources: lists, citeList, nerList: entities });
  }, [links, joined, citeList, entities, whileRunning]);

  if (!processed.text) return null;
  return (
    <>
      <div ref={box} className="chat-item-content-box">
        <EnhancedText
          text={processed.text}
          linkList={links?.result}
          questionIndexID={questionIndexID}
          itemContextId={itemContextId}
          isDone={processed.done}
          allowTextSelection
          hasLineEnds={hasLineEnds}
          _state={_state}
          _questionInfo={_questionInfo}
        />
      </div>
      {type === 'final' && !!_questionInfo.selectedSkillIds?.length && (
        <SkillFeedback
          _id={_id}
          _state={_state}
          _questionInfo={_questionInfo}
          _wasRunning={_wasRunning}
          taskState={taskState}
        />
      )}
    </>
  );
}
