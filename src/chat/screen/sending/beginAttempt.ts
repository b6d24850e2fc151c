import { resolveSessionId } from '~/app/net/resolveSessionId';
import { acquireSendLock, type SendLock } from '~/chat/engine/conversation/sendLock';
import { appStore } from '~/chat/engine/store/store';
import type { SendingPage } from './SendQuestion';

export interface SendAttempt {
  /** False once anything has changed that the question was meant for: it isn't sent then. */
  isCurrent: () => boolean;
  end: () => void;
}

let latest: { personKey: string; lock: SendLock } | undefined;

/** Holds the conversation for one question while that is being checked; undefined when it is busy. */
export function beginAttempt(
  readPage: () => SendingPage | null,
  /** Files that the server holds belong to the session in which they were uploaded. */
  hasServerFiles: boolean,
): SendAttempt | undefined {
  const { personKey = '' } = readPage() ?? {};
  if (latest && latest.personKey !== personKey) latest.lock.release();
  const lock = acquireSendLock(appStore);
  if (!lock) return undefined;
  latest = { personKey, lock };
  const { chatDoc } = appStore.getState().a2a;
  const sessionId = resolveSessionId();
  return {
    isCurrent: () =>
      lock.isCurrent() &&
      readPage()?.personKey === personKey &&
      (!hasServerFiles || (appStore.getState().a2a.chatDoc === chatDoc && resolveSessionId() === sessionId)),
    end: lock.release,
  };
}
