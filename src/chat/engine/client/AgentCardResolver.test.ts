import { afterEach, expect, it, vi } from 'vitest';
import { getClientFromAgentCardUrl } from './AgentCardResolver';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

function agentAnswers(body: string, init?: ResponseInit) {
  const fetchMock = vi.fn(async (_url: string, _init: RequestInit) => new Response(body, init));
  vi.stubGlobal('fetch', fetchMock);
  vi.spyOn(console, 'error').mockReturnValue();
  return fetchMock;
}

it('builds the client that an agent describes', async () => {
  const fetchMock = agentAnswers('{"url":"https://agent.example/a2a"}');
  const client = await getClientFromAgentCardUrl({ baseUrl: 'https://agent.example/', businessCode: 5 });
  expect(fetchMock.mock.calls[0][0]).toBe('https://agent.example/.well-known/agent.json');
  expect(client.getRequestUrl()).toBe('https://agent.example/a2a?businessCode=5');
});

it.each([
  ['', { status: 404, statusText: 'Gone' }, { statusCode: 404, message: 'Failed to fetch agent card: Gone' }],
  ['<html>', {}, { name: 'A2AClientJSONError' }],
])('reports an agent without a readable card', async (body, init, expected) => {
  agentAnswers(body, init);
  await expect(getClientFromAgentCardUrl({ baseUrl: '/agent' })).rejects.toMatchObject(expected);
});
