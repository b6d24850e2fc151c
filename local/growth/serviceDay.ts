const DAY_MS = 86_400_000;
const BEIJING_AHEAD_MS = 8 * 3_600_000;

/** Days are texts like 2026-10-08, by Beijing's clock. */
let today: string | undefined;

export const serviceDay = (): string =>
  today ?? new Date(Date.now() + BEIJING_AHEAD_MS).toISOString().slice(0, 10);

/** It stays that day; undefined lets time go on. */
export function setServiceDay(day: string | undefined): void {
  today = day;
}

export const isDay = (text: unknown): text is string =>
  typeof text === 'string' && /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(Date.parse(text));

export const addDays = (day: string, count: number): string =>
  new Date(Date.parse(day) + count * DAY_MS).toISOString().slice(0, 10);

export const dayOfMonth = (day: string): number => Number(day.slice(8));
