import { recordOnDevice } from '~/app/net/recordOnDevice';
import { userKey } from '~/app/net/userKey';

const MOST = 50;
const NAME = 'orvex_work_drafts';
const keyOf = (identity: string) => userKey(NAME, identity);

/** By the draft's key, the latest last. */
const texts = recordOnDevice<[key: string, text: string][]>({
  place: {
    name: NAME,
    read: (identity) => localStorage.getItem(keyOf(identity)) ?? '',
    write: (identity, text) =>
      text ? localStorage.setItem(keyOf(identity), text) : localStorage.removeItem(keyOf(identity)),
  },
  read: (stored) =>
    Array.isArray(stored)
      ? stored.flatMap((entry: unknown) =>
          Array.isArray(entry) && entry.every((part) => typeof part === 'string') && entry.length === 2
            ? [[entry[0], entry[1]] as [string, string]]
            : [],
        )
      : undefined,
});

/** What somebody was writing when the phone closed the page of a chat, or the page was loaded anew. */
export const keptText = (key: string): string => texts.peek()?.find(([known]) => known === key)?.[1] ?? '';

/** "" once the message has gone. */
export function keepText(key: string, text: string): void {
  if (keptText(key) === text) return;
  const others = (texts.peek() ?? []).filter(([known]) => known !== key);
  try {
    texts.set(text ? [...others.slice(1 - MOST), [key, text]] : others);
  } catch {
    // Nothing is kept while the user logs out.
  }
}
