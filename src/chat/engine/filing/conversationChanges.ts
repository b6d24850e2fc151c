import { listOf } from '~/app/base/records/read';

type Change = 'deleted' | 'renamed';

const KEY = 'orvex:conversation-changes';
const MOST = 50;
/** The phone's other pages write too; not every phone tells of it at once. */
const LOOK_AT = ['storage', 'focus', 'orvex:page-visible'];

/** Also where the page's storage is forbidden. */
const own: string[] = [];
const listeners = new Set<() => void>();
const tell = () => [...listeners].forEach((listener) => listener());

function readStored(): string[] {
  try {
    return listOf(JSON.parse(localStorage.getItem(KEY) ?? '[]')).map(String);
  } catch {
    return [];
  }
}

/**
 * What users have lately done to conversations in a list, on whichever page of the phone. Who keeps a copy of one asks
 * here before he goes on with it.
 */
export const conversationChanges = {
  note(contextId: string, change: Change): void {
    const entry = `${change} ${contextId}`;
    own.push(entry);
    try {
      localStorage.setItem(KEY, JSON.stringify([...readStored(), entry].slice(-MOST)));
    } catch {
      // This page knows all the same.
    }
    tell();
  },
  has(contextId: string, change: Change): boolean {
    const entry = `${change} ${contextId}`;
    return own.includes(entry) || readStored().includes(entry);
  },
  /** Tells that there may be a change. */
  watch(listener: () => void): () => void {
    if (!listeners.size) for (const event of LOOK_AT) window.addEventListener(event, tell);
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (!listeners.size) for (const event of LOOK_AT) window.removeEventListener(event, tell);
    };
  },
};
