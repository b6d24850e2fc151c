// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { createSpeechPlayer, type PlayerState } from './createSpeechPlayer';

// The messages expected below are the Chinese ones, so the language is set before the first case
// runs.
initTranslations('zh-CN');

/** A device whose clock stands still until the test lets a piece end. */
class FakeAudio extends EventTarget {
  static opened: FakeAudio[] = [];
  state = 'suspended';
  /**
   * As this never moves, sound that was scheduled doesn't shrink with time; a piece leaves the
   * player only when its onended is called.
   */
  currentTime = 0;
  destination = {};
  sources: { samples: number[]; onended: (() => void) | null; stopped: boolean }[] = [];

  constructor() {
    super();
    FakeAudio.opened.push(this);
  }

  async resume() {
    this.state = 'running';
  }

  createBuffer(_channels: number, length: number, rate: number) {
    const samples = new Float32Array(length);
    return { duration: length / rate, getChannelData: () => samples };
  }

  createBufferSource() {
    const source = {
      samples: [] as number[],
      stopped: false,
      onended: null as (() => void) | null,
      set buffer(buffer: ReturnType<FakeAudio['createBuffer']>) {
        // The samples arrive one microtask after the buffer is assigned, so look at them only
        // after a wait.
        queueMicrotask(() => source.samples.push(...buffer.getChannelData()));
      },
      connect: () => undefined,
      disconnect: () => undefined,
      // Sources are listed when they start, not when they are created, so heard() gives the
      // samples in playing order.
      start: () => this.sources.push(source),
      stop: () => {
        source.stopped = true;
      },
    };
    return source;
  }
}

type Answer = Uint8Array<ArrayBuffer>[] | Error;

/** Bytes that never end keep the request open. */
function speak(...answers: Answer[]): void {
  // Each request takes the next answer. An Error rejects the request, an empty list leaves the
  // body open, and [bytes()] is a body that closes without sound. When the answers run out, the
  // message isn't "load failed", so the player doesn't try again.
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    const answer = answers.shift() ?? new Error('nobody asked for this');
    if (answer instanceof Error) return Promise.reject(answer);
    const body = new ReadableStream({
      start(stream) {
        answer.forEach((chunk) => stream.enqueue(chunk));
        if (answer.length) stream.close();
        signal?.addEventListener('abort', () => stream.error(new Error('aborted')));
      },
    });
    return Promise.resolve(new Response(body, { headers: { 'content-type': 'audio/pcm' } }));
  });
}

/**
 * Real time, long enough for the promises to run but far below the 200 ms the player waits before
 * a second try.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
const bytes = (...values: number[]) => new Uint8Array(values);

let states: string[];
let player: ReturnType<typeof createSpeechPlayer>;

beforeEach(() => {
  FakeAudio.opened = [];
  vi.stubGlobal('AudioContext', FakeAudio);
  states = [];
  // Null and empty parts drop out: silence is just "idle", a failure is "error a" and its message.
  player = createSpeechPlayer(({ status, key, error }: PlayerState) =>
    states.push([status, key, error].filter(Boolean).join(' ')),
  );
});
afterEach(() => vi.unstubAllGlobals());

const heard = () => FakeAudio.opened[0].sources.flatMap(({ samples }) => samples);
const finish = () => FakeAudio.opened[0].sources.forEach(({ onended }) => onended?.());

it('plays every sample, wherever the network cuts the sound', async () => {
  // The cuts fall within samples. The lone 0 waits for 64: 0x4000 is 16384, and divided by 32768
  // gives 0.5. The 0 before the empty chunk survives it and joins 192: 0xC000 is -16384, so -0.5.
  speak([bytes(0), bytes(64, 0, 32, 0), bytes(), bytes(192, 0, 160)]);
  const reading = player.speak('你好', 'a');
  await settle();
  expect(heard()).toEqual([0.5, 0.25, -0.5, -0.75]);
  expect(states).toEqual(['loading a', 'speaking a']);
  // All bytes have arrived, but speak() ends only when no source is left.
  finish();
  await reading;
  expect(states[2]).toBe('idle');
});

it.each([
  ['half a sample at the end', [bytes(0, 64, 0)], '语音数据不完整，请重试'],
  ['no sound', [bytes()], '语音服务未返回音频，请重试'],
  ['a refusal of the network', new TypeError('Failed to fetch'), '语音播放失败，请重试'],
])('says what is wrong with %s', async (_name, answer, error) => {
  speak(answer);
  await player.speak('你好', 'a');
  expect(states[states.length - 1]).toBe(`error a ${error}`);
});

it('leaves a text for the next one at once, over the same audio context', async () => {
  // The first request stays open, so only the second speak() can end it.
  speak([], [bytes(0, 64)]);
  const first = player.speak('一直等', 'a');
  await settle();
  const second = player.speak('你好', 'b');
  await first;
  await settle();
  // No "idle" between the two: a session that was replaced returns without reporting.
  expect(states).toEqual(['loading a', 'loading b', 'speaking b']);
  expect(FakeAudio.opened).toHaveLength(1);
  player.stop();
  await second;
  expect(FakeAudio.opened[0].sources.every(({ stopped }) => stopped)).toBe(true);
  expect(states[3]).toBe('idle');
});

it('asks again when the connection broke off, once', async () => {
  speak(new TypeError('Load failed'), [bytes(0, 64)]);
  // Not awaited, since nobody calls finish() and the reading would wait for its sound to end.
  void player.speak('你好', 'a');
  // The second try comes after 200 ms, too late for settle(). It doesn't report "loading" again.
  await vi.waitFor(() => expect(states).toEqual(['loading a', 'speaking a']));
  speak(new TypeError('Load failed'), new TypeError('Load failed'));
  await player.speak('你好', 'b');
  expect(states[states.length - 1]).toBe('error b 语音播放失败，请重试');
});
