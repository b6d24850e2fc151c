/** Who began each conversation. */
const owners = new Map<string, string>();
/** Whoever else may read one; "everybody" for what was shared by a link. */
const readers = new Map<string, Set<string>>();

const EVERYBODY = 'everybody';
/** Rounds that were shared by a link: whoever has it reads them, with or without a session. */
const sharedTasks = new Set<string>();

/** A conversation belongs to whoever first files or asks something in it. False when that was somebody else. */
export function claimConversation(contextId: string, userId: string): boolean {
  if (!owners.has(contextId)) owners.set(contextId, userId);
  return owners.get(contextId) === userId;
}

export function allowReading(contextId: string, userId = EVERYBODY): void {
  readers.set(contextId, new Set(readers.get(contextId)).add(userId));
}

/** Nobody's conversation is an empty one, which everybody may ask for. */
export function mayReadConversation(contextId: string, userId: string): boolean {
  const others = readers.get(contextId);
  const owner = owners.get(contextId) ?? userId;
  return owner === userId || !!others?.has(userId) || !!others?.has(EVERYBODY);
}

export function shareTasks(taskIds: string[]): void {
  for (const taskId of taskIds) sharedTasks.add(taskId);
}

export const isTaskShared = (taskId: string): boolean => sharedTasks.has(taskId);

export function resetConversationRights(): void {
  sharedTasks.clear();
  owners.clear();
  readers.clear();
}
