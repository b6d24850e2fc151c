import { PRODUCT_ORIGIN } from '~/app/base/settings';

export const sharedConversationLink = (shareId: string): string =>
  `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/#/SharePreview?wxShareId=${encodeURIComponent(shareId)}`;
