import { PRODUCT_ORIGIN } from '~/app/base/settings';

/** Opens one of our routes from anywhere. */
export const publicRouteLink = (path: string): string => `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/#${path}`;

export const sharedConversationLink = (shareId: string): string =>
  publicRouteLink(`/SharePreview?wxShareId=${encodeURIComponent(shareId)}`);
