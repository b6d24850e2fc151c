interface Details {
  code?: string | number;
  /** The whole reply that was a refusal. */
  responseData?: unknown;
  cause?: unknown;
}

/** Its message is for the log, except where the service itself has written it; screens take `meetingErrorText`. */
export class MeetingServiceError extends Error {
  readonly code?: string | number;
  readonly responseData?: unknown;

  constructor(message: string, { code, responseData, cause }: Details = {}) {
    super(message, { cause });
    this.name = 'MeetingServiceError';
    this.code = code;
    this.responseData = responseData;
  }
}

export const MEETING_REQUEST_TIMEOUT = 'MEETING_REQUEST_TIMEOUT';
export const MEETING_RECORD_NOT_FOUND = 'MEETING_RECORD_NOT_FOUND';
export const MEETING_TIME_CONTEXT_CHANGED = 'MEETING_TIME_CONTEXT_CHANGED';
/** An invitation to an online meeting lacks something. */
export const MEETING_NUMBER_MISSING = 'MEETING_NUMBER_MISSING';
export const MEETING_TIME_MISSING = 'MEETING_TIME_MISSING';
