/*
 * Draws one agent as a header that unfolds to the agent's own answer. A key ties the agent to the
 * tool call with the same id in the surrounding answer, and the arguments of that call supply its
 * role and task. The agent's state goes through withoutNestedAgents before A2AStateUI draws it; if
 * that took anything out, a notice says so, whether or not the agent is expanded.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { isRunningStatus } from '~/chat/engine/protocol/taskStates';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { A2AStateUI } from '~/chat/render/tree/A2AStateUI';
import { type AnswerRendererProps, useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { beeAvatarFor, beeNameFor } from '~/chat/render/tree/team/beeNames';
import { TeamAvatar } from '~/chat/render/tree/team/TeamAvatar';
import { stringOf } from '../readJson';
import { withoutNestedAgents } from './withoutNestedAgents';
import { Icon } from '~/ui/icons/Icon';
import './AgentUITreeState.css';

interface AgentUITreeStateProps extends AnswerRendererProps {
  /** The id of the tool call that set the agent to work. */
  agentId?: string;
  /** The agent's own answer. */
  state?: UIState;
  /** How far the agent itself has come. */
  status?: string;
}

/**
 * One shared object: a `{}` written as the default below would be new at each render, and the
 * useMemo on `state` would run every time.
 */
const NO_STATE: UIState = {};

/** One agent of a team: who it is, what it does, and its own answer. */
export function AgentUITreeState({
  id,
  agentId,
  state = NO_STATE,
  status,
  taskState,
  _state,
  _questionInfo,
  _isResubscribe,
  _isShareFlag,
  _chatMode,
  _referenceTaskState,
}: AgentUITreeStateProps) {
  const { t } = useTranslation();
  const [isExpanded, setIsExpanded] = useState(false);
  // With `||` an empty agentId also gives way to the node's id. The same key finds the call, the
  // name and the face, so these stay together.
  const key = agentId || id || '';
  // Looks through the direct children of the answer only, and takes the first match.
  const call = useAnswerPart(_state, ({ children }) =>
    children?.find((node) => node?.componentName === 'A2A.ToolCall' && node.properties?.id === key),
  );
  // An agent without a matching call is still shown: the role falls back to the translated
  // default, and the task line is left out along with its dot.
  const { title, role } = recordOf(call?.properties?.args);
  const task = stringOf(title);
  // Expanding the agent changes no state object, so the tree is kept as it is. `removed` counts
  // the topmost nested agents: one that sits inside a removed agent goes with it uncounted.
  const { tree, removed } = useMemo(() => withoutNestedAgents(state), [state]);
  // The name first: a new agent gets its face with it.
  const name = beeNameFor(key);
  // The toggle button has no handler of its own: its click, from the keyboard too, bubbles up to
  // the header, which does the switching. The dot needs both the whole answer and this agent to be
  // running, so it goes out when either ends.
  return (
    <div className="agent-ui-tree-state" data-agent-id={key}>
      <div className="agent-ui-tree-state__header" onClick={() => setIsExpanded(!isExpanded)}>
        <span className="agent-ui-tree-state__avatar">
          <TeamAvatar src={beeAvatarFor(key)} />
        </span>
        <div className="agent-ui-tree-state__header-info">
          <div className="agent-ui-tree-state__name-row">
            <span className="agent-ui-tree-state__bee-name">{name}</span>
            <span className="agent-ui-tree-state__role">
              {stringOf(role) || t('a2a.team_collaboration.default_role')}
            </span>
          </div>
          {task && (
            <div className="agent-ui-tree-state__task-name">
              {isRunningStatus(taskState) && isRunningStatus(status) && (
                <span className="agent-ui-tree-state__running-dot" />
              )}
              <span className="agent-ui-tree-state__task-text">{task}</span>
            </div>
          )}
        </div>
        <button
          type="button"
          className={`agent-ui-tree-state__toggle${isExpanded ? ' expanded' : ''}`}
          aria-expanded={isExpanded}
          aria-label={t(isExpanded ? 'a2a.steps.hide' : 'a2a.steps.show')}
        >
          <Icon name="next" className="agent-ui-tree-state__arrow" />
        </button>
      </div>
      {removed > 0 && (
        <p className="agent-ui-tree-state__notice">{t('a2a.agent_ui_tree_state.nested_filtered')}</p>
      )}
      {isExpanded && (
        <div className="agent-ui-tree-state__content">
          <div className="agent-ui-tree-state__content-inner">
            <A2AStateUI
              state={tree}
              taskState={taskState}
              _questionInfo={_questionInfo}
              _isResubscribe={_isResubscribe}
              _isShareFlag={_isShareFlag}
              _chatMode={_chatMode}
              _referenceTaskState={_referenceTaskState}
            />
          </div>
        </div>
      )}
    </div>
  );
}
