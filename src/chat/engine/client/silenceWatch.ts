const CHECK_EVERY_MS = 1000;

/**
 * Reports once that nothing was heard for `limit` milliseconds. It compares clock times instead of restarting a timer
 * at every chunk, and so notices at once when a suspended page wakes up over a dead connection.
 */
export function silenceWatch(limit: number, onSilence: () => void) {
  let heardAt = Date.now();
  const timer = setInterval(() => {
    if (Date.now() - heardAt < limit) return;
    clearInterval(timer);
    onSilence();
  }, CHECK_EVERY_MS);
  return {
    heard: () => {
      heardAt = Date.now();
    },
    stop: () => clearInterval(timer),
  };
}
