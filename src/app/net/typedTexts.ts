import { getAccountScope, watchAccount } from './accountScope';
import { signedInUser } from './signedInUser';
import { userKey } from './userKey';

/** "" while nobody is signed in, or logs out: then nothing is kept. */
function keyOf(field: string): string {
  const { identity, readable } = getAccountScope();
  return readable && identity !== 'anonymous' ? userKey('orvex_typed_texts', identity, field) : '';
}

/** Texts that this page is sending, by their keys. */
const onTheWay = new Map<string, string>();

function read(key: string): string {
  try {
    return (key && localStorage.getItem(key)) || '';
  } catch {
    return '';
  }
}

/** What somebody was writing in this field when he left the page, or the phone closed it. */
export function readTyped(field: string): string {
  const key = keyOf(field);
  const text = read(key);
  return text === onTheWay.get(key) ? '' : text;
}

/** "" once it was sent or taken out. */
export function keepTyped(field: string, text: string): void {
  const key = keyOf(field);
  if (!key) return;
  try {
    if (text) localStorage.setItem(key, text);
    else localStorage.removeItem(key);
  } catch {
    // Full or forbidden: the text lasts as long as its field.
  }
}

/**
 * Sends what stands in these fields. The page may be closed on its way: until it has arrived the device keeps it for the
 * next page. Whoever comes back to the field on this one mustn't send it again.
 */
export async function sendTyped<Reply>(
  texts: Record<string, string>,
  send: () => Promise<Reply>,
): Promise<Reply> {
  const sent = Object.entries(texts).map(([field, text]) => {
    keepTyped(field, text);
    return [keyOf(field), text] as const;
  });
  for (const [key, text] of sent) onTheWay.set(key, text);
  try {
    const reply = await send();
    // He may have written something else there meanwhile.
    for (const [key, text] of sent) if (key && read(key) === text) localStorage.removeItem(key);
    return reply;
  } finally {
    for (const [key] of sent) onTheWay.delete(key);
  }
}

const LOOK_MS = 1000;

/** Some phones name their user, and so whose text this is, only after a while. */
export function watchLateTyped(field: string, tell: (text: string) => void): () => void {
  if (signedInUser()) return () => undefined;
  const restore = (change: string) => {
    if (change !== 'name') return;
    unwatch();
    const text = readTyped(field);
    if (text) tell(text);
  };
  const unwatch = watchAccount(restore, { everyMs: LOOK_MS });
  return unwatch;
}

/** Tells what another page of the phone keeps for this field from now on, and in place of what. */
export function watchTypedElsewhere(field: string, tell: (text: string, former: string) => void): () => void {
  const follow = ({ key, oldValue, newValue }: StorageEvent) => {
    if (key === keyOf(field)) tell(newValue ?? '', oldValue ?? '');
  };
  window.addEventListener('storage', follow);
  return () => window.removeEventListener('storage', follow);
}
