import { type Fields, numberOf, recordOf, recordsOf, textOf } from '~/app/base/records/read';
import { getFromLink, isRelationshipId, linkIdOf, postToLink } from '~/chat/partners/linkService';
import { activityTime } from '../activityTime';

/** What a client did: he looked at a creative that was shared with him, or asked the digital human something. */
export interface CustomerActivity {
  activityId: string;
  activityType: string;
  /** Of a conversation, as the chat knows it. */
  a2aRecordId: string;
  /** Through which the client came. */
  shareId: string;
  creativeId: string;
  /** Grows with each visit; only the present one can be deleted. "" where nothing can be. */
  activityVersion: string;
  title: string;
  lastQuestion: string;
  readMinutes?: number;
  /** `available` is undefined where the service doesn't say whether the creative can still be opened. */
  shareContent: { available?: boolean; creativeId: string };
  recordId: string;
  updateTimeMills?: number;
}

/** How many of each kind the pages so far have brought. The service wants to hear it for the next one. */
export interface ActivityCursor {
  visitConsumed: number;
  conversationConsumed: number;
}

export const isVisit = ({ activityType }: CustomerActivity): boolean => activityType === 'VISIT';

const PATH = '/customer-activities';
const PAGE_SIZE = 20;
const START: ActivityCursor = { visitConsumed: 0, conversationConsumed: 0 };

function readActivity(row: Fields): CustomerActivity {
  const [activityId, a2aRecordId] = [textOf(row.activityId), textOf(row.a2aRecordId)];
  const { available, creativeId } = recordOf(row.shareContent);
  return {
    activityId,
    activityType: textOf(row.activityType),
    a2aRecordId,
    shareId: linkIdOf(row.shareId),
    creativeId: linkIdOf(row.creativeId),
    activityVersion: textOf(row.activityVersion),
    title: textOf(row.title),
    lastQuestion: textOf(row.lastQuestion),
    readMinutes: numberOf(row.readMinutes),
    shareContent: {
      available: typeof available === 'boolean' ? available : undefined,
      creativeId: linkIdOf(creativeId),
    },
    recordId: a2aRecordId || activityId,
    updateTimeMills: activityTime(row.activityAt),
  };
}

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) >= 0;

/** What one client did, the latest first. */
export async function listCustomerActivities(
  relationshipId: string,
  page = 1,
  cursor = START,
): Promise<{ items: CustomerActivity[]; cursor: ActivityCursor; hasMore: boolean }> {
  if (!isRelationshipId(relationshipId)) throw new Error('Missing relationship ID');
  const read = (data: unknown, reply: unknown) => {
    const { data: rows, hasMore, visitConsumed, conversationConsumed } = recordOf(data);
    // This service means success by the number 0 alone.
    if (recordOf(reply).code !== 0 || !Array.isArray(rows))
      throw new Error('Invalid customer activities response');
    if (typeof hasMore !== 'boolean' || !isCount(visitConsumed) || !isCount(conversationConsumed))
      throw new Error('Invalid activity cursor');
    const items = recordsOf(rows as Fields[]).map(readActivity);
    return { items, cursor: { visitConsumed, conversationConsumed }, hasMore };
  };
  return getFromLink(PATH, read, { relationshipId, current: page, pageSize: PAGE_SIZE, ...cursor });
}

/** Takes a visit off the client's list; the numbers of the share stay. */
export async function deleteVisitActivity(
  relationshipId: string,
  { activityType, creativeId, activityVersion }: CustomerActivity,
): Promise<void> {
  const isKnown = isRelationshipId(relationshipId) && isRelationshipId(creativeId) && activityVersion;
  if (!isKnown || activityType !== 'VISIT') throw new Error('Invalid visit deletion');
  const visit = { relationshipId, activityType, creativeId, activityVersion };
  if ((await postToLink(`${PATH}/delete`, visit)) !== true) throw new Error('Visit could not be deleted');
}
