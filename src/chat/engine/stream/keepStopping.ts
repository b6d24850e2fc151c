import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import type { A2AClient } from '../client/A2AClient';
import type { ResubscribeParams } from '../protocol/StreamEvent';
import { cancelTask, readStoppedAnswer } from './cancelTask';
import { isOffline, watchConnection } from './connectionEvents';

const AGAIN_MS = 10_000;
/** An agent that never takes the stop is left alone in the end. */
const MOST_TRIES = 60;

const underWay = new Set<string>();

/** Goes on stopping an answer whose reader has left: he was told that it ends. */
export function keepStopping(client: A2AClient, task: ResubscribeParams): void {
  if (underWay.has(task.id)) return;
  underWay.add(task.id);
  // Whoever begins the next conversation ends all requests of the former one's client.
  const own = client.sibling();
  const { identity } = getAccountScope();
  const isWanted = () => underWay.has(task.id) && isPresentIdentity(identity);
  let tries = 0;
  let isAsking = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const ask = async () => {
    clearTimeout(timer);
    if (isAsking || isOffline()) return;
    isAsking = true;
    tries += 1;
    const reply = isWanted() ? await cancelTask(own, task, isWanted) : undefined;
    isAsking = false;
    const hasEnded = readStoppedAnswer(reply, task.id, [task.contextId]);
    if (hasEnded || tries === MOST_TRIES || !isWanted()) {
      unwatch();
      underWay.delete(task.id);
    } else timer = setTimeout(() => void ask(), AGAIN_MS);
  };
  const unwatch = watchConnection({ onOffline: () => clearTimeout(timer), onBack: () => void ask() });
  void ask();
}
