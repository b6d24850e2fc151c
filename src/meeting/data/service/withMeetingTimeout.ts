import { MEETING_REQUEST_TIMEOUT, MeetingServiceError } from '../../records/MeetingServiceError';

/** The task's outcome, or a failure once the time is up; the task itself goes on, and nobody hears of it. */
export function withMeetingTimeout<T>(
  task: () => Promise<T>,
  limitMs: number | undefined,
  label: string,
): Promise<T> {
  if (!limitMs || limitMs <= 0) return task();
  return new Promise((resolve, reject) => {
    const timer = setTimeout(
      () => reject(new MeetingServiceError(`${label}超时，请稍后重试`, { code: MEETING_REQUEST_TIMEOUT })),
      limitMs,
    );
    task()
      .then(resolve, reject)
      .finally(() => clearTimeout(timer));
  });
}
