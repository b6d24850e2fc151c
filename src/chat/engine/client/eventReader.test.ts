import { afterEach, expect, it, vi } from 'vitest';
import { eventReader } from './eventReader';

afterEach(() => vi.restoreAllMocks());

it.each([
  ['two events in one chunk', ['data: 1\n\ndata: 2\n\n'], [1, 2]],
  ['an event over three chunks, its blank line cut in two', ['data: {"a"', ':1}\n', '\n'], [{ a: 1 }]],
  ['lines that end with CR LF', ['data: 1\r\n\r\nda', 'ta: 2\r', '\n\r\n'], [1, 2]],
  ['no event without its blank line', ['data: 1\n\ndata: 2\n'], [1]],
  [
    'nothing from comments and blocks that begin otherwise',
    [': hello\n\nevent: x\ndata: 1\n\n\n\ndata:2\n\n'],
    [2],
  ],
  ['on after a malformed event', ['data: {"a"\n\ndata: 1\ndata: 2\n\ndata: 3\n\n'], [3]],
])('reads %s', (_name, chunks, values) => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  expect(chunks.flatMap(eventReader())).toEqual(values);
});

it('reads the same wherever the text is cut', () => {
  const text = 'data: {"text":"a\\n\\nb"}\n\n: still here\n\ndata: [1,2]\n\n';
  for (let cut = 0; cut <= text.length; cut += 1) {
    expect([text.slice(0, cut), text.slice(cut)].flatMap(eventReader())).toEqual([
      { text: 'a\n\nb' },
      [1, 2],
    ]);
  }
});
