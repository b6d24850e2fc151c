/** The time with a few letters by chance: hosts and other pages know requests by such ids. */
export const newStamp = (separator = '-'): string =>
  `${Date.now()}${separator}${Math.random().toString(36).slice(2)}`;
