import type { DetailPart } from '../../records/Meeting';
import { MeetingServiceError } from '../../records/MeetingServiceError';
import { withMeetingTimeout } from '../service/withMeetingTimeout';

const LIMIT_MS = 6000;

/** The service has answered: it has no such part, or keeps it to itself. */
const isRefusal = (error: unknown) =>
  error instanceof MeetingServiceError && error.responseData !== undefined;

/** Null when the part fails or takes too long; 0 is no limit, for what has limits within. */
export type LoadPart = <T>(part: DetailPart, task: () => Promise<T>, limitMs?: number) => Promise<T | null>;

/** Loads what may be missing of a detail, and notes what is missing only because nobody has answered. */
export function detailParts(): { load: LoadPart; failedParts: () => DetailPart[] } {
  const failed = new Set<DetailPart>();
  return {
    load: (part, task, limitMs = LIMIT_MS) =>
      withMeetingTimeout(task, limitMs, part).catch((error: unknown) => {
        if (!isRefusal(error)) failed.add(part);
        return null;
      }),
    failedParts: () => [...failed],
  };
}
