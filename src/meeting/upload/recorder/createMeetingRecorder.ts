import { translate } from '~/i18n/translate';
import { toBeijingDateTime } from '../../records/beijingTime';
import { joinSlices, keepRecording } from './keptRecording';

interface RecorderOptions {
  /** It has ended by itself, as when the microphone is taken away; what was recorded is still there. */
  onInterrupted: (reason: unknown) => void;
}

export interface MeetingRecorder {
  /** Resolves once the recording runs. */
  start: () => Promise<void>;
  stop: () => Promise<File>;
  /** Gives the microphone back and drops what was recorded. */
  cancel: () => void;
}

/** The service reads both; phones play mp4 better. */
const TYPES = [
  { type: 'audio/mp4', extension: 'm4a' },
  { type: 'audio/webm', extension: 'webm' },
  { type: 'audio/ogg', extension: 'ogg' },
];

/**
 * A recorder that fails, or a page that the phone closes, loses no more than the last slice. In mp4 the first one holds no
 * sound: its sound comes with the second.
 */
const SLICE_MS = 2000;

const unsupported = () => Object.assign(new Error('No recording here'), { code: 'RECORDING_UNSUPPORTED' });

const nameOfNow = (extension: string) =>
  `${translate('meeting.search.recording')} ${toBeijingDateTime(new Date().toISOString()).slice(0, 16).replace(':', '.')}.${extension}`;

/** Records once with the device's microphone. */
export function createMeetingRecorder({ onInterrupted }: RecorderOptions): MeetingRecorder {
  const format = TYPES.find(({ type }) => globalThis.MediaRecorder?.isTypeSupported(type));
  const slices: File[] = [];
  let stream: MediaStream | undefined;
  let recorder: MediaRecorder | undefined;
  let ended: Promise<void> | undefined;
  let isCancelled = false;

  const release = () => stream?.getTracks().forEach((track) => track.stop());

  async function start(): Promise<void> {
    if (!format || !navigator.mediaDevices?.getUserMedia) throw unsupported();
    stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    if (isCancelled) return release();
    const running = new MediaRecorder(stream, { mimeType: format.type });
    recorder = running;
    const keep = keepRecording();
    running.ondataavailable = ({ data }) => {
      if (!data.size || isCancelled) return;
      slices.push(new File([data], nameOfNow(format.extension), { type: format.type }));
      keep(slices);
    };
    running.onerror = (event) => onInterrupted((event as Event & { error?: unknown }).error ?? event);
    ended = new Promise((resolve) => {
      running.onstop = () => resolve();
    });
    for (const track of stream.getTracks()) track.onended = onInterrupted;
    running.start(SLICE_MS);
  }

  return {
    start,
    stop: async () => {
      if (recorder?.state !== 'inactive') recorder?.stop();
      await ended;
      release();
      const file = joinSlices(slices);
      if (!file) throw new Error('Nothing was recorded');
      return file;
    },
    cancel: () => {
      isCancelled = true;
      if (recorder && recorder.state !== 'inactive') recorder.stop();
      release();
    },
  };
}
