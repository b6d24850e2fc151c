/*
 * Merges a client's visits and conversations into one page of a feed. The caller hands back the
 * two counts it got with the page before. Counts are enough because both lists are latest first,
 * so a page takes from the front of each.
 */
import type { Contact } from './contacts';

interface Consumed {
  visits: number;
  conversations: number;
}

/** What a client read and asked, latest first, after what earlier pages have brought. */
export function feedOf(
  { visits, bindings, shareId }: Contact,
  { visits: read, conversations }: Consumed,
  size: number,
) {
  const left = [
    ...visits.slice(read).map(({ id, version, creative, readMinutes, at }) => ({
      activityId: id,
      activityType: 'VISIT',
      activityVersion: version,
      activityAt: at,
      creativeId: creative.id,
      shareId,
      title: creative.name,
      readMinutes,
      // One without a page has nothing to open.
      shareContent: { available: creative.layout !== 'none', creativeId: creative.id },
    })),
    ...bindings.slice(conversations).map((binding) => ({
      activityId: binding.bindingId,
      activityType: 'CONVERSATION',
      activityAt: binding.lastActiveAt,
      a2aRecordId: binding.a2aRecordId,
      shareId,
      title: binding.title,
      lastQuestion: binding.lastQuestion,
    })),
  ].sort((one, other) => other.activityAt.localeCompare(one.activityAt));
  const data = left.slice(0, size);
  // With 2 visits and 1 conversation consumed, a page of 2 visits and 1 conversation answers 4 and
  // 2.
  const readNow = data.filter(({ activityType }) => activityType === 'VISIT').length;
  return {
    data,
    hasMore: left.length > size,
    visitConsumed: read + readNow,
    conversationConsumed: conversations + data.length - readNow,
  };
}
