// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createVoiceHold, type VoiceState } from './createVoiceHold';

// A toast would outlive its test, and end when the clock runs on in the next.
vi.mock('antd-mobile', () => ({ Toast: { show: () => undefined } }));

/**
 * Stands in for the host's bridge; the calls to cancel are counted to tell a dropped recording
 * from one that ended well.
 */
const host = {
  getRecordAuth: vi.fn(),
  startSpeechRecognition: vi.fn(),
  stopSpeechRecognition: vi.fn(),
  cancelSpeechRecognition: vi.fn(),
};

beforeEach(() => {
  // The fake clock drives both Date.now, which measures the hold, and the timeout for the text.
  vi.useFakeTimers();
  // After the reset the mocks return undefined, which the hold takes as consent and as a
  // successful start.
  vi.resetAllMocks();
  window.zlobject = host;
});
afterEach(() => {
  vi.useRealTimers();
  delete window.zlobject;
});

type Step = number | 'press' | 'release' | 'abort' | 'over text' | 'over cancel' | `hears ${string}`;

/**
 * Runs the steps against a new hold and returns the texts it handed on, its last state and the
 * number of cancelled recordings. A number moves the clock by that many milliseconds.
 */
function play(steps: Step[]) {
  const told: string[] = [];
  let state: VoiceState = { status: 'idle' };
  const hold = createVoiceHold({
    onChange: (next) => (state = next),
    onText: (text, isForEditing) => told.push(`${isForEditing ? 'edit' : 'send'} ${text}`),
  });
  for (const step of steps) {
    if (typeof step === 'number') vi.advanceTimersByTime(step);
    else if (step === 'press') hold.press(false);
    else if (step === 'release' || step === 'abort') hold[step]();
    else if (step.startsWith('hears')) hold.takeText(step.slice(6));
    else hold.moveTo(step === 'over text' ? 'text' : 'cancel');
  }
  return { told, status: state.status, cancelled: host.cancelSpeechRecognition.mock.calls.length };
}

// Each row has the steps, the texts expected and the number of cancellations. A hold of 500 ms
// counts, one of 499 does not. Silence ends with no text but without a cancellation, since the
// recording was stopped in the normal way.
it.each<[string, Step[], string[], number]>([
  ['sends what comes after the release', ['press', 500, 'release', 900, 'hears  a '], ['send a'], 0],
  ['sends at once what came before it', ['press', 500, 'hears a', 'release'], ['send a'], 0],
  ['takes a text once', ['press', 500, 'hears a', 'release', 'hears b'], ['send a'], 0],
  ['edits over the text zone', ['press', 500, 'over text', 'release', 'hears a'], ['edit a'], 0],
  ['drops a text over the cancel zone', ['press', 500, 'hears a', 'over cancel', 'release'], [], 1],
  ['takes a hold of 499 ms for a slip', ['press', 499, 'hears a', 'release'], [], 1],
  ['ignores a text after an abort', ['press', 500, 'release', 'abort', 'hears a'], [], 1],
  ['waits a minute, not longer', ['press', 500, 'release', 60_000, 'hears a'], [], 1],
  ['leaves no time limit behind', ['press', 500, 'release', 'hears a', 60_000], ['send a'], 0],
  ['sends nothing for silence', ['press', 500, 'release', 'hears '], [], 0],
])('%s', (_name, steps, told, cancelled) => {
  // Whatever the steps, the hold has to end idle; one left open would ignore the next press.
  expect(play(steps)).toEqual({ told, cancelled, status: 'idle' });
});

// Only an answer that is there and falsy refuses the microphone: undefined, as from a host that
// returns nothing, lets the recording start.
it.each([
  [undefined, 1],
  [true, 1],
  [false, 0],
  ['', 0],
])('with %j for the microphone it starts %i recordings', (answer, starts) => {
  host.getRecordAuth.mockReturnValue(answer);
  play(['press']);
  expect(host.startSpeechRecognition).toHaveBeenCalledTimes(starts);
});
