let awaited = 0;

/**
 * A part of an answer waits for its code. React draws earlier rounds before a part whose code has arrived, so they would
 * keep the reader waiting for the answer at which he looks: they hold back until then. Returns the end of the wait.
 */
export function holdRounds(): () => void {
  awaited += 1;
  return () => {
    awaited -= 1;
  };
}

export const areRoundsHeld = (): boolean => awaited > 0;
