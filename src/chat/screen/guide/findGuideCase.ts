import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { getShare } from '~/chat/engine/services/chatDataApi';
import { getWorkVariantDialogue, type LocaleKey } from '~/tasks/onboarding/onboardingApi';
import { forkSharedCase } from '../shared/forkSharedCase';

/** The conversation in which a prepared question is answered already; "" when there is none to show. */
export async function findGuideCase(variantId: number, localeKey: LocaleKey): Promise<string> {
  const shareId = await getWorkVariantDialogue(variantId, localeKey);
  if (!shareId) return '';
  const { data } = await getShare({ shareId, businessCode: DEFAULT_BUSINESS_CODE });
  const shared = data?.contextId;
  // Everybody may read the example itself, too.
  return shared ? forkSharedCase(shareId, shared).catch(() => shared) : '';
}
