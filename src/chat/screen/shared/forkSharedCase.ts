import { newId } from '~/app/base/records/dataHelpers';
import { isSuccess } from '~/app/base/records/isSuccess';
import { forkSharedRepo } from '~/chat/engine/services/chatDataApi';

/** Copies what was shared, with its files, into a conversation of the user's own; gives its id. */
export async function forkSharedCase(shareId: string, sourceContextId: string): Promise<string> {
  const contextId = newId();
  const reply = await forkSharedRepo({ shareId, sourceContextId, contextId });
  if (!isSuccess(reply)) throw new Error(`fork-code-${reply?.code}`);
  return contextId;
}

export const sharedCasePath = (contextId: string): string =>
  `/zoltGPT/true?${new URLSearchParams({ contextId })}`;
