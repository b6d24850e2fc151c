// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { mapChunkEntities, splitNerChunks } from './nerChunks';
import { nerQueue } from './nerQueue';

const moutai = { entity: '茅台', startIndex: 1, endIndex: 2, id: '600519.sh', type: 'stockCN' };

describe('chunks of a text', () => {
  it.each([
    ['without sentence ends', 'a'.repeat(1200), [0, 476, 952]],
    ['with one in the second half', `${'a'.repeat(300)}。${'b'.repeat(400)}`, [0, 301]],
    ['with one in the first half only', `${'a'.repeat(200)}。${'b'.repeat(400)}`, [0, 476]],
    ['with characters of two units', '😀'.repeat(510), [0, 952]],
  ])('begin where expected: %s', (_name, text, offsets) => {
    const chunks = splitNerChunks(text);
    expect(chunks.map(({ offset }) => offset)).toEqual(offsets);
    for (const { text: chunk, offset } of chunks) expect(text.startsWith(chunk, offset)).toBe(true);
  });

  it('find their names in the whole text again', () => {
    const text = '第一行\n\n😀茅台';
    const [chunk] = splitNerChunks(text);
    const wrong = { ...moutai, entity: '五粮液' };
    expect(mapChunkEntities(text, chunk, [[moutai], [moutai, wrong]])).toEqual([
      [],
      [{ ...moutai, id: '600519.SH', startIndex: 2, endIndex: 3 }],
    ]);
  });
});

describe('the queue', () => {
  let sessionId = 's1';
  const answers: ((reply: object) => void)[] = [];
  const fetch = vi.fn(
    (_url: string, { signal }: RequestInit) =>
      new Promise<Response>((resolve, reject) => {
        answers.push((reply) => resolve(Response.json(reply)));
        signal!.addEventListener('abort', () => reject(new Error('aborted')));
      }),
  );
  const found = { status: '0', zoltNerPlugInfo: { succeed: true, data: [[moutai]] } };
  const settle = () => new Promise((resolve) => setTimeout(resolve));

  beforeEach(() => {
    sessionId = 's1';
    answers.length = 0;
    fetch.mockClear();
    vi.stubGlobal('fetch', fetch);
    window.zlobject = { shellreq: () => sessionId } as unknown as typeof window.zlobject;
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    delete window.zlobject;
  });

  it('asks once for all who want the same text, and keeps the result', async () => {
    const [first, second, later] = [vi.fn(), vi.fn(), vi.fn()];
    nerQueue.subscribe('s1', '买茅台', first);
    nerQueue.subscribe('s1', '买茅台', second);
    expect(fetch).toHaveBeenCalledTimes(1);
    answers[0](found);
    await settle();
    expect(first).toHaveBeenCalledWith([[{ ...moutai, id: '600519.SH' }]]);
    expect(second).toHaveBeenCalledTimes(1);
    nerQueue.subscribe('s1', '买茅台', later);
    expect(later).toHaveBeenCalledTimes(1);
    expect(fetch).toHaveBeenCalledTimes(1);
  });

  it('asks again after a failure', async () => {
    const callback = vi.fn();
    nerQueue.subscribe('s1', '卖茅台', callback);
    answers[0]({ status: '1' });
    await settle();
    expect(callback).toHaveBeenCalledWith([[]]);
    nerQueue.subscribe('s1', '卖茅台', callback);
    expect(fetch).toHaveBeenCalledTimes(2);
    answers[1](found);
    await settle();
    expect(callback).toHaveBeenCalledTimes(2);
  });

  it('aborts what nobody waits for, and drops what another session asked', async () => {
    const callback = vi.fn();
    const leave = nerQueue.subscribe('s1', '有茅台', callback);
    leave();
    expect(fetch.mock.calls[0][1].signal!.aborted).toBe(true);

    nerQueue.subscribe('s1', '要茅台', callback);
    sessionId = 's2';
    answers[1](found);
    await settle();
    expect(callback).not.toHaveBeenCalled();
  });

  it('runs three requests at a time', async () => {
    nerQueue.subscribe('s1', 'x'.repeat(2200), vi.fn());
    expect(fetch).toHaveBeenCalledTimes(3);
    answers[0]({ status: '1' });
    await settle();
    expect(fetch).toHaveBeenCalledTimes(4);
  });
});
