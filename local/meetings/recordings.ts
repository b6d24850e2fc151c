import type { OwnRecord, Recording } from './MeetingBook';

const FILES: Record<Recording, string> = { film: 'film.mp4', playlist: 'film.m3u8', sound: 'sound.m4a' };

export const addressOf = (recording: Recording | undefined): string =>
  recording ? `/RTCSource/recording/${FILES[recording]}` : '';

/** Of a record that is done: what its owner has sent, else one of ours. */
export function addressOfRecord({ amtgId, bytes, recording, status }: OwnRecord): string {
  if (status !== 51) return '';
  return bytes ? `/RTCSource/recording/own-${amtgId}` : addressOf(recording);
}

const WRITING_MS = 4000;

/** Writes down what was said in it. */
export function finishSoon(record: OwnRecord): void {
  setTimeout(() => {
    record.status = 51;
  }, WRITING_MS).unref();
}
