// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { isAcceptedReply, type MeetingVideoRequest, type MeetingVideoState } from './nativeVideo';
import { type HandOffEnd, type HandOffState, NativeVideoHandOff } from './NativeVideoHandOff';

let asked: MeetingVideoRequest[];
let closed: string[];
let reply: unknown;
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  asked = [];
  closed = [];
  reply = '{"accepted":true}';
  window.zlobject = {
    openMeetingVideo: (request) => {
      asked.push(request as MeetingVideoRequest);
      return reply;
    },
    closeMeetingVideo: ({ requestId }) => closed.push(requestId),
  };
});
afterEach(() => {
  vi.useRealTimers();
  delete window.zlobject;
});

const report = (detail: Partial<Record<keyof MeetingVideoState, unknown>>) =>
  window.dispatchEvent(
    new CustomEvent('orvex:meeting-video-state', {
      detail: { requestId: asked.at(-1)?.requestId, ...detail },
    }),
  );

function start(film: { mediaUrl?: string; isLive?: boolean } = {}) {
  const seen = { states: [] as HandOffState[], started: 0, ends: [] as HandOffEnd[] };
  const video = { currentTime: 30, paused: false, ended: false } as HTMLVideoElement;
  const handOff = new NativeVideoHandOff(
    { video, title: 'a', mediaUrl: '/a.mp4', posterUrl: '', isLive: false, ...film },
    {
      onChange: (state) => seen.states.push(state),
      onStarted: () => (seen.started += 1),
      onEnded: (end) => seen.ends.push(end),
    },
  );
  return { handOff, seen, now: () => seen.states.at(-1) };
}

it.each<[Partial<MeetingVideoState>, HandOffEnd]>([
  [
    { state: 'closed', currentTime: 95 },
    { seconds: 95, shouldPlay: true, isClosed: true },
  ],
  [
    { state: 'ended', currentTime: 95, playing: false },
    { seconds: 95, shouldPlay: false, isClosed: false },
  ],
  [
    { state: 'failed', currentTime: 40 },
    { seconds: 40, shouldPlay: true, isClosed: false },
  ],
])('takes a film back from its window: %j', (last, end) => {
  const { handOff, seen, now } = start();
  expect(handOff.toggle('pictureInPicture')).toBe(true);
  expect(asked[0]).toMatchObject({
    mediaUrl: `${window.location.origin}/a.mp4`,
    currentTime: 30,
    playing: true,
  });
  expect(now()?.pictureInPicture).toBe('preparing');
  // A second tap is too early.
  handOff.toggle('pictureInPicture');
  expect([asked.length, closed.length]).toEqual([1, 0]);
  report({ state: 'pictureInPictureStarted' });
  expect([now()?.pictureInPicture, seen.started]).toEqual(['active', 1]);
  report({ state: 'stopped', currentTime: 1 });
  report({ requestId: 'other', state: 'closed' });
  report(last);
  expect(seen.ends).toEqual([end]);
  expect(now()?.pictureInPicture).toBe('none');
  handOff.end();
});

it('leaves the page’s film alone when the phone never starts it', () => {
  const { handOff, seen, now } = start();
  handOff.toggle('pictureInPicture');
  vi.advanceTimersByTime(15_000);
  expect(closed).toEqual([asked[0].requestId]);
  expect(seen.ends).toEqual([{ seconds: undefined, shouldPlay: undefined, isClosed: false }]);
  expect(now()?.pictureInPicture).toBe('none');
  handOff.end();
});

it('ends what it shows along with the film', () => {
  const { handOff, now } = start();
  handOff.toggle('inlineFullscreen');
  expect(now()?.isFullscreen).toBe(true);
  handOff.end();
  expect(closed).toEqual([asked[0].requestId]);
  expect(now()?.isFullscreen).toBe(false);
});

it.each([
  ['a refusal', {}, false],
  ['an address that only the page knows', { mediaUrl: 'blob:a' }, true],
])('leaves it to the web view after %s', (_name, film, answer) => {
  reply = answer;
  const { handOff } = start(film);
  expect(handOff.toggle('inlineFullscreen')).toBe(false);
  handOff.end();
});

it.each([
  [1, true],
  ['true', true],
  [{ accepted: true }, true],
  ['{"accepted":"true"}', false],
  ['ok', false],
  [undefined, false],
])('%j takes the film: %s', (answer, isAccepted) => expect(isAcceptedReply(answer)).toBe(isAccepted));
