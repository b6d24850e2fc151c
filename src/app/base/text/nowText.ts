/** The local time as "YYYY-MM-DD HH:mm:ss". The first screen needs no more of `dateLib`, and starts without it. */
export function nowText(): string {
  const now = new Date();
  const local = new Date(now.getTime() - now.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace('T', ' ');
}
