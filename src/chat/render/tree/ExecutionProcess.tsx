import { useDeferredValue, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector, useStore } from 'react-redux';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { AgentSwarm } from './team/AgentSwarm';
import { type AnswerEntry, entryKey } from './answerItems';
import { AnswerNode, type AnswerView } from './AnswerNode';
import { a2aComponentRegistry } from './answerRegistry';
import { ThinkingCollapse } from './ThinkingCollapse';
import './ExecutionProcess.css';

interface ExecutionProcessProps {
  entries: AnswerEntry[];
  view: AnswerView;
}

/** How the agent came to its answer: closed, unless the reader opens it or the answer is being shared. */
export function ExecutionProcess({ entries, view }: ExecutionProcessProps) {
  const { t } = useTranslation();
  const store = useStore<ConversationState>();
  const [isOpened, setIsOpened] = useState(false);
  // A long conversation opens hundreds at once: the choice of rounds shows before them.
  const isShared = useDeferredValue(useSelector(({ a2a }: ConversationState) => a2a.isShareFlag));
  const isExpanded = isOpened || isShared;
  /** Most readers never look: steps are drawn at the first opening, or for a result that lies open, and then stay. */
  const [isDrawn, setIsDrawn] = useState(() => store.getState().a2a.artifactsObj.noteId !== '');
  if (isExpanded && !isDrawn) setIsDrawn(true);

  const toggle = () => {
    trackChatActionIfEnabled('processToggle', { status: isExpanded ? '关闭' : '开启' });
    setIsOpened((opened) => !opened);
  };

  const steps = entries.filter(({ node }) => !node || a2aComponentRegistry[node.componentName]);
  if (!steps.length) return null;
  return (
    <ThinkingCollapse
      className="thinking-process-collapse"
      header={t('execution_process')}
      isExpanded={isExpanded}
      onToggle={toggle}
    >
      {isDrawn &&
        steps.map((entry, position) => (
          <div key={entryKey(entry, position)} className="process-step">
            <div className="process-step__content">
              {entry.node ? (
                <AnswerNode node={entry.node} view={view} />
              ) : (
                <AgentSwarm agents={entry.agents} view={view} />
              )}
            </div>
          </div>
        ))}
    </ThinkingCollapse>
  );
}
