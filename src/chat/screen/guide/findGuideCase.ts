import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { isSuccess } from '~/app/base/records/isSuccess';
import { forkSharedRepo, getShare } from '~/chat/engine/services/chatDataApi';
import { getWorkVariantDialogue, type LocaleKey } from '~/tasks/onboarding/onboardingApi';

/** Copies a shared conversation and its files into one of the user's own; gives its id, or the shared one's. */
async function forkSharedCase(shareId: string, sourceContextId: string): Promise<string> {
  const contextId = newId();
  try {
    const reply = await forkSharedRepo({ shareId, sourceContextId, contextId });
    return isSuccess(reply) ? contextId : sourceContextId;
  } catch {
    return sourceContextId;
  }
}

/** The conversation in which a prepared question is answered already; "" when there is none to show. */
export async function findGuideCase(variantId: number, localeKey: LocaleKey): Promise<string> {
  const shareId = await getWorkVariantDialogue(variantId, localeKey);
  if (!shareId) return '';
  const { data } = await getShare({ shareId, businessCode: DEFAULT_BUSINESS_CODE });
  return data?.contextId ? forkSharedCase(shareId, data.contextId) : '';
}

export const sharedCasePath = (contextId: string): string =>
  `/zoltGPT/true?${new URLSearchParams({ contextId })}`;
