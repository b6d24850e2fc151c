/** "45s", "2m", "2m5s"; nothing for no time at all. */
export function formatDuration(milliseconds?: number): string {
  if (!milliseconds || milliseconds < 0) return '';
  const seconds = Math.round(milliseconds / 1000);
  if (seconds < 60) return `${seconds}s`;
  const rest = seconds % 60;
  return `${Math.floor(seconds / 60)}m${rest ? `${rest}s` : ''}`;
}
