import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';

/** What one user has open, half written or scrolled to; it outlives the screens that write it. */
export type ScopeMap = Map<string, unknown>;

interface WorkScope {
  map: ScopeMap;
  userId: string | null;
  /** Who is signed in is being checked: nothing may be read or sent. */
  isBlocked: boolean;
}

const WorkScopeContext = createContext<WorkScope | null>(null);
const listeners = new WeakMap<ScopeMap, Set<(key: string) => void>>();

let held: { userId: string | null; map: ScopeMap } = { userId: null, map: new Map() };

export function resetWorkScope(): void {
  held = { userId: null, map: new Map() };
}

function mapOf(userId: string): ScopeMap {
  if (held.userId !== userId) held = { userId, map: new Map() };
  return held.map;
}

interface WorkScopeProviderProps {
  userId: string;
  blocked?: boolean;
  children: ReactNode;
}

export function WorkScopeProvider({ userId, blocked = false, children }: WorkScopeProviderProps) {
  const map = mapOf(userId);
  const scope = useMemo(() => ({ map, userId, isBlocked: blocked }), [map, userId, blocked]);
  return <WorkScopeContext value={scope}>{children}</WorkScopeContext>;
}

/** Outside of the provider the map is the caller's own. */
export function useWorkScope(): ScopeMap {
  const [own] = useState(() => new Map<string, unknown>());
  return useContext(WorkScopeContext)?.map ?? own;
}

export const useWorkUserId = (): string | null => useContext(WorkScopeContext)?.userId ?? null;
export const useWorkBlocked = (): boolean => useContext(WorkScopeContext)?.isBlocked ?? false;

export function setScopeValue(map: ScopeMap, key: string, value: unknown): void {
  if (value === undefined) map.delete(key);
  else map.set(key, value);
  for (const listener of listeners.get(map) ?? []) listener(key);
}

function subscribeScope(map: ScopeMap, listener: (key: string) => void): () => void {
  const all = listeners.get(map) ?? new Set();
  listeners.set(map, all.add(listener));
  return () => {
    all.delete(listener);
  };
}

/** A key holds one kind of value, which whoever asks for it knows. */
export const readScope = <Value,>(map: ScopeMap, key: string): Value | undefined =>
  map.get(key) as Value | undefined;

export const projectScopeKey = (projectId: string, name: string): string =>
  `project:${encodeURIComponent(projectId)}:${name}`;

const deletedProjectKey = (projectId: string) => `deletedProject:${encodeURIComponent(projectId)}`;

export const isProjectForgotten = (map: ScopeMap, projectId: string): boolean =>
  map.get(deletedProjectKey(projectId)) === true;

export const isChatForgotten = (map: ScopeMap, projectId: string, chatId: string): boolean =>
  map.get(projectScopeKey(projectId, `deletedChat:${chatId}`)) === true;

const forget = (map: ScopeMap, isGone: (key: string) => boolean) => {
  for (const key of map.keys()) if (isGone(key)) setScopeValue(map, key, undefined);
};

/** The project was deleted or is closed to the user; sends that are under way look for the mark. */
export function forgetProjectScope(map: ScopeMap, projectId: string): void {
  const start = projectScopeKey(projectId, '');
  forget(map, (key) => key.startsWith(start));
  setScopeValue(map, deletedProjectKey(projectId), true);
}

/** The same for a chat. True when it was the last one that the user had open. */
export function forgetChat(map: ScopeMap, projectId: string, chatId: string): boolean {
  const keyOf = (name: string) => projectScopeKey(projectId, name);
  const own = ['draft', 'scroll', 'history', 'pending', 'clarify'].map((name) =>
    keyOf(`${name}:chat:${chatId}`),
  );
  const recommendation = keyOf('recommendation:');
  setScopeValue(map, keyOf(`deletedChat:${chatId}`), true);
  forget(
    map,
    (key) =>
      own.includes(key) ||
      (key.startsWith(recommendation) && readScope<{ chatId?: string }>(map, key)?.chatId === chatId),
  );
  const wasLast = map.get('lastRoute') === chatPath(projectId, chatId);
  if (wasLast) setScopeValue(map, 'lastRoute', undefined);
  return wasLast;
}

export const projectPath = (projectId: string): string => `/work/project/${encodeURIComponent(projectId)}`;
export const chatPath = (projectId: string, chatId: string): string =>
  `/work/chat/${encodeURIComponent(projectId)}/${encodeURIComponent(chatId)}`;

/** Like a component's state, which is still there when the user comes back. */
export function useScopedState<Value>(key: string, initial: Value): [Value, (value: Value) => void] {
  const map = useWorkScope();
  const subscribe = useCallback(
    (notify: () => void) => subscribeScope(map, (changed) => changed === key && notify()),
    [map, key],
  );
  const value = useSyncExternalStore(subscribe, () => readScope<Value>(map, key));
  const set = useCallback((next: Value) => setScopeValue(map, key, next), [map, key]);
  return [value === undefined ? initial : value, set];
}
