/*
 * Serves both sides of the relationships between advisors and clients, which are kept in the
 * contacts module. A handler looks up the contact for the session's user and for the side that
 * user must be on, then changes that Contact in place, so the other side sees it in its next
 * request. assistantOf and clientOf turn the same contact into what the client or the advisor
 * gets. A local route without a session fills the world with clients and visits, and resetContacts
 * undoes the changes to contacts.
 */
import { randomUUID } from 'node:crypto';
import { allowReading } from '../../agent/conversationRights';
import { cardOf, hasLinks, portrait, setLinks } from '../../links/cards';
import { clientName } from '../../links/clientName';
import {
  addContact,
  contactsOf,
  findContact,
  minutesAgo,
  resetContacts,
  seededContact,
  visitPages,
  type Binding,
  type Contact,
} from '../../links/contacts';
import { feedOf } from '../../links/feedOf';
import { activated, done, fieldsOf, pageIn, refused } from '../../links/replies';
import { otherOrigin } from '../../otherOrigin';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { readPhone, type User } from '../../world';
import { answerAhead } from '../chat/agent';
import { filePastConversation } from '../chat/chatData';

const BASE = '/aggregation/upstream/api/v0/link';
const CONSULTATION_ENDED = 11018;
/**
 * The feed's page size is fixed here; the pageSize in a request is not read.
 */
const FEED_PAGE = 20;

/**
 * One answer wherever the handlers below find no contact or binding for the user.
 */
const noContact = refused(403, 'There is no such contact.');

const named = (own: string, remarkName: string) => ({
  displayName: remarkName || own,
  originalName: own,
  remarkName,
});

/**
 * What the client sees. The assertion on the card is a precondition: an advisor in a contact must
 * have a card, or reading digitalHumanId from it throws.
 */
const assistantOf = ({ advisorId, relationshipId, remarks, bindings }: Contact) => {
  const card = cardOf({ userid: advisorId })!;
  return {
    relationshipId,
    digitalHumanId: card.digitalHumanId,
    ...named(card.displayName, remarks.DIGITAL_HUMAN),
    avatarUrl: card.avatarUrl,
    userId: advisorId,
    conversations: bindings,
  };
};

/**
 * What the advisor sees. The call is needed for the picture's address, which lies on another
 * origin; the name is encoded because it becomes part of the path. The contact's shareId is copied
 * into each binding of the reply and is not stored there.
 */
const clientOf = (
  call: Call,
  { client, relationshipId, remarks, isConsulting, bindings, shareId }: Contact,
) => ({
  userId: client.userid,
  relationshipId,
  ...named(client.name, remarks.USER),
  organizationName: client.organization ?? '',
  avatarUrl: client.hasPicture ? `${otherOrigin(call)}/portraits/${encodeURIComponent(client.name)}` : null,
  consultStatus: isConsulting ? 'BOUND' : 'UNBOUND',
  conversations: bindings.map((binding) => ({ ...binding, shareId })),
});

/** Changes a relationship; only one of its two sides may. */
const changing = (side: 'advisor' | 'client', change: (contact: Contact) => void) =>
  signedIn(({ params }, user) => {
    // The side decides who may do this: ending a consultation looks among the contacts the user
    // advises, hiding among those where the user is the client.
    const contact = findContact(user, side, params.id);
    if (!contact) return noContact;
    change(contact);
    return done(true);
  });

/**
 * Saves what one side calls the other. targetType decides in which role the user's contacts are
 * searched and which of the two remarks is written, so the sides do not overwrite each other's.
 */
function rename(call: Call, user: User) {
  const { targetType, targetId, remarkName } = fieldsOf(call);
  const isAssistant = targetType === 'DIGITAL_HUMAN';
  // An assistant is named by the id on the advisor's card and a client by userid. The card's id is
  // turned into text to match what the body holds.
  const contact = contactsOf(user, isAssistant ? 'client' : 'advisor').find((one) =>
    isAssistant
      ? `${cardOf({ userid: one.advisorId })?.digitalHumanId}` === targetId
      : one.client.userid === targetId,
  );
  // The limit counts code points before trimming. Empty text passes and brings the own name back
  // through named.
  if (!contact || typeof remarkName !== 'string' || [...remarkName].length > 30)
    return refused(400, 'Name a contact, and give up to 30 characters.');
  contact.remarks[isAssistant ? 'DIGITAL_HUMAN' : 'USER'] = remarkName.trim();
  return done(true);
}

/**
 * Ties a client's conversation to the relationship. Both checks come before the first change, so a
 * refused request leaves nothing behind.
 */
