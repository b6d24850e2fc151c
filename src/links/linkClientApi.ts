import { type Fields, numberOf, recordsOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { getLinkStatus } from '~/chat/partners/linkApi';
import { getFromLink, readPage } from '~/chat/partners/linkService';
import { activityTime } from './activityTime';
import { readContactsRevision } from './contactsRevision';

/** What a client asked the advisor's digital human. */
export interface LinkConversation {
  recordId: string;
  /** Under which the chat knows the conversation. */
  a2aRecordId: string;
  bindingId: string;
  shareId: string;
  title: string;
  lastQuestion: string;
  lastActiveAt: string;
  updateTimeMills?: number;
}

export interface LinkClient {
  id: string;
  relationshipId: string;
  /** Whom a remark is written for; "" where none can be. */
  remarkTargetId: string;
  /** Whose consultation is ended and restored; "" where none can be. */
  consultationRelationshipId: string;
  originalName: string;
  remarkName: string;
  /** "UNBOUND" once the advisor has ended it. */
  consultStatus: string;
  userId?: number;
  name: string;
  organization: string;
  avatarUrl: string;
  conversations: LinkConversation[];
  conversationCount: number;
}

interface CachedLinkConversation extends LinkConversation {
  clientRelationshipId: string;
  clientUserId?: number;
  clientName: string;
  clientAvatarUrl: string;
}

const PAGE_SIZE = 100;

const firstText = (...values: unknown[]) => values.map(textOf).find(Boolean) ?? '';

function readConversation(row: Fields, place: number, relationshipId: string): LinkConversation {
  const a2aRecordId = textOf(row.a2aRecordId);
  return {
    recordId: a2aRecordId || `${relationshipId}-${place + 1}`,
    a2aRecordId,
    bindingId: textOf(row.bindingId),
    shareId: textOf(row.shareId),
    title: textOf(row.title),
    lastQuestion: textOf(row.lastQuestion),
    lastActiveAt: textOf(row.lastActiveAt),
    updateTimeMills: activityTime(row.lastActiveAt),
  };
}

function readClient(row: Fields): LinkClient {
  const id = firstText(row.userId, row.clientId, row.id);
  const relationshipId = textOf(row.relationshipId) || id;
  const conversations = recordsOf(row.conversations as Fields[]).map((one, place) =>
    readConversation(one, place, relationshipId),
  );
  return {
    id,
    relationshipId,
    remarkTargetId: textOf(row.userId),
    consultationRelationshipId: textOf(row.relationshipId),
    originalName: firstText(row.originalName, row.displayName),
    remarkName: textOf(row.remarkName),
    consultStatus: textOf(row.consultStatus) || 'BOUND',
    userId: numberOf(row.userId),
    name: firstText(row.displayName, row.userName, row.customerName, row.name, row.nickName) || '—',
    organization: firstText(row.organizationName, row.organization),
    avatarUrl: textOf(row.avatarUrl),
    conversations,
    conversationCount: conversations.length,
  };
}

/** Clients whose connection changes while the pages are read come twice. */
function merge(earlier: LinkClient, later: LinkClient): LinkClient {
  const conversations = new Map(earlier.conversations.map((one) => [one.recordId, one]));
  for (const one of later.conversations) conversations.set(one.recordId, one);
  return { ...later, conversations: [...conversations.values()], conversationCount: conversations.size };
}

const lastActivity = ({ conversations }: LinkClient) =>
  Math.max(0, ...conversations.map(({ updateTimeMills = 0 }) => updateTimeMills));

async function loadClients(): Promise<LinkClient[]> {
  if ((await getLinkStatus()) !== 'activated') return [];
  const clients = new Map<string, LinkClient>();
  const seen = new Set<string>();
  for (let current = 1, isFollowed = true; isFollowed; current += 1) {
    const page = await getFromLink('/customer-connections', readPage, { current, pageSize: PAGE_SIZE });
    isFollowed = page.isFollowed(current, PAGE_SIZE) ?? false;
    const content = JSON.stringify(page.rows);
    // A service that doesn't turn the page would be asked for ever, and one that leaves an announced page empty hides clients.
    const isMissing = !page.rows.length && page.isFollowed(Math.max(1, current - 1), PAGE_SIZE);
    if (seen.has(content) || isMissing) throw new Error('Invalid Link customer pagination');
    seen.add(content);
    for (const client of page.rows.map(readClient)) {
      const earlier = clients.get(client.id);
      if (client.id) clients.set(client.id, earlier ? merge(earlier, client) : client);
    }
  }
  return [...clients.values()].sort((one, other) => lastActivity(other) - lastActivity(one));
}

const clients = forAccount(loadClients, { keeps: (list) => list.length > 0 });
let knownRevision = '';

/** The clients of the signed-in advisor, the latest active first. */
export function listLinkClients(): Promise<LinkClient[]> {
  const revision = readContactsRevision();
  if (revision !== knownRevision) clients.forget();
  knownRevision = revision;
  return clients.get();
}

/** From the last list, by the id of the relationship or of the client. */
export function getCachedLinkClient(id: string): LinkClient | null {
  const list = clients.peek() ?? [];
  return list.find((one) => one.relationshipId === id) ?? list.find((one) => one.id === id) ?? null;
}

/** From the last list, with whose it is. */
export function getCachedLinkConversation(recordId: string): CachedLinkConversation | null {
  for (const { relationshipId, userId, name, avatarUrl, conversations } of clients.peek() ?? []) {
    const conversation = conversations.find((one) => one.recordId === recordId);
    if (conversation)
      return {
        ...conversation,
        clientRelationshipId: relationshipId,
        clientUserId: userId,
        clientName: name,
        clientAvatarUrl: avatarUrl,
      };
  }
  return null;
}

export const forgetLinkClients = (): void => clients.forget();
