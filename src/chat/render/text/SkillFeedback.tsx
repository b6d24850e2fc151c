import { Suspense } from 'react';
import { isTaskActive } from '~/chat/engine/protocol/taskStates';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { lazyComponent } from '~/ui/lazyComponent';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { type AnswerRendererProps, useAnswerPart } from '../tree/AnswerRenderer';

const SkillFeedbackBlock = lazyComponent(() =>
  import('~/chat/skills/answer/SkillFeedbackBlock').then((m) => m.SkillFeedbackBlock),
);

/** They stand where skills do, but are modes of the conversation. */
const MODE_SKILL_IDS = ['深度研究', '深度思考', 'zolt_deep_research', 'zolt_deep_reasoning'];

const lastTextId = ({ children = [] }: UIState) =>
  children
    .filter(
      ({ componentName, properties }) => componentName === 'A2A.Markdown' && properties?.type === 'final',
    )
    .at(-1)?.id;

/** Asks about an answer by a skill, once it has ended before the reader's eyes. An answer may have several texts. */
export function SkillFeedback({
  _id,
  _state,
  _questionInfo = {},
  _wasRunning,
  taskState,
}: Partial<AnswerRendererProps>) {
  const isLastText = useAnswerPart(_state, lastTextId) === _id;
  const { taskId, isLastQuestion, selectedSkillIds: [skillId] = [] } = _questionInfo;

  const isAsked = _wasRunning && !isTaskActive(taskState) && isLastText && isLastQuestion;
  if (!isAsked || !taskId || !skillId || MODE_SKILL_IDS.includes(skillId)) return null;
  return (
    <ErrorCatcher fallback={() => null}>
      <Suspense fallback={null}>
        <SkillFeedbackBlock taskId={taskId} skillId={skillId} _state={_state} _questionInfo={_questionInfo} />
      </Suspense>
    </ErrorCatcher>
  );
}
