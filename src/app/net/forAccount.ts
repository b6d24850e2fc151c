import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { shownLanguage } from '~/i18n/shownLanguage';
import { getAccountScope, isAccountScopeReadable, watchAccount } from './accountScope';
import { runAccountScopedRequest } from './runAccountScopedRequest';

/** A page stays open for days: what is kept longer is wrong by then. */
const USUAL_MINUTES = 10;

/**
 * Who asks later asks anew: after 30 seconds screens say that the answer is late, and their button must send something.
 * Some ask for several things in turn.
 */
export const JOINABLE_MS = 20_000;

/** What tells one value from another, such as an id or a language. */
type Key = readonly (string | number | undefined)[];

/** A function in place of the promise gets a signal, so that the request ends when somebody asks anew. */
type Asked<Value> = Promise<Value> | ((signal: AbortSignal) => Promise<Value>);

interface UnderWay<Value> {
  answer: Promise<Value>;
  language: AppLanguage;
  since: number;
  request: AbortController;
  /** Who asked for it gets its answer; nobody else does. */
  isForgotten?: boolean;
  /** What took its place, because it hung, was forgotten or spoke another language. */
  newer?: Promise<Value>;
}

interface Options<Value> {
  /** How long a value serves; ten by default. `Infinity` is for what the page itself keeps right. */
  minutes?: number;
  /** It tells of a day: it serves until midnight. */
  isOfToday?: boolean;
  /** How many values are kept; those that came first go. */
  most?: number;
  /** Says no to a value that the next caller should ask for again. */
  keeps?: (value: Value) => boolean;
}

export interface AccountMemory<K extends Key, Value> {
  /**
   * What is kept in the language of now, else one request for all who ask meanwhile. Rejects when the account has changed
   * on the way.
   */
  get: (...key: K) => Promise<Value>;
  /** Asks in any case; until the answer comes, and when it fails, the old value stays. */
  reload: (...key: K) => Promise<Value>;
  /** The last answer that still serves, in whatever language. */
  peek: (...key: K) => Value | undefined;
  /** For what a write has answered. */
  set: (value: Value, ...key: K) => void;
  /** Everything whose key begins like this, also what is still on its way; without a key, all. */
  forget: (...start: K | Partial<K>) => void;
}

/** A memory for answers that belong to whoever is signed in. It is empty as soon as somebody else is. */
export function forAccount<K extends Key, Value>(
  ask: (...key: K) => Asked<Value>,
  {
    isOfToday = false,
    minutes = isOfToday ? Number.POSITIVE_INFINITY : USUAL_MINUTES,
    most = Number.POSITIVE_INFINITY,
    keeps = () => true,
  }: Options<Value> = {},
): AccountMemory<K, Value> {
  const kept = new Map<string, { value: Value; until: number; language: AppLanguage }>();
  const underWay = new Map<string, UnderWay<Value>>();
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

  function keep(name: string, value: Value, language = shownLanguage()) {
    const midnight = isOfToday ? new Date().setHours(24, 0, 0, 0) : Number.POSITIVE_INFINITY;
    kept.set(name, { value, until: Math.min(Date.now() + minutes * 60_000, midnight), language });
    if (kept.size > most) kept.delete([...kept.keys()][0]);
  }

  function find(key: K) {
    currentOwner();
    const entry = kept.get(nameOf(key));
    return entry && Date.now() < entry.until ? entry : undefined;
  }

  function reload(...key: K): Promise<Value> {
    const scope = currentOwner();
    const name = nameOf(key);
    const language = shownLanguage();
    const pending = underWay.get(name);
    const isJoinable =
      pending?.language === language && !pending.isForgotten && Date.now() - pending.since < JOINABLE_MS;
    if (isJoinable) return pending.answer;
    const request = new AbortController();
    const send = async () => {
      const asked = ask(...key);
      return typeof asked === 'function' ? asked(request.signal) : asked;
    };
    const isNewest = () => underWay.get(name) === mine;
    const answer = runAccountScopedRequest(send, { scope })
      .then(
        (value) => {
          if (isNewest() && !mine.isForgotten && keeps(value)) keep(name, value, language);
          return value;
        },
        (error: unknown) => {
          // Who asked first needn't hear that it was given up.
          if (mine.newer) return mine.newer;
          throw error;
        },
      )
      .finally(() => {
        if (isNewest()) underWay.delete(name);
      });
    const mine: UnderWay<Value> = { answer, language, since: Date.now(), request };
    underWay.set(name, mine);
    if (pending) {
      pending.newer = answer;
      pending.request.abort();
    }
    return answer;
  }

  return {
    peek: (...key) => find(key)?.value,
    reload,
    get: (...key) => {
      const entry = find(key);
      return entry?.language === shownLanguage() ? Promise.resolve(entry.value) : reload(...key);
    },
    set: (value, ...key) => {
      currentOwner();
      const name = nameOf(key);
      underWay.delete(name);
      keep(name, value);
    },
    forget: (...start) => {
      const prefix = nameOf(start);
      for (const name of kept.keys()) if (name.startsWith(prefix)) kept.delete(name);
      for (const [name, pending] of underWay) if (name.startsWith(prefix)) pending.isForgotten = true;
    },
  };
}
