// @vitest-environment jsdom
import { act, useEffect, useRef } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { type MediaPlayback, useMediaPlayback } from './useMediaPlayback';

let playback: MediaPlayback;
const options = { candidates: ['a.mp3'], knownDuration: 60, startAt: 0, isStream: () => false };
function Player() {
  const media = useRef<HTMLAudioElement>(null);
  const now = useMediaPlayback(media, options);
  useEffect(() => {
    playback = now;
  });
  return <audio ref={media} {...now.events} />;
}

const load = vi.fn();
beforeEach(() => Object.assign(HTMLMediaElement.prototype, { load, play: async () => undefined }));

it('loads a film anew at each tap, however often it has failed', async () => {
  const film = (await drawn(<Player />)).querySelector('audio')!;
  for (const loads of [1, 2, 3]) {
    Object.defineProperty(film, 'error', { value: { code: 2 }, configurable: true });
    // The pause comes with the failure, before it or behind it.
    await act(async () => {
      for (const name of ['pause', 'error', 'pause']) film.dispatchEvent(new Event(name));
    });
    expect(playback.status).toBe('failed');
    Object.defineProperty(film, 'error', { value: null, configurable: true });
    await act(async () => playback.toggle());
    expect(load).toHaveBeenCalledTimes(loads);
  }
});
