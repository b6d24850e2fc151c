export type MeetingVodPhase = 'selection' | 'preparing' | 'uploading' | 'notifying';

interface Details {
  phase: MeetingVodPhase;
  cancelled?: boolean;
  outcomeUnknown?: boolean;
  code?: 'VOD_UNSUPPORTED_WEBVIEW';
  cause?: unknown;
}

/** The one way in which the upload of a recording fails. */
export class MeetingVodError extends Error {
  readonly phase: MeetingVodPhase;
  readonly cancelled: boolean;
  /** The meeting may exist all the same: uploading again could make a second one. */
  readonly outcomeUnknown: boolean;
  readonly code?: string;

  constructor(
    message: string,
    { phase, cancelled = false, outcomeUnknown = phase === 'notifying', code, cause }: Details,
  ) {
    super(message, { cause });
    this.name = 'MeetingVodError';
    this.phase = phase;
    this.cancelled = cancelled;
    this.outcomeUnknown = outcomeUnknown;
    this.code = code;
  }
}

export const uploadCancelled = (phase: MeetingVodPhase): MeetingVodError =>
  new MeetingVodError('录音上传已取消', { phase, cancelled: true, outcomeUnknown: false });
