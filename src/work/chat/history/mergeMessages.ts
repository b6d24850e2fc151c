import type { GroupChatMessage } from '../../data/records/WorkRecords';

/**
 * Both lists as one, oldest first, each message once and as it came last. New ones keep their neighbours: they stand behind
 * the one that comes before them in their own list, else before the one that follows. A page that has nothing in common
 * with what is there stands before the `anchor`, else at the end.
 */
export function mergeMessages(
  known: readonly GroupChatMessage[],
  incoming: readonly GroupChatMessage[],
  anchor?: string | null,
): GroupChatMessage[] {
  const latest = new Map(incoming.map((message) => [message.id, message]));
  const merged = known.map((message) => latest.get(message.id) ?? message);
  const ids = new Set(known.map(({ id }) => id));
  const fresh = [...latest.values()].filter(({ id }) => !ids.has(id));
  if (!fresh.length) return merged;
  const firstShared = [...latest.keys()].find((id) => ids.has(id));
  if (firstShared === undefined) {
    const before = anchor ? merged.findIndex(({ id }) => id === anchor) : -1;
    const place = before < 0 ? merged.length : before;
    return [...merged.slice(0, place), ...fresh, ...merged.slice(place)];
  }
  const followers = new Map<string | undefined, GroupChatMessage[]>();
  let predecessor: string | undefined;
  for (const message of latest.values()) {
    if (ids.has(message.id)) predecessor = message.id;
    else followers.set(predecessor, [...(followers.get(predecessor) ?? []), message]);
  }
  const leaders = followers.get(undefined) ?? [];
  return merged.flatMap((message) => [
    ...(message.id === firstShared ? leaders : []),
    message,
    ...(followers.get(message.id) ?? []),
  ]);
}
