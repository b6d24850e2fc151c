import type { LinkClient } from '../linkClientApi';

/** Where the advisor reads what a client asked. The share is the one through which the client came, if it is to show. */
export function clientConversationPath(
  { name, userId }: Pick<LinkClient, 'name' | 'userId'>,
  contextId: string,
  shareId = '',
): string {
  const query = new URLSearchParams({ contextId, from: 'linkClient' });
  if (shareId) query.set('creativeShareId', shareId);
  if (name) query.set('clientName', name);
  if (userId !== undefined) query.set('clientUserId', String(userId));
  return `/zoltGPT?${query}`;
}
