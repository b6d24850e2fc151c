import { isRunningStatus } from '~/chat/engine/protocol/taskStates';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { translate } from '~/i18n/translate';
import { beeAvatarFor, beeNameFor } from './beeNames';
import { nodeText } from '~/chat/render/tree/nodeText';

/** "stopped": the whole task ended, and this part of it is missing. */
export type TeamProgress = 'done' | 'active' | 'pending' | 'stopped';

interface TeamMember {
  id: string;
  agentId?: string;
  /** What the agent was asked to do. */
  name: string;
  isDone: boolean;
  isActive: boolean;
  role: string;
  deliverables: string;
  beeName: string;
  beeAvatar: string;
}

/** Travels to the host's sheet as plain data. */
export interface TeamCollaborationViewModel {
  agentDetails: TeamMember[];
  stats: {
    teamSize: number;
    skillsUsed: number;
    toolsUsed: number;
    deliverables: number;
    completedCount: number;
  };
  /** The coordinator is done when everybody is. */
  orvexDone: boolean;
  /** The task ended without success: what isn't done stays so. */
  isStopped: boolean;
}

interface ToolCallProperties {
  id?: string;
  name?: string;
  status?: string;
  args?: { title?: string; role?: string; deliverables?: string; todos?: { status?: string }[] };
}

interface AgentProperties {
  agentId?: string;
  state?: UIState;
}

const agentOf = (node: UINode): AgentProperties => node.properties ?? {};
const callOf = (node?: UINode): ToolCallProperties => node?.properties ?? {};

const nodesOf = (state: UIState | undefined, componentName: string): UINode[] =>
  state?.children?.filter((node) => node?.componentName === componentName) ?? [];

/** The tool calls that set the agents to work; the last report of each counts. */
export function launchingCalls(agents: UINode[], root: UIState): UINode[] {
  const ids = new Set(agents.map((agent) => agentOf(agent).agentId));
  const calls = nodesOf(root, 'A2A.ToolCall').filter((call) => ids.has(callOf(call).id));
  return Array.from(new Map(calls.map((call) => [callOf(call).id, call])).values());
}

const SUCCESS = ['completed', 'success', 'succeeded', 'done'];

/** What a task leaves open is done with it, but only if the task succeeded. */
function outcomeOf(taskState = ''): 'running' | 'done' | 'stopped' {
  if (isRunningStatus(taskState) && taskState !== 'rejected') return 'running';
  return SUCCESS.includes(taskState.trim().toLowerCase()) ? 'done' : 'stopped';
}

function progressOf({ status }: ToolCallProperties, taskState?: string): TeamProgress {
  if (status === 'done' || status === 'completed') return 'done';
  const outcome = outcomeOf(taskState);
  if (outcome !== 'running') return outcome;
  return status?.trim() && isRunningStatus(status) ? 'active' : 'pending';
}

const taskNameOf = ({ args, name }: ToolCallProperties): string =>
  args?.title || name || translate('a2a.agent_swarm.unknown_task');

export interface TeamRow {
  id: string;
  agentId?: string;
  name: string;
  status: TeamProgress;
  /** Per cent. */
  progress: number;
  toolCallsCount: number;
}

/** The agent reports its plan anew at every change. */
function planProgress(toolCalls: UINode[]): number {
  const plans = toolCalls.map(callOf).filter(({ name }) => name === 'write_todos');
  const todos = plans[plans.length - 1]?.args?.todos ?? [];
  if (!todos.length) return 0;
  return Math.floor((todos.filter(({ status }) => status === 'completed').length / todos.length) * 100);
}

function withCalls(agents: UINode[], root: UIState) {
  const byId = new Map(launchingCalls(agents, root).map((node) => [callOf(node).id, callOf(node)]));
  return agents.map((node) => {
    const { agentId, state } = agentOf(node);
    return { id: node.id, agentId, state, call: (agentId && byId.get(agentId)) || {} };
  });
}

export const teamRows = (agents: UINode[], root: UIState, taskState?: string): TeamRow[] =>
  withCalls(agents, root).map(({ id, agentId, state, call }) => {
    const status = progressOf(call, taskState);
    const toolCalls = nodesOf(state, 'A2A.ToolCall');
    return {
      id,
      agentId,
      name: taskNameOf(call),
      status,
      progress: status === 'done' ? 100 : planProgress(toolCalls),
      toolCallsCount: toolCalls.length,
    };
  });

/** Every agent plans and searches: that is no skill. */
const COMMON_TOOLS = ['write_todos', 'data_search_tool'];
const LEAST_SKILLS = 2;
const FILE_LINK = /\[[^\]]*\]\([^)]*\)/g;

export function teamCollaborationModel(
  agents: UINode[] = [],
  root: UIState = {},
  taskState?: string,
): TeamCollaborationViewModel {
  const agentDetails = withCalls(agents, root).map(({ id, agentId, call }): TeamMember => {
    const progress = progressOf(call, taskState);
    return {
      id,
      agentId,
      name: taskNameOf(call),
      isDone: progress === 'done',
      isActive: progress === 'active',
      role: call.args?.role || translate('a2a.team_collaboration.default_role'),
      deliverables: call.args?.deliverables || '',
      // The name first: a new agent gets its face with it.
      beeName: beeNameFor(agentId),
      beeAvatar: beeAvatarFor(agentId),
    };
  });
  const states = agents.map((agent) => agentOf(agent).state);
  const toolNames = states
    .flatMap((state) => nodesOf(state, 'A2A.ToolCall'))
    .map((call) => callOf(call).name);
  const texts = states.flatMap((state) => nodesOf(state, 'A2A.Markdown')).map(nodeText);
  const skills = new Set(toolNames.filter((name) => name && !COMMON_TOOLS.includes(name)));
  const done = agentDetails.filter(({ isDone }) => isDone).length;
  const isStopped = outcomeOf(taskState) === 'stopped';
  const orvexDone = done === agentDetails.length && !isStopped;
  return {
    agentDetails,
    stats: {
      teamSize: agents.length + 1,
      skillsUsed: Math.max(skills.size, LEAST_SKILLS),
      toolsUsed: toolNames.length,
      deliverables: texts.reduce((count, text) => count + (text.match(FILE_LINK)?.length ?? 0), 0),
      completedCount: done + (orvexDone ? 1 : 0),
    },
    orvexDone,
    isStopped,
  };
}
