const GUARD_MS = 2500;
const FIRST_WAIT_MS = 80;
const NEXT_WAIT_MS = 250;
const ATTEMPTS = 3;

/** Lives for a moment around a change of presentation, in which web views like to pause a film by themselves. */
export interface PlaybackResumeGuard {
  /** It has met such a pause, and is about to play on. */
  readonly isInterrupted: boolean;
  /** Takes a pause upon itself; false when it's over and the pause counts. */
  answerPause: () => boolean;
  drop: () => void;
}

/** Nothing for what doesn't play. `onGiveUp` tells that the film stays paused. */
export function guardPlayback(
  media: HTMLMediaElement,
  onGiveUp: () => void,
): PlaybackResumeGuard | undefined {
  if (media.paused || media.ended) return undefined;
  const until = Date.now() + GUARD_MS;
  let isAlive = true;
  let isInterrupted = false;
  let attempts = 0;
  let timer: ReturnType<typeof setTimeout>;

  const drop = () => {
    isAlive = false;
    clearTimeout(timer);
  };
  const giveUp = () => {
    drop();
    onGiveUp();
  };
  const resume = async () => {
    if (!media.paused || media.ended) return;
    if (document.hidden || Date.now() > until) return giveUp();
    attempts += 1;
    try {
      await media.play();
    } catch {
      if (!isAlive) return;
      if (attempts >= ATTEMPTS) giveUp();
      else timer = setTimeout(() => void resume(), NEXT_WAIT_MS);
    }
  };
  timer = setTimeout(drop, GUARD_MS);
  return {
    get isInterrupted() {
      return isAlive && isInterrupted;
    },
    answerPause: () => {
      if (!isAlive) return false;
      if (!isInterrupted) {
        isInterrupted = true;
        clearTimeout(timer);
        timer = setTimeout(() => void resume(), FIRST_WAIT_MS);
      }
      return true;
    },
    drop,
  };
}
