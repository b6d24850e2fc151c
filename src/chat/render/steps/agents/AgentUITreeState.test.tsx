// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { testAnswer } from '../testAnswer';

const { draw, find, press, texts, until } = testAnswer();

/**
 * Builds a plain text node, the smallest child an agent's answer can have here.
 */
const text = (id: string, words: string) => ({
  id,
  componentName: 'A2A.Markdown',
  properties: { text: words },
});

it('shows an agent with its task and its own answer, but not the agents below it', async () => {
  const nested = {
    id: 'b',
    componentName: 'A2A.AgentUITreeState',
    children: [text('c', 'deeper')],
  };
  // One text that must stay and one agent that must go, each with its own words, so that a leak
  // would show in the content below.
  const state = { children: [text('a', 'my part'), nested] };
  const call = { id: 'k1', name: 'task', args: { title: 'Compare', role: 'Analyst' } };
  // Agent 'k1' finds its role and task in the call with that id. 'k2' matches no call, so it gets
  // the default role and no task line.
  await draw([
    ['ToolCall', call],
    ['AgentUITreeState', { agentId: 'k1', state }],
    ['AgentUITreeState', { agentId: 'k2', status: 'completed' }],
  ]);
  // The single notice comes from 'k1': the second agent has no state, so nothing is taken out of
  // it. The dot is also that of 'k1', which reports no status of its own.
  expect(texts('.agent-ui-tree-state__role')).toEqual(['Analyst', 'Task Specialist']);
  expect(texts('.agent-ui-tree-state__task-name')).toEqual(['Compare']);
  expect(texts('.agent-ui-tree-state__notice')).toHaveLength(1);
  expect(find('.agent-ui-tree-state__running-dot')).not.toBeNull();
  // The content isn't in the page until the agent is expanded.
  await press('.agent-ui-tree-state__toggle');
  await until(() => expect(texts('.agent-ui-tree-state__content')).toEqual(['my part']));
});
