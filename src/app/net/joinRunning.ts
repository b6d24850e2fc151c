import { getAccountScope } from './accountScope';

const running = new Map<string, Promise<unknown>>();

/** Whoever left while something was under way, and asks for the same again, gets its outcome: it isn't sent twice. */
export function joinRunning<Outcome>(
  wish: readonly unknown[],
  send: () => Promise<Outcome>,
): Promise<Outcome> {
  const key = JSON.stringify([getAccountScope().identity, ...wish]);
  const former = running.get(key) as Promise<Outcome> | undefined;
  if (former) return former;
  const sent = send().finally(() => running.delete(key));
  running.set(key, sent);
  return sent;
}
