// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Meeting, MeetingMedia } from '../records/Meeting';
import { normalizeMeeting } from '../records/normalizeMeeting';
import { formatMediaClock } from './formatMediaClock';
import { isVideoMedia, listPlaybackCandidates, playbackCandidates } from './playbackCandidates';
import { resolveMeetingCoverUrl } from './resolveMeetingCoverUrl';
import { guardPlayback } from './resumeGuard';
import { takeRestoredPlace } from './takeRestoredPlace';

it.each<[string, MeetingMedia, string[]]>([
  ['a file first', { downloadUrlV2: 'a.m3u8?x', broadcastUrl: ' b.mp4 ' }, ['b.mp4', 'a.m3u8?x']],
  ['the stream first', { isLive: true, liveStreamUrl: 'a.m3u8', downloadUrl: 'b.mp4' }, ['a.m3u8', 'b.mp4']],
  ['each once', { downloadUrl: 'a.mp3', broadcastUrl: 'a.mp3', liveStreamUrl: 'b' }, ['a.mp3']],
])('tries %s', (_name, media, addresses) => expect(listPlaybackCandidates(media)).toEqual(addresses));

it.each<[string, Partial<Meeting>, number]>([
  ['a replay', { currentState: 3 }, 1],
  ['one still to come', { currentState: 1 }, 0],
  ['what was only found on the net', { currentState: 3, network: true }, 0],
  ['one’s own record of the net', { id: 'amtg:1', network: true }, 1],
  ['one for others', { currentState: 3, permission: 'denied' }, 0],
])('plays %s: %j', (_name, fields, count) => {
  const meeting = { ...normalizeMeeting({ liveId: 1 }), media: { broadcastUrl: 'a.mp4' }, ...fields };
  expect(playbackCandidates(meeting)).toHaveLength(count);
});

it.each<[string, MeetingMedia, boolean]>([
  ['a.MP4?token=1', {}, true],
  ['a.mp4', { fileFormat: 'm4a' }, false],
  ['a.mp4', { liveModel: '45' }, false],
  ['a.mp4', { liveModel: 30, liveStreamType: 'Audio' }, false],
  ['a', { fileFormat: 'HLS' }, true],
  ['a', {}, false],
])('%s with %j has a picture: %s', (address, media, isVideo) =>
  expect(isVideoMedia(address, media)).toBe(isVideo),
);

it.each([
  [59.6, '01:00'],
  [3600, '01:00:00'],
  [-1, '--:--'],
  [Number.NaN, '--:--'],
])('%d seconds are %s', (seconds, clock) => expect(formatMediaClock(seconds)).toBe(clock));

it.each([
  ['/aggregation/RTCSource/image/a/b.png', '/RTCSource/image/a/b.png'],
  ['a/b.png', '/RTCSource/image/a/b.png'],
  ['HTTPS://x.example/a.png', 'HTTPS://x.example/a.png'],
  ['RTCSource/image/', ''],
  [null, ''],
])('finds the cover %s', (id, address) => expect(resolveMeetingCoverUrl(id)).toBe(address));

describe('the place in a film that the phone has noted', () => {
  const note = (fields: object) =>
    sessionStorage.setItem(
      'orvex:meeting-video-restore',
      JSON.stringify({ at: Date.now(), href: window.location.href, currentTime: 42, ...fields }),
    );
  it.each<[string, object, number | undefined, number]>([
    ['of this page', {}, 42, 0],
    ['of another page', { href: 'x' }, undefined, 1],
    ['of long ago', { href: 'x', at: Date.now() - 121_000 }, undefined, 0],
  ])('%s', (_name, fields, seconds, left) => {
    sessionStorage.clear();
    note(fields);
    expect(takeRestoredPlace()).toBe(seconds);
    expect(sessionStorage).toHaveLength(left);
  });
});

describe('a film that the web view stops while it changes its place', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const film = (play: () => Promise<void>) =>
    ({ paused: false, ended: false, play: vi.fn(play) }) as unknown as HTMLMediaElement;

  it('goes on', async () => {
    const media = film(() => Promise.resolve());
    const onGiveUp = vi.fn();
    const guard = guardPlayback(media, onGiveUp)!;
    Object.assign(media, { paused: true });
    expect([guard.answerPause(), guard.isInterrupted]).toEqual([true, true]);
    await vi.advanceTimersByTimeAsync(80);
    expect(media.play).toHaveBeenCalledOnce();
    expect(onGiveUp).not.toHaveBeenCalled();
  });

  it('stays paused after three refusals', async () => {
    const media = film(() => Promise.reject(new Error('no')));
    const onGiveUp = vi.fn();
    const guard = guardPlayback(media, onGiveUp)!;
    Object.assign(media, { paused: true });
    guard.answerPause();
    await vi.advanceTimersByTimeAsync(2000);
    expect(media.play).toHaveBeenCalledTimes(3);
    expect(onGiveUp).toHaveBeenCalledOnce();
    expect(guard.answerPause()).toBe(false);
  });

  it('is left alone later on', async () => {
    const guard = guardPlayback(
      film(() => Promise.resolve()),
      vi.fn(),
    )!;
    await vi.advanceTimersByTimeAsync(2500);
    expect(guard.answerPause()).toBe(false);
  });
});
