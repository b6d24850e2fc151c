import { useEffect, useState } from 'react';

const DAY_MS = 86_400_000;

/** The days until then, the last one counted whole; 0 from then on. */
export function useDaysLeft(date: string): number {
  const [now, setNow] = useState(Date.now);
  const left = new Date(date).getTime() - now;
  const days = Math.max(0, Math.ceil(left / DAY_MS));
  useEffect(() => {
    if (days === 0) return undefined;
    const timer = setTimeout(() => setNow(Date.now()), left - (days - 1) * DAY_MS);
    return () => clearTimeout(timer);
  }, [days, left]);
  return days;
}
