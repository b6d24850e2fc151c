import { getAccountScope } from './accountScope';
import { userKey } from './userKey';

/** "" while nobody is signed in, or logs out: then nothing is kept. */
function keyOf(field: string): string {
  const { identity, readable } = getAccountScope();
  return readable && identity !== 'anonymous' ? userKey('orvex_typed_texts', identity, field) : '';
}

/** What somebody was writing in this field when he left the page, or the phone closed it. */
export function readTyped(field: string): string {
  const key = keyOf(field);
  try {
    return (key && localStorage.getItem(key)) || '';
  } catch {
    return '';
  }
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
