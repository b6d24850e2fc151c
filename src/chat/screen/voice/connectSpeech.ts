import { isPageVisible, subscribePageVisibility } from '~/app/host/page/pageVisibility';
import { createSpeechPlayer, type PlayerState, SILENT, type StopOptions } from './createSpeechPlayer';

interface Listener {
  onStateChange: (state: PlayerState) => void;
  /** Somebody else reads, speaks, or has left the page. */
  onInterrupt: () => void;
}

/** One reader's way to the page's sound; what it asks for while the page is hidden doesn't happen. */
export interface SpeechConnection {
  /** Within a tap, so that sound may start later without one. */
  unlock: () => void;
  speak: (text: string, key: string) => void;
  stop: () => void;
  release: () => void;
}

const listeners = new Set<Listener>();
/** Whose text is being read. */
let owner: Listener | undefined;
let state = SILENT;

const player = createSpeechPlayer((next) => {
  state = next;
  owner?.onStateChange(next);
});

function interrupt(options?: StopOptions): void {
  player.stop(options);
  owner = undefined;
  listeners.forEach(({ onInterrupt }) => onInterrupt());
}

let isWatching = false;

function watchPage(): void {
  if (isWatching) return;
  isWatching = true;
  window.addEventListener('pagehide', () => interrupt());
  window.addEventListener('orvex-speech-input-start', () => interrupt({ recoverAudio: true }));
  subscribePageVisibility(() => isPageVisible() || interrupt());
}

/** Several chats may be open at once: only one text is heard, whoever asked last. */
export function connectSpeech(listener: Listener): SpeechConnection {
  watchPage();
  listeners.add(listener);
  const stop = () => {
    if (owner !== listener) return;
    player.stop();
    owner = undefined;
  };
  return {
    unlock() {
      const isTaken = owner && owner !== listener && ['loading', 'speaking'].includes(state.status);
      // A browser that refuses now will say so when there is something to read.
      if (isPageVisible() && !isTaken) player.unlock().catch(() => undefined);
    },
    speak(text, key) {
      if (!isPageVisible()) return;
      if (owner !== listener) {
        player.stop();
        owner = listener;
        listeners.forEach((other) => other === listener || other.onInterrupt());
      }
      void player.speak(text, key);
    },
    stop,
    release() {
      stop();
      listeners.delete(listener);
    },
  };
}
