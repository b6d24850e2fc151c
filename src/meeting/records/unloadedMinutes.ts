import type { DetailPart, Meeting } from './Meeting';

/** The part because of which minutes are shorter than they were written, if any: it didn't come. */
export function unloadedMinutes({ failedParts, hasMinutes, hasAbstract }: Meeting): DetailPart | undefined {
  if (failedParts?.includes('questions')) return 'questions';
  return failedParts?.includes('minutes') && !(hasMinutes && hasAbstract) ? 'minutes' : undefined;
}
