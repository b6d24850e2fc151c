/** 01:00, from an hour on 01:00:00. */
export function formatMediaClock(value: number): string {
  if (!Number.isFinite(value) || value < 0) return '--:--';
  const seconds = Math.round(value);
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return (parts[0] ? parts : parts.slice(1)).map((part) => String(part).padStart(2, '0')).join(':');
}