function bind(call: Call, user: User) {
  const { relationshipId, a2aRecordId, conversationTitle, lastQuestion } = fieldsOf(call);
  const contact = findContact(user, 'client', relationshipId);
  if (!contact) return noContact;
  if (!a2aRecordId || !conversationTitle) return refused(400, 'Name the conversation.');
  // The templates make text of whatever type the body held, and a missing question becomes empty
  // text instead of 'undefined'.
  const binding: Binding = {
    bindingId: randomUUID(),
    a2aRecordId: `${a2aRecordId}`,
    title: `${conversationTitle}`,
    lastQuestion: `${lastQuestion ?? ''}`,
    lastActiveAt: minutesAgo(0),
  };
  // Latest first, the order that editBinding keeps as well.
  contact.bindings.unshift(binding);
  // A new question brings a hidden assistant back into the client's list.
  contact.isHidden = false;
  // Gives the advisor the right to the conversation under the same text id that the binding
  // stores.
  allowReading(binding.a2aRecordId, contact.advisorId);
  return done({ bindingId: binding.bindingId });
}

/**
 * The request names just the binding, so all contacts in which the user is the client are
 * searched, and the first match ends the loop.
 */
function editBinding(call: Call, user: User) {
  const { conversationTitle, lastQuestion } = fieldsOf(call);
  for (const contact of contactsOf(user, 'client')) {
    const binding = contact.bindings.find(({ bindingId }) => bindingId === call.params.id);
    if (!binding) continue;
    Object.assign(binding, { title: conversationTitle, lastQuestion, lastActiveAt: minutesAgo(0) });
    // Moves the edited binding to the front: editing C in A, B, C gives C, A, B. Object.assign
    // kept the same object, so comparing by identity leaves out the old place and no other.
    contact.bindings = [binding, ...contact.bindings.filter((one) => one !== binding)];
    return done(null);
  }
  return noContact;
}

/**
 * Reads on from a position and not from a page number: the caller sends back how many visits and
 * conversations it has already had, and feedOf goes on from there.
 */
function readFeed({ query }: Call, user: User) {
  const contact = findContact(user, 'advisor', query.get('relationshipId'));
  if (!contact) return noContact;
  // A count that is left out reads as null, which Number turns into 0.
  const [visits, conversations] = ['visitConsumed', 'conversationConsumed'].map((name) =>
    Number(query.get(name)),
  );
  const isFirst = query.get('current') === '1';
  // Page 1 must come with nothing consumed, and a later page with something. Page 2 with 0 and 0
  // is refused, as it would show the first entries again; so is page 1 with 20 visits consumed.
  if (isFirst !== (visits + conversations === 0))
    return refused(400, 'Each page goes on from the one before.');
  return done(feedOf(contact, { visits, conversations }, FEED_PAGE));
}

/**
 * Deletes a visit only in the version that the advisor saw. If the version has changed since,
 * nothing matches and the reply is 409, so a newer visit is not lost unseen. Deleting the same one
 * twice gives 409 the second time.
 */
function deleteVisit(call: Call, user: User) {
  const { relationshipId, activityType, creativeId, activityVersion } = fieldsOf(call);
  const contact = findContact(user, 'advisor', relationshipId);
  if (!contact || activityType !== 'VISIT') return noContact;
  const visit = contact.visits.find(
    ({ version, creative }) => version === activityVersion && `${creative.id}` === creativeId,
  );
  if (!visit) return refused(409, '客户刚刚又访问过，请刷新后再删除');
  contact.visits = contact.visits.filter((one) => one !== visit);
  return done(true);
}

const QUESTIONS = [
  '贵州茅台的分红怎么样？',
  '招商银行现在的估值贵不贵？',
  '宁德时代最近为什么涨跌？',
  '黄金还能买吗？',
];

