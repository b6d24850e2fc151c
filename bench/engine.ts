// npm run bench:engine: what one flush of a growing answer costs, at its beginning and at its end. The cost must not
// grow with the length of the answer.
import { register } from 'node:module';
import { performance } from 'node:perf_hooks';
import jsonPatch, { type Operation } from 'fast-json-patch';
import type { StreamEvent } from '~/chat/engine/protocol/StreamEvent';
import type { UIPatchOp, UIState } from '~/chat/engine/protocol/UIState';

// The build makes this module from the message tables; nothing here shows a text.
register(
  `data:text/javascript,${encodeURIComponent(`
  export const resolve = (name, context, next) => name === 'orvex-messages/start'
    ? { url: 'data:text/javascript,export const messages = {}', shortCircuit: true }
    : next(name, context);
`)}`,
);

const { eventReader } = await import('~/chat/engine/client/eventReader');
const { UIStateBuilder } = await import('~/chat/engine/stream/UIStateBuilder');
const { a2aActions, createA2ASlice } = await import('~/chat/engine/store/a2aSlice');

/** As many as come in 50 ms from a quick agent. */
const OPERATIONS_PER_FLUSH = 20;
const EARLIER_QUESTIONS = 50;

function randomFrom(seed: number) {
  let state = seed;
  return (limit: number) => {
    state = (state * 48271) % 2147483647;
    return state % limit;
  };
}

/** Paragraphs that grow by a few words, tool calls between them that change their status. */
function seededOperations(count: number): UIPatchOp[] {
  const random = randomFrom(11);
  const operations: UIPatchOp[] = [];
  let nodes = 0;
  while (operations.length < count) {
    if (nodes === 0 || random(40) === 0) {
      const properties = { text: ['营业收入'], status: 'running' };
      const value = { id: `n${nodes}`, componentName: 'A2A.Markdown', sort: nodes, properties, children: [] };
      operations.push({ op: 'add', path: '/children/-', value });
      nodes += 1;
    } else if (random(15) === 0) {
      operations.push({
        op: 'replace',
        path: `/children/${random(nodes)}/properties/status`,
        value: `done ${random(1000)}`,
      });
    } else {
      operations.push({
        op: 'add',
        path: `/children/${nodes - 1}/properties/text/-`,
        value: `grew by ${random(1000) / 10} percent, `,
      });
    }
  }
  return operations;
}

const emptyAnswer = (): UIState => ({ id: 'root', componentName: 'Root', children: [] });

const part = (type: string, data: object) => ({
  jsonrpc: '2.0',
  result: { kind: 'artifact-update', artifact: { parts: [{ kind: 'data', data, metadata: { type } }] } },
});

function* batchesOf<Item>(items: Item[], size: number): Generator<Item[]> {
  for (let start = 0; start < items.length; start += size) yield items.slice(start, start + size);
}

/** Median milliseconds per flush in the first and the last tenth. */
function tenths(times: number[]): [number, number] {
  const size = Math.ceil(times.length / 10);
  const median = (part: number[]) => part.sort((one, other) => one - other)[Math.floor(part.length / 2)];
  return [median(times.slice(0, size)), median(times.slice(-size))];
}

function measureEngine(operations: UIPatchOp[]): { times: number[]; answer: UIState } {
  const random = randomFrom(23);
  const read = eventReader();
  const builder = new UIStateBuilder();
  const reduce = createA2ASlice();
  let state = reduce(undefined, { type: 'start' });
  for (let count = 0; count <= EARLIER_QUESTIONS; count += 1) {
    state = reduce(state, a2aActions.appendQAItem({ question: `Question ${count}` }));
  }
  const { index } = state.qaList[EARLIER_QUESTIONS];
  const show = (uiState: UIState) => {
    state = reduce(state, a2aActions.updateQAByIndex({ index, uiState }));
  };
  const feed = (text: string) => {
    for (const event of read(text) as StreamEvent[]) {
      const result = event.result;
      if (result?.kind === 'artifact-update') builder.handleUIParts(result.artifact?.parts);
    }
  };
  feed(`data: ${JSON.stringify(part('ui', { __ui__: emptyAnswer() }))}\n\n`);
  const times: number[] = [];
  for (const batch of batchesOf(operations, OPERATIONS_PER_FLUSH)) {
    const text = batch
      .map((operation) => `data: ${JSON.stringify(part('ui_patch', { __ui_patch__: [operation] }))}\n\n`)
      .join('');
    const start = performance.now();
    for (let from = 0; from < text.length;) {
      const to = from + 1 + random(700);
      feed(text.slice(from, to));
      from = to;
    }
    builder.isEndhandlePendingEvents(show);
    times.push(performance.now() - start);
  }
  return { times, answer: state.qaList[EARLIER_QUESTIONS].uiState };
}

/** The same operations alone, without reader and store, on one copy per flush. */
function measureFastJsonPatch(operations: UIPatchOp[]): { times: number[]; answer: UIState } {
  let answer = emptyAnswer();
  const times: number[] = [];
  for (const batch of batchesOf(operations, OPERATIONS_PER_FLUSH)) {
    const start = performance.now();
    answer = jsonPatch.applyPatch(answer, batch as Operation[], true, false).newDocument;
    times.push(performance.now() - start);
  }
  return { times, answer };
}

// Once unmeasured, so that the first tenth doesn't pay for the compiler.
measureEngine(seededOperations(20_000));
measureFastJsonPatch(seededOperations(5000));

console.log('ms per flush of 20 operations      first tenth   last tenth   growth');
for (const count of [2000, 20_000]) {
  const operations = seededOperations(count);
  const ours = measureEngine(operations);
  const theirs = measureFastJsonPatch(operations);
  const text = JSON.stringify(ours.answer);
  if (text !== JSON.stringify(theirs.answer)) throw new Error('The two answers differ');
  console.log(`${count} operations, ${Math.round(text.length / 1000)} kB`);
  for (const [name, { times }] of Object.entries({
    'reader, builder, store': ours,
    'fast-json-patch': theirs,
  })) {
    const [first, last] = tenths(times);
    const numbers = [
      first.toFixed(3).padStart(14),
      last.toFixed(3).padStart(12),
      `${(last / first).toFixed(1)}×`.padStart(8),
    ];
    console.log(`  ${name.padEnd(28)}${numbers.join(' ')}`);
  }
}
