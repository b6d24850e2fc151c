import { afterAll, beforeEach, expect, it } from 'vitest';
import { scenarios } from '../../agent/scenarios';
import { startLocalWorld } from '../../server';
import { readPhone } from '../../world';

const world = await startLocalWorld({ port: 0, dist: 'no-such-folder' });
let questions = 0;

type Json = { [name: string]: Json } & Json[];

function post(path: string, body: unknown) {
  const headers = { 'content-type': 'application/json', zoltsessionid: readPhone().sessionId };
  return fetch(`http://localhost:${world.port}${path}`, {
    method: 'POST',
    headers,
    body: JSON.stringify(body),
  });
}

const control = (controls: object) => post('/local/agent', { eventGapMs: 0, ...controls });
const rpc = (method: string, id: string) => post('/api/a2a', { id: 'r', method, params: { id } });

async function ask(text = '茅台现在怎么样') {
  const taskId = `question-${++questions}`;
  const message = { taskId, contextId: 'c', parts: [{ kind: 'text', text }] };
  return { taskId, response: await post('/api/a2a', { method: 'message/stream', params: { message } }) };
}

async function* eventsOf(response: Response): AsyncGenerator<Json> {
  let rest = '';
  for await (const chunk of response.body!.pipeThrough(new TextDecoderStream())) {
    const blocks = (rest + chunk).split('\n\n');
    rest = blocks.pop()!;
    for (const block of blocks) {
      expect(block).toMatch(/^data: .*$/);
      yield JSON.parse(block.slice(6)).result;
    }
  }
  expect(rest).toBe('');
}

function change(tree: Json, { op, path, value }: Json): void {
  const [last, ...way] = String(path).slice(1).split('/').reverse();
  const place = way.reverse().reduce((node, name) => node[name] ?? expect.fail(`nothing at ${path}`), tree);
  if (String(op) === 'remove') place.splice(Number(last), 1);
  else if (last === '-') place.push(value);
  else {
    expect(last in place, `${op} ${path}`).toBe(String(op) === 'replace');
    place[last] = value;
  }
}

/** The answer as a reader of the events has it at the end, and how the task ended. */
async function read(response: Response) {
  let tree: Json | undefined;
  let state = '';
  for await (const { parts, artifacts, artifact, status } of eventsOf(response)) {
    state = status ? String(status.state) : state;
    for (const { data } of parts ?? status?.message?.parts ?? (artifact ?? artifacts?.at(-1))?.parts ?? []) {
      if (data.__ui__) tree = data.__ui__;
      else data.__ui_patch__.forEach((operation) => change(tree!, operation));
    }
  }
  return { tree, state };
}

async function kept(taskId: string) {
  const { result } = await (await rpc('tasks/get', taskId)).json();
  return { tree: result.artifacts.at(-1).parts[0].data.__ui__, state: result.status.state };
}

beforeEach(() => post('/local/reset', {}));
afterAll(() => world.close());

it.each(Object.keys(scenarios))('sends the changes that lead to the whole answer: %s', async (scenario) => {
  await control({ scenario });
  const { taskId, response } = await ask();
  expect(await read(response)).toEqual(await kept(taskId));
});

it('begins again with a whole tree after the line has broken', async () => {
  await control({ cutAfterEvents: 30, times: 1, eventGapMs: 2 });
  const { taskId, response } = await ask();
  let received = 0;
  await expect(async () => {
    for await (const event of eventsOf(response)) received += event ? 1 : 0;
  }).rejects.toThrow();
  expect(received).toBe(30);
  const again = await read(await rpc('tasks/resubscribe', taskId));
  expect(again).toEqual(await kept(taskId));
  expect(again.state).toBe('completed');
});

it('stops when it is ready to, which ends the stream', async () => {
  await control({ preparing: 1, eventGapMs: 20 });
  const { taskId, response } = await ask();
  expect((await (await rpc('tasks/cancel', taskId)).json()).error.message).toBe('Thread is preparing');
  expect((await (await rpc('tasks/cancel', taskId)).json()).result.status.state).toBe('canceled');
  const { tree, state } = await read(response);
  expect(state).toBe('canceled');
  expect(tree!.children.at(-1)!.componentName).toBe('A2A.ResetQuestion');
});

it('refuses a question on request and then knows nothing of it', async () => {
  await control({ status: 429, body: { errorCode: 20012, index: 'FUSE' }, times: 1 });
  const { taskId, response } = await ask();
  expect([response.status, await response.json()]).toEqual([429, { errorCode: 20012, index: 'FUSE' }]);
  expect((await (await rpc('tasks/get', taskId)).json()).error.code).toBe(-32001);
});

it.each([
  ['茅台现在怎么样', /贵州茅台.*现报/],
  ['How is Apple doing?', /Apple .*trades at/],
  ['Compare Apple and Tesla', /stronger today/],
  ['白酒板块', /白酒.*成分股/],
  ['今天天气怎么样', /上证指数现报/],
])('answers %s in its own language and to the point', async (question, words) => {
  await control({});
  const { tree } = await read((await ask(question)).response);
  const text = tree!.children.find(({ componentName }) => String(componentName) === 'A2A.Markdown')!;
  expect(text.properties.text.join('')).toMatch(words);
});
