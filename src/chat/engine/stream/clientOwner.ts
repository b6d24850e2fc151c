import type { A2AClient } from '../client/A2AClient';

/**
 * `chatLoading` belongs to the run that was started last on a client: an older run that ends later must not clear it.
 */
const owners = new WeakMap<A2AClient, object>();

export const takeClient = (client: A2AClient, run: object): void => void owners.set(client, run);

/** True when the run still owned the client. */
export const giveUpClient = (client: A2AClient, run: object): boolean =>
  owners.get(client) === run && owners.delete(client);
