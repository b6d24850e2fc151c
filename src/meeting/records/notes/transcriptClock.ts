import { decodeEntities } from './decodeEntities';

/** Seconds of "01:02,5" or "1:01:02"; a bare number is no clock. */
export function parseClockSeconds(value: string): number | undefined {
  const parts = decodeEntities(value)
    .trim()
    .split(':')
    .map((part) => part.trim());
  if (parts.length < 2 || parts.length > 3 || parts.includes('')) return undefined;
  const numbers = parts.map((part, index) =>
    Number(index === parts.length - 1 ? part.replace(',', '.') : part),
  );
  return numbers.every(Number.isFinite) ? numbers.reduce((sum, part) => sum * 60 + part, 0) : undefined;
}

/** Minutes and seconds; minutes go on past an hour. */
export function formatTranscriptClock(value: unknown): string {
  const seconds = Math.max(0, Math.round(Number(value) || 0));
  const pad = (part: number) => String(part).padStart(2, '0');
  return `${pad(Math.floor(seconds / 60))}:${pad(seconds % 60)}`;
}
