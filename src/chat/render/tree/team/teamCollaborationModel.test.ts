/*
 * Checks how a team's rows, statistics and names follow from the nodes of an answer. Small
 * builders make the tool calls, agents and plans. The bee names live in a map of the module, so
 * the tests share it, and the last one relies on the earlier ones having run in this order.
 */
import { beforeAll, expect, it } from 'vitest';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { initTranslations } from '~/i18n/translate';
import { beeAvatarFor, beeNameFor, DEFAULT_BEE_AVATAR } from './beeNames';
import { teamCollaborationModel, teamRows } from './teamCollaborationModel';

beforeAll(() => void initTranslations('en-US'));

/**
 * The id is made from the properties, so two calls with equal properties also share an id.
 */
const toolCall = (properties: UINode['properties']): UINode => ({
  id: JSON.stringify(properties),
  componentName: 'A2A.ToolCall',
  properties,
});
const agent = (agentId: string, children: UINode[] = []): UINode => ({
  id: `node-${agentId}`,
  componentName: 'A2A.AgentUITreeState',
  properties: { agentId, state: { children } },
});
const plan = (...statuses: string[]) =>
  toolCall({ name: 'write_todos', args: { todos: statuses.map((status) => ({ status })) } });

// Each case gives the report on the agent, the state of the task, and the name, status and
// progress expected of its row.
it.each([
  ['an agent that nobody has reported', undefined, 'working', ['Unknown Task', 'pending', 33]],
  ['a running one', { status: 'running', args: { title: 'Compare' } }, 'working', ['Compare', 'active', 33]],
  ['one that is done', { status: 'done', name: 'task' }, 'working', ['task', 'done', 100]],
  [
    'every one once the task is over',
    { status: 'running', name: 'task' },
    'completed',
    ['task', 'done', 100],
  ],
  ['one that a failure cut short', { status: 'running', name: 'task' }, 'failed', ['task', 'stopped', 33]],
])('shows %s', (_name, call, taskState, [name, status, progress]) => {
  // Only the latest plan counts: one of its three steps is completed, which gives 33. Both plans
  // together would give one of four, or 25. They still count as two tool calls.
  const agents = [agent('a', [plan('pending'), plan('completed', 'in_progress', 'pending')])];
  const root = { children: call && [toolCall({ id: 'a', ...call })] };
  expect(teamRows(agents, root, taskState)).toEqual([
    { id: 'node-a', agentId: 'a', name, status, progress, toolCallsCount: 2 },
  ]);
});

it('counts what the team has used and made', () => {
  // The second link is split across two pieces of text, so it is found only if they are joined
  // first.
  const report: UINode = {
    id: 'm',
    componentName: 'A2A.Markdown',
    properties: { text: ['[one](project/a.csv) and [tw', 'o](project/b.csv)'] },
  };
  const agents = [agent('a', [plan(), toolCall({ name: 'bash_tool' }), report]), agent('b')];
  // Both reports concern the same agent, and the later one holds, which makes that agent the
  // single completed member.
  const reports = ['running', 'done'].map((status) => toolCall({ id: 'a', status }));
  const { stats, orvexDone } = teamCollaborationModel(agents, { children: reports }, 'working');
  expect(stats).toEqual({ teamSize: 3, skillsUsed: 2, toolsUsed: 2, deliverables: 2, completedCount: 1 });
  expect(orvexDone).toBe(false);
  expect(teamCollaborationModel(agents, {}, 'completed').stats.completedCount).toBe(3);
  expect(teamCollaborationModel(agents, {}, 'failed').stats.completedCount).toBe(0);
});

it('names agents in turn and for good', () => {
  // Asking for a face reserves nothing, so "new" takes no place in the order below.
  expect(beeAvatarFor('new')).toBe(DEFAULT_BEE_AVATAR);
  // "a" and "b" have theirs from the team above.
  const names = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j', 'a'].map(beeNameFor);
  // There are nine names, so the tenth agent, "j", starts over with Honey; the final "a" gets its
  // old name again.
  expect(names).toEqual(
    'Honey Sweetie Buzzie Honeybee DooDoo Bumble JarJar BeeBee Sugar Honey Honey'.split(' '),
  );
  // There are five faces: "f" is sixth and wears the first one again.
  expect(beeAvatarFor('f')).toBe(beeAvatarFor('a'));
  expect(beeAvatarFor('b')).not.toBe(beeAvatarFor('a'));
});
