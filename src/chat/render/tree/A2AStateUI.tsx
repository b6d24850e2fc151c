import { memo, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { AnswerFooterContext } from '~/chat/engine/item/answerContexts';
import { isBrokenOff, isSettledAnswerState, isTaskActive } from '~/chat/engine/protocol/taskStates';
import type { UIState } from '~/chat/engine/protocol/UIState';
import type { AnswerEvents } from '~/chat/engine/item/useAnswerEvents';
import './A2AStateUI.css';
import { AgentSwarm } from './team/AgentSwarm';
import { type AnswerEntry, answerLayout, entryKey } from './answerItems';
import { AnswerErrorBoundary } from './AnswerErrorBoundary';
import { AnswerNode, type AnswerView } from './AnswerNode';
import { preloadRenderers } from './answerRegistry';
import type { QuestionInfo } from './AnswerRenderer';
import { ExecutionProcess } from './ExecutionProcess';
import { launchingCalls } from './team/teamCollaborationModel';
import { TeamOverviewCard } from './team/TeamOverviewCard';
import { BrokenAnswer } from './parts/BrokenAnswer';
import { TextLoading } from './parts/TextLoading';
import { useAnswerState } from './useAnswerState';
import { useSameWhileEqual } from './useSameWhileEqual';
import { useSkillNews } from './useSkillNews';

interface A2AStateUIProps {
  state?: UIState;
  taskState?: string;
  connectionState?: string;
  /** Handlers by component name; trees within the answer get none. */
  events?: Partial<AnswerEvents>;
  _questionInfo?: QuestionInfo;
  _isResubscribe?: boolean;
  _isShareFlag?: boolean;
  _chatMode?: string;
  _referenceTaskState?: string | null;
}

const NO_STATE: UIState = {};
const NO_EVENTS: Partial<AnswerEvents> = {};
const NO_QUESTION: QuestionInfo = {};

function AnswerTree({
  state = NO_STATE,
  taskState,
  connectionState = '',
  events = NO_EVENTS,
  _questionInfo = NO_QUESTION,
  _isResubscribe = false,
  _isShareFlag = false,
  _chatMode = FLOW_TYPE_MAP.DEFAULT,
  _referenceTaskState = null,
}: A2AStateUIProps) {
  const { t } = useTranslation();
  const { tree, answer } = useAnswerState(state);
  const layout = useMemo(() => answerLayout(tree), [tree]);
  const question = useSameWhileEqual(_questionInfo);
  const footer = useContext(AnswerFooterContext);
  useEffect(preloadRenderers, []);
  useSkillNews(tree, taskState);
  const isRunning = isTaskActive(taskState);
  const [wasRunning, setWasRunning] = useState(isRunning);
  if (isRunning && !wasRunning) setWasRunning(true);

  const view = useMemo(
    (): AnswerView => ({
      context: {
        _state: answer,
        _questionInfo: question,
        _isResubscribe,
        _isShareFlag,
        _chatMode,
        _referenceTaskState,
        _wasRunning: wasRunning,
      },
      taskState,
      events,
    }),
    [
      answer,
      question,
      _isResubscribe,
      _isShareFlag,
      _chatMode,
      _referenceTaskState,
      wasRunning,
      taskState,
      events,
    ],
  );

  const agents = useSameWhileEqual(layout.agents);
  const calls = useSameWhileEqual(launchingCalls(agents, tree));
  const launches = useMemo(() => ({ children: calls }), [calls]);

  if (tree.children?.length === 0) return null;
  const { process, answerTexts, lastFooterId } = layout;

  const reset = events['A2A.ResetQuestion'];
  /** Agents, too, offer to ask again, some of them twice: here it is offered once, under whatever else there is. */
  const isBroken = !!reset && isBrokenOff(taskState);

  const draw = (entry: AnswerEntry, position: number): ReactNode => {
    const key = entryKey(entry, position);
    const { node } = entry;
    if (isBroken && node?.componentName === 'A2A.ResetQuestion') return null;
    if (!node) return <AgentSwarm key={key} agents={entry.agents} view={view} />;
    const drawn = <AnswerNode key={key} node={node} view={view} nerEligible={answerTexts.has(node)} />;
    if (node.componentName !== 'A2A.Feedback' || node.id !== lastFooterId) return drawn;
    return (
      <AnswerFooterContext key={key} value={footer}>
        {drawn}
      </AnswerFooterContext>
    );
  };

  const isEnded = ['interrupted', 'ended'].includes(connectionState) || isSettledAnswerState(taskState);

  return (
    // Of several footers only the last one may speak for the answer.
    <AnswerFooterContext value={null}>
      {agents.length > 0 && (
        <TeamOverviewCard allAgents={agents} rootUiState={launches} taskState={taskState} />
      )}
      {process.length > 0 && <ExecutionProcess key={_chatMode} entries={process} view={view} />}
      {layout.answer.map(draw)}
      {layout.isEmpty && !isEnded && <TextLoading text={t('Thinking2')} />}
      {agents.length > 0 && taskState === 'failed' && (
        <p className="answer-broken is-failed">{t('a2a.agent_swarm.task_failed')}</p>
      )}
      {isBroken && (
        <BrokenAnswer
          isStopped={!!taskState?.startsWith('cancel')}
          isExplained={agents.length > 0 && taskState === 'failed'}
          onReset={reset.onReset}
          _questionInfo={question}
        />
      )}
    </AnswerFooterContext>
  );
}

/** Whatever an agent sends, the rest of the conversation stays readable. */
export const A2AStateUI = memo(function A2AStateUI(props: A2AStateUIProps) {
  return (
    <AnswerErrorBoundary node={props.state}>
      <AnswerTree {...props} />
    </AnswerErrorBoundary>
  );
});
