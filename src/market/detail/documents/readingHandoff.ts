import { gcm } from '@noble/ciphers/aes.js';
import { bytesToHex, hexToBytes, randomBytes } from '@noble/ciphers/utils.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { recordOf, textOf } from '~/app/base/records/read';
import { getAccountScope } from '~/app/net/accountScope';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { userKey } from '~/app/net/userKey';
import { normalizeCode } from '~/market/data/quotes/quoteCells';

// A page hands a document's text to the reading page without writing it into the address, and so that nobody else who
// uses the device can read it.

export interface ReadingEntry {
  title: string;
  date: string;
  body: string;
  attachment: string;
  /** By these the reading page asks for the full text; they travel in the address. */
  detailId: string;
  documentId: string;
}

const PREFIX = userKey('orvex:stock-reading', '');
const DAY_MS = 86_400_000;
const LIMIT = 12;
const ENTRY_ID = /^(\d+)-[0-9a-f]{32}$/;

const encode = (text: string) => new TextEncoder().encode(text);
const digest = (text: string) => sha256(encode(text));

/** Null while nobody can be told apart from the next user. */
function keyFor(code: string, kind: string, entryId: string): Uint8Array | null {
  const { identity, readable } = getAccountScope();
  if (!readable) return null;
  const owner = identity === 'anonymous' ? ['session', resolveSessionId()] : ['user', identity];
  return digest(JSON.stringify([owner, normalizeCode(code), kind, entryId]));
}

const storageKeyOf = (entryId: string) =>
  `${PREFIX}${ENTRY_ID.exec(entryId)?.[1] ?? ''}-${bytesToHex(digest(entryId))}`;

/** Makes room for one more. */
function forgetOldEntries(now: number): void {
  const keys = Object.keys(localStorage)
    .filter((key) => key.startsWith(PREFIX))
    .sort();
  keys.forEach((key, index) => {
    const time = Number(key.slice(PREFIX.length).split('-')[0]);
    if (index <= keys.length - LIMIT || !(time > now - DAY_MS)) localStorage.removeItem(key);
  });
}

function store(entryId: string, sealed: string): boolean {
  try {
    forgetOldEntries(Date.now());
    localStorage.setItem(storageKeyOf(entryId), sealed);
    return localStorage.getItem(storageKeyOf(entryId)) === sealed;
  } catch {
    return false;
  }
}

/** The address of the page that shows this document of a security. */
export function buildReadingPath(zoltCode: string, kind: string, entry: Partial<ReadingEntry>): string {
  const { title = '', date = '', body = '', attachment = '', detailId, documentId } = entry;
  const entryId = `${Date.now()}-${bytesToHex(randomBytes(16))}`;
  const query = new URLSearchParams();
  if (detailId) query.set('detailId', detailId);
  if (documentId) query.set('documentId', documentId);
  const key = [title, date, body, attachment].some(Boolean) && keyFor(zoltCode, kind, entryId);
  if (key) {
    const nonce = randomBytes(12);
    const text = gcm(key, nonce).encrypt(encode(JSON.stringify({ title, date, body, attachment })));
    const sealed = bytesToHex(nonce) + bytesToHex(text);
    if (!store(entryId, sealed)) query.set('entry', sealed);
  }
  const path = `/assets/stock/${encodeURIComponent(zoltCode)}/read/${encodeURIComponent(kind)}/${entryId}`;
  return query.size ? `${path}?${query.toString()}` : path;
}

function open(zoltCode: string, kind: string, entryId: string, sent: string | null): unknown {
  const [, time] = ENTRY_ID.exec(entryId) ?? [];
  const age = Date.now() - Number(time);
  if (!(age >= 0 && age < DAY_MS)) return null;
  try {
    const key = keyFor(zoltCode, kind, entryId);
    const sealed = sent ?? localStorage.getItem(storageKeyOf(entryId));
    if (!key || !sealed) return null;
    const text = gcm(key, hexToBytes(sealed.slice(0, 24))).decrypt(hexToBytes(sealed.slice(24)));
    return JSON.parse(new TextDecoder().decode(text));
  } catch {
    // Damaged, or somebody else's.
    return null;
  }
}

/** What was handed over; for everybody else only what the address tells. */
export function readReadingEntry(
  zoltCode: string,
  kind: string,
  entryId: string,
  search: string,
): ReadingEntry {
  const query = new URLSearchParams(search);
  const { title, date, body, attachment } = recordOf(open(zoltCode, kind, entryId, query.get('entry')));
  return {
    title: textOf(title),
    date: textOf(date),
    body: textOf(body),
    attachment: textOf(attachment),
    detailId: query.get('detailId') ?? '',
    documentId: query.get('documentId') ?? '',
  };
}
