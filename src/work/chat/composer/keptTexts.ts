import { listOf, textFieldsOf } from '~/app/base/records/read';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import { userKey } from '~/app/net/userKey';
import type { WorkComposerDraft, WorkComposerSubmission } from './ComposerDraft';

const MOST = 50;
const NAME = 'orvex_work_drafts';
const keyOf = (identity: string) => userKey(NAME, identity);

type Kept = [key: string, text: string, submission?: WorkComposerSubmission];

function keptIn(entry: unknown): Kept[] {
  const [key, text, tried] = listOf(entry).slice(0, 3);
  const submission = textFieldsOf(tried, 'clientMsgId', 'messageText', 'fingerprint');
  if (typeof key !== 'string' || typeof text !== 'string') return [];
  return [[key, text, submission.clientMsgId ? submission : undefined]];
}

/** By the draft's key, the latest last. */
const texts = recordOnDevice<Kept[]>({
  place: {
    name: NAME,
    read: (identity) => localStorage.getItem(keyOf(identity)) ?? '',
    write: (identity, text) =>
      text ? localStorage.setItem(keyOf(identity), text) : localStorage.removeItem(keyOf(identity)),
  },
  read: (stored) => (Array.isArray(stored) ? stored.flatMap(keptIn) : undefined),
  atOnce: true,
});

/** What somebody was writing when the phone closed the page of a chat, or the page was loaded anew. */
export function keptDraft(key: string): WorkComposerDraft {
  const [, text = '', submission] = texts.peek()?.find(([known]) => known === key) ?? [];
  return { text, submission };
}

/**
 * "" once the message has arrived. One whose page was closed on its way may have, too: with what it was sent as, the
 * service keeps it once. It waits in one place only.
 */
export function keepText(key: string, text: string, submission?: WorkComposerSubmission): void {
  const known = keptDraft(key);
  if (known.text === text && known.submission === submission) return;
  const isSame = (other?: WorkComposerSubmission) =>
    !!submission && other?.clientMsgId === submission.clientMsgId;
  const others = (texts.peek() ?? []).filter(([other, , sent]) => other !== key && !isSame(sent));
  try {
    texts.set(text ? [...others.slice(1 - MOST), [key, text, submission]] : others);
  } catch {
    // Nothing is kept while the user logs out.
  }
}
