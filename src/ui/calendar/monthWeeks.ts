/**
 * The weeks that a month touches, from Monday to Sunday, as "YYYY-MM-DD". The first and the last one also hold days of
 * the months beside it.
 */
export function monthWeeks(month: string): string[][] {
  const [year, number] = month.split('-').map(Number);
  const dayAt = (place: number) => new Date(Date.UTC(year, number - 1, place));
  const before = (dayAt(1).getUTCDay() + 6) % 7;
  const weeks = Math.ceil((before + new Date(Date.UTC(year, number, 0)).getUTCDate()) / 7);
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_day, day) =>
      dayAt(1 - before + week * 7 + day)
        .toISOString()
        .slice(0, 10),
    ),
  );
}
