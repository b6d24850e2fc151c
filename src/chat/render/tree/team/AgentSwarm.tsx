/*
 * Frames agents that run in parallel under one header, with their number and a toggle, and hands
 * each agent to AnswerNode for drawing. Bee names are reserved here before the children render, so
 * that their order follows the team and not the drawing.
 */
import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isRunningStatus } from '~/chat/engine/protocol/taskStates';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { pressProps } from '~/ui/touch/pressProps';
import './AgentSwarm.css';
import { AnswerNode, type AnswerView } from '~/chat/render/tree/AnswerNode';
import { Icon } from '~/ui/icons/Icon';
import { LineIcon } from '~/ui/icons/LineIcon';
import { beeNameFor } from './beeNames';

/** A cell of a honeycomb. */
const HIVE = 'm12 1.8 8.9 5.1v10.2L12 22.2l-8.9-5.1v-10.2ZM12 7.5l3.9 2.3v4.5L12 16.5l-3.9-2.3V9.8Z';

interface AgentSwarmProps {
  agents: UINode[];
  view: AnswerView;
}

/**
 * An agent without an id gives "", for which beeNameFor answers with the first name and reserves
 * nothing.
 */
const agentIdOf = ({ properties }: UINode) => String(properties?.agentId ?? '');

/** Agents that work side by side. */
export const AgentSwarm = memo(function AgentSwarm({ agents, view }: AgentSwarmProps) {
  const { t } = useTranslation();
  // Starts open. Closing removes the agents from the tree, so state held inside them is lost.
  const [isOpen, setIsOpen] = useState(true);
  // Names are given out in the team's order, whichever agent is drawn first.
  agents.map(agentIdOf).forEach(beeNameFor);
  // Both have to run: an agent whose last report still says running stops counting once the task
  // itself has ended.
  const isRunning =
    isRunningStatus(view.taskState) && agents.some((agent) => isRunningStatus(agent.properties?.status));

  return (
    <section className={`agent-swarm${isRunning ? ' is-running' : ''}${isOpen ? ' is-open' : ''}`}>
      <div className="agent-swarm__header" aria-expanded={isOpen} {...pressProps(() => setIsOpen(!isOpen))}>
        <LineIcon path={HIVE} size={18} className="agent-swarm__icon" />
        <span className="agent-swarm__title">{t('a2a.agent_swarm.title')}</span>
        <span className="agent-swarm__count">
          {t('a2a.agent_swarm.parallel_tasks', { count: agents.length })}
        </span>
        <Icon name="next" className="agent-swarm__toggle" />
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
