/** The lists of what the user himself has to do with. */
export const OWN_MEETING_LISTS: readonly string[] = [
  'mine',
  'booked',
  'favorites',
  'ai',
  'uploads',
  'history',
];