/** Two of three have asked something, which their advisor can read. */
async function addClients(advisor: User, count: number, origin: string): Promise<void> {
  // Tops up to the count and takes nobody away: with 4 contacts, a count of 10 adds 6 and a count
  // of 3 adds none.
  const missing = Math.max(0, count - contactsOf(advisor, 'advisor').length);
  const add = async (_: unknown, place: number) => {
    const userid = `${advisor.userid}${place + 1001}`;
    const client = { userid, name: clientName(place), organization: '', hasPicture: place % 4 === 0 };
    const contact = addContact(advisor.userid, client);
    // Places 2, 5, 8 and so on stop here, as contacts without a conversation.
    if (place % 3 === 2) return;
    // The questions come round again after the fourth. Times go back 40 minutes for each place, so
    // place 0 asked 40 minutes ago and place 3 asked 160 minutes ago.
    const [title, contextId, ago] = [QUESTIONS[place % QUESTIONS.length], randomUUID(), 40 * (place + 1)];
    // The answer has to exist first, because its task id is filed with the conversation.
    const taskIds = [await answerAhead(title, contextId, origin)];
    filePastConversation({ contextId, userId: userid, title, favoriteFlag: false, taskIds, minutesAgo: ago });
    // The same contextId is filed, opened to the advisor and bound below; a different id in one of
    // these would leave the binding pointing at nothing readable.
    allowReading(contextId, advisor.userid);
    const binding = { bindingId: randomUUID(), a2aRecordId: contextId, title, lastQuestion: title };
    contact.bindings.push({ ...binding, lastActiveAt: minutesAgo(ago) });
  };
  // The part of add before its await runs at once for each place, so contacts are added in order
  // of place although the answers are made side by side.
  await Promise.all(Array.from({ length: missing }, add));
}

/**
 * Upper limit for both clients and visits in one request to the local route.
 */
const MOST = 500;

/** Advisors' digital humans as clients see them, and clients as advisors do. */
export const service: Service = {
  routes: {
    [`GET ${BASE}/personal-assistants`]: signedIn((_call, user) =>
      done(
        contactsOf(user, 'client')
          .filter(({ isHidden }) => !isHidden)
          .map(assistantOf),
      ),
    ),
    [`GET ${BASE}/contacts/:id/consultation/check`]: signedIn(({ params }, user) => {
      const contact = findContact(user, 'client', params.id);
      if (!contact) return noContact;
      return contact.isConsulting
        ? done(true)
        : { code: CONSULTATION_ENDED, success: false, message: 'ended', data: null };
    }),
    [`POST ${BASE}/contacts/:id/consultation/end`]: changing('advisor', (one) => (one.isConsulting = false)),
    [`POST ${BASE}/contacts/:id/consultation/restore`]: changing(
      'advisor',
      (one) => (one.isConsulting = true),
    ),
    [`POST ${BASE}/contacts/:id/hide-assistant`]: changing('client', (one) => (one.isHidden = true)),
    [`POST ${BASE}/contacts/remark`]: signedIn(rename),
    [`POST ${BASE}/context-bindings`]: signedIn(bind),
    [`POST ${BASE}/context-bindings/:id/edit`]: signedIn(editBinding),
    'POST /api/nginx-api/chat-history-tag/add': signedIn(() => done(null)),
    [`GET ${BASE}/customer-connections`]: activated((call, user) => {
      // The page is cut first and then mapped, so clientOf runs for the contacts on it and not for
      // the whole list.
      const page = pageIn(call, contactsOf(user, 'advisor'));
      return page
        ? done({ ...page, data: page.data.map((one) => clientOf(call, one)) })
        : refused(400, 'Which page?');
    }),
    [`GET ${BASE}/customer-activities`]: activated(readFeed),
    [`POST ${BASE}/customer-activities/delete`]: activated(deleteVisit),
    /** Clients' pictures need no session. */
    'GET /portraits/:name': ({ params }) =>
      new Reply(200, portrait(params.name), { 'content-type': 'image/svg+xml' }),
    'POST /local/link': async ({ body, headers }) => {
      // Renamed because activated is already the wrapper imported above.
      const { consulting, activated: isActivated, clients, visits } = Object(body) as Record<string, unknown>;
      const { user } = readPhone();
      // Checked before anything changes, so a bad number leaves the world as it was. A field left
      // out counts as 0, and text that is no number fails because the comparison is negated.
      if ([clients, visits].some((count = 0) => !(Number(count) >= 0 && Number(count) <= MOST)))
        return new Reply(400, { message: `"clients" and "visits" go up to ${MOST}` });
      // Consulting and visits apply to this one contact, while activation and the number of
      // clients apply to the phone's user.
      const contact = seededContact();
      if (consulting !== undefined) contact.isConsulting = consulting !== false;
      if (isActivated !== undefined) setLinks(user, isActivated !== false);
      // Awaited, so the count in the reply already includes the new clients and their
      // conversations are in place.
      if (clients !== undefined) await addClients(user, Number(clients), `http://${headers.host}`);
      if (visits !== undefined) visitPages(contact, Number(visits));
      return {
        consulting: contact.isConsulting,
        activated: hasLinks(user),
        clients: contactsOf(user, 'advisor').length,
        visits: contact.visits.length,
      };
    },
  },
  reset: resetContacts,
};
