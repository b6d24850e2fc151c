let waiting = 0;

/** Long conversations draw their rounds bit by bit, while the reader rests. As long as somebody waits for one, they go on without a pause. Returns the end of the hurry. */
export function hurryRounds(): () => void {
  waiting += 1;
  return () => {
    waiting -= 1;
  };
}

export const areRoundsHurried = (): boolean => waiting > 0;
