import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isRunningStatus } from '~/chat/engine/protocol/taskStates';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { pressProps } from '~/ui/touch/pressProps';
import './AgentSwarm.css';
import { AnswerNode, type AnswerView } from '~/chat/render/tree/AnswerNode';
import { beeNameFor } from './beeNames';

interface AgentSwarmProps {
  agents: UINode[];
  view: AnswerView;
}

const agentIdOf = ({ properties }: UINode) => String(properties?.agentId ?? '');

/** Agents that work side by side. */
export const AgentSwarm = memo(function AgentSwarm({ agents, view }: AgentSwarmProps) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(true);
  // Names are given out in the team's order, whichever agent is drawn first.
  agents.map(agentIdOf).forEach(beeNameFor);
  const isRunning =
    isRunningStatus(view.taskState) && agents.some((agent) => isRunningStatus(agent.properties?.status));

  return (
    <section className={`agent-swarm${isRunning ? ' is-running' : ''}${isOpen ? ' is-open' : ''}`}>
      <div className="agent-swarm__header" aria-expanded={isOpen} {...pressProps(() => setIsOpen(!isOpen))}>
        <svg className="agent-swarm__icon" viewBox="0 0 20 20" aria-hidden="true" focusable="false">
          <path d="m10 1.5 7.4 4.25v8.5L10 18.5l-7.4-4.25v-8.5ZM10 6.25l3.25 1.88v3.74L10 13.75l-3.25-1.88V8.13Z" />
        </svg>
        <span className="agent-swarm__title">{t('a2a.agent_swarm.title')}</span>
        <span className="agent-swarm__count">
          {t('a2a.agent_swarm.parallel_tasks', { count: agents.length })}
        </span>
        <span className="agent-swarm__toggle" aria-hidden="true">
          ›
        </span>
      </div>
      {isOpen && (
        <div className="agent-swarm__agents">
          {agents.map((agent) => (
            <AnswerNode key={agent.id || agentIdOf(agent)} node={agent} view={view} nerEligible={false} />
          ))}
        </div>
      )}
    </section>
  );
});
