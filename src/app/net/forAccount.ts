import { getAccountScope, isAccountScopeReadable, watchAccount } from './accountScope';
import { runAccountScopedRequest } from './runAccountScopedRequest';

/** What tells one value from another, such as an id or a language. */
type Key = readonly (string | number | undefined)[];

interface Options<Value> {
  /** How long a value serves; by default as long as the page is open. */
  minutes?: number;
  /** It tells of a day: tomorrow it is old. */
  isOfToday?: boolean;
  /** Says no to a value that the next caller should ask for again. */
  keeps?: (value: Value) => boolean;
}

export interface AccountMemory<K extends Key, Value> {
  /** What is kept, else one request for all who ask meanwhile. Rejects when the account has changed on the way. */
  get: (...key: K) => Promise<Value>;
  /** Asks in any case; until the answer comes, and when it fails, the old value stays. */
  reload: (...key: K) => Promise<Value>;
  peek: (...key: K) => Value | undefined;
  /** For what a write has answered. */
  set: (value: Value, ...key: K) => void;
  /** Everything whose key begins like this, also what is still on its way; without a key, all. */
  forget: (...start: K | Partial<K>) => void;
}

/** A memory for answers that belong to whoever is signed in. It is empty as soon as somebody else is. */
export function forAccount<K extends Key, Value>(
  ask: (...key: K) => Promise<Value>,
  { minutes = Number.POSITIVE_INFINITY, isOfToday = false, keeps = () => true }: Options<Value> = {},
): AccountMemory<K, Value> {
  const kept = new Map<string, { value: Value; until: number }>();
  const underWay = new Map<string, Promise<Value>>();
  let owner = undefined as ReturnType<typeof getAccountScope> | undefined;
  let unwatch: (() => void) | undefined;

  function drop() {
    owner = undefined;
    kept.clear();
    underWay.clear();
  }

  function currentOwner() {
    if (owner && !isAccountScopeReadable(owner)) drop();
    unwatch ??= watchAccount((change) => change === 'user' && drop());
    owner ??= getAccountScope();
    return owner;
  }

  const nameOf = (key: readonly unknown[]) => key.map((part) => `${JSON.stringify(part ?? '')},`).join('');

  function keep(name: string, value: Value) {
    const midnight = isOfToday ? new Date().setHours(24, 0, 0, 0) : Number.POSITIVE_INFINITY;
    kept.set(name, { value, until: Math.min(Date.now() + minutes * 60_000, midnight) });
  }

  function peek(...key: K): Value | undefined {
    currentOwner();
    const entry = kept.get(nameOf(key));
    return entry && Date.now() < entry.until ? entry.value : undefined;
  }

  function reload(...key: K): Promise<Value> {
    const scope = currentOwner();
    const name = nameOf(key);
    const pending = underWay.get(name);
    if (pending) return pending;
    const isWanted = () => underWay.get(name) === request;
    const request = runAccountScopedRequest(() => ask(...key), { scope })
      .then((value) => {
        if (isWanted() && keeps(value)) keep(name, value);
        return value;
      })
      .finally(() => {
        if (isWanted()) underWay.delete(name);
      });
    underWay.set(name, request);
    return request;
  }

  return {
    peek,
    reload,
    get: (...key) => {
      const value = peek(...key);
      return value === undefined ? reload(...key) : Promise.resolve(value);
    },
    set: (value, ...key) => {
      currentOwner();
      const name = nameOf(key);
      underWay.delete(name);
      keep(name, value);
    },
    forget: (...start) => {
      const prefix = nameOf(start);
      for (const map of [kept, underWay]) {
        for (const name of map.keys()) if (name.startsWith(prefix)) map.delete(name);
      }
    },
  };
}
