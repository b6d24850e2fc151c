import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { MessagePart, TaskState } from '../protocol/StreamEvent';
import type { UIState } from '../protocol/UIState';
import { UIStateBuilder } from './UIStateBuilder';

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const tree = (id: string): UIState => ({ id, componentName: 'Root', children: [] });
const whole = (id: string): MessagePart => ({
  kind: 'data',
  data: { __ui__: tree(id) },
  metadata: { type: 'ui' },
});
const patch = (...items: unknown[]): MessagePart => ({
  kind: 'data',
  // Some services write null for what is absent.
  data: { __ui__: null as never, __ui_patch__: items as never },
  metadata: { type: 'ui_patch' },
});
const rename = (id: string) => ({ op: 'replace', path: '/id', value: id });

function build() {
  const shown: (string | undefined)[] = [];
  const builder = new UIStateBuilder();
  const show = (state: UIState) => shown.push(state.id);
  const send = (parts: MessagePart[], state?: TaskState) => builder.handleUIParts(parts, show, state);
  return { builder, shown, show, send };
}

it.each([
  ['a whole tree at once', [whole('a')], ['a'], ['a']],
  ['patches with the flush', [patch({ op: 'add', path: '', value: tree('a') })], [], ['a']],
  ['only the last tree of a batch', [whole('a'), patch(rename('b')), whole('c')], ['c'], ['c']],
  ['patches after their tree', [whole('a'), patch(rename('b'))], ['b'], ['b']],
  [
    'the rest of a batch with refused items',
    [whole('a'), patch(null, { op: 'remove', path: '/x' }, rename('b'))],
    ['b'],
    ['b'],
  ],
  ['nothing of other parts', [{ ...whole('a'), metadata: { type: 'other' } }], [], []],
])('shows %s', (_name, parts, atOnce, afterFlush) => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const { shown, send } = build();
  send(parts);
  expect(shown).toEqual(atOnce);
  vi.advanceTimersByTime(50);
  expect(shown).toEqual(afterFlush);
});

it('shows a tree without what is no node, and goes on counting as the agent does', () => {
  const seen: UIState[] = [];
  const node = (id: string, children?: unknown) => ({ id, componentName: 'A2A.Markdown', children });
  const children = [null, node('a', [null, node('b')]), node('c', { x: 1 })] as never;
  const builder = new UIStateBuilder();
  const show = (state: UIState) => seen.push(state);
  builder.handleUIParts([{ ...whole('r'), data: { __ui__: { ...tree('r'), children } } }], show);
  builder.handleUIParts([patch({ op: 'replace', path: '/children/1/id', value: 'd' })], show);
  builder.finish(show);
  expect(seen[0].children).toEqual([node('a', [node('b')]), node('c', [])]);
  expect(seen[1].children).toEqual([node('d', [node('b')]), node('c', [])]);
});

it.each([
  ['completed', 'the answer is closed', ['a', 'b']],
  ['input-required', 'more may follow', ['a', 'b', 'c']],
  ['rejected', 'nothing is hurried', ['a', 'c']],
] as const)('%s: %s', (state, _meaning, expected) => {
  const { builder, shown, show, send } = build();
  send([whole('a')]);
  send([patch(rename('b'))], state);
  send([patch(rename('c'))]);
  vi.advanceTimersByTime(100);
  expect(shown).toEqual(expected);
  builder.finish(show);
  expect(shown[shown.length - 1]).toBe('c');
});
