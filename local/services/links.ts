/*
 * Plays the link between one client and one advisor, the first two of the world's users. Both
 * sides read and change the same module variables: the bound conversations, whether the advisor
 * still consults, whether the client has hidden the assistant, and the remarks. What one side
 * changes therefore shows in the other's next request. The handlers compare the session's userid
 * with these two users to decide what to show or allow. The shares are fixed, and reset puts the
 * variables back to their start.
 */
import { randomUUID } from 'node:crypto';
import { allowReading } from '../agent/conversationRights';
import { Reply, signedIn, type Call, type Service } from '../service';
import { users, type User } from '../world';

/** Chen Hao advises Lin Yue, who may also ask his digital human. */
const [client, advisor] = users;
const RELATIONSHIP = 71;
const DIGITAL_HUMAN = 5001;
/**
 * Spread into the first of the shares below, which adds the share's own id and time.
 */
const CREATIVE = {
  creativeId: 901,
  creativeName: '四季度资产配置手册',
  creativeDescription: '股、债、黄金怎么配，一图看懂',
};
/** What the advisor has sent to clients, latest first. */
const SHARES = [
  { ...CREATIVE, creativeShareId: 12, lastSharedAt: '2026-03-02 10:20:00' },
  {
    creativeId: 902,
    creativeShareId: 9,
    creativeName: '黄金还能买吗？',
    creativeDescription: '金价的三个推手',
    lastSharedAt: '2026-02-11 16:05:00',
  },
];
/**
 * Sent as the code in the body when consulting is over, where done would send 0.
 */
const CONSULTATION_ENDED = 11018;

interface Binding {
  /**
   * Made here for the binding itself; edits name this one. The a2aRecordId below names the
   * conversation and is what reading rights are given for.
   */
  bindingId: string;
  a2aRecordId: string;
  title: string;
  lastQuestion: string;
}

/**
 * Latest first. Changes put a new array here and leave the old one as it was.
 */
let bindings: Binding[] = [];
let isConsulting = true;
/** The client has taken the digital human off his list; asking it again brings it back. */
let isHidden = false;
/** What one calls the other, in one's own lists only. */
let remarks = { DIGITAL_HUMAN: '', USER: '' };

const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });
/**
 * The string type is a claim, not a check: a body may hold anything, so handlers test what they
 * depend on. Object() makes a missing body an empty object.
 */
const fieldsOf = (call: Call) => Object(call.body) as Record<string, string>;

const noShare = new Reply(404, { code: 404, success: false, message: 'There is no such share.' });
/**
 * The id in the path is text and creativeShareId is a number, so they are compared as text. The
 * result is undefined when nothing matches.
 */
const shareIn = ({ params }: Call) =>
  SHARES.find(({ creativeShareId }) => `${creativeShareId}` === params.id);

/**
 * Anyone but the advisor gets a successful reply with null data and no refusal, and answer is not
 * called for them.
 */
const ofAdvisor = (answer: () => unknown) =>
  signedIn((_call, { userid }) => done(userid === advisor.userid ? answer() : null));

/**
 * An empty remark falls back to the own name, so saving a blank remark undoes the renaming.
 */
const named = (own: string, remarkName: string) => ({
  displayName: remarkName || own,
  originalName: own,
  remarkName,
});

/**
 * Hiding empties the list but leaves the bindings alone, so earlier conversations are there again
 * once a new binding ends the hiding.
 */
const assistantsOf = ({ userid }: User) =>
  userid === client.userid && !isHidden
    ? [
        {
          relationshipId: RELATIONSHIP,
          digitalHumanId: DIGITAL_HUMAN,
          ...named(advisor.name, remarks.DIGITAL_HUMAN),
          userId: advisor.userid,
          conversations: bindings,
        },
      ]
    : [];

/** Changes the relationship; only one of its two sides may. */
const changing = (who: User, change: () => void) =>
  signedIn(({ params }, { userid }) => {
    // A wrong user and a wrong id get the same answer. The id is compared as text because it comes
    // from the path.
    if (userid !== who.userid || params.id !== `${RELATIONSHIP}`)
      return new Reply(403, { code: 403, message: 'There is no such contact.' });
    change();
    return done(true);
  });

const BASE = '/aggregation/upstream/api/v0/link';

/** Advisors, their digital humans and their clients. */
export const service: Service = {
  routes: {
    [`GET ${BASE}/status`]: signedIn(() => done({ linkStatus: 1 })),
    [`GET ${BASE}/personal-assistants`]: signedIn((_call, user) => done(assistantsOf(user))),
    [`GET ${BASE}/contacts/:id/consultation/check`]: signedIn(() =>
      isConsulting ? done(true) : { code: CONSULTATION_ENDED, success: false, message: 'ended', data: null },
    ),
    [`POST ${BASE}/contacts/:id/consultation/end`]: changing(advisor, () => (isConsulting = false)),
    [`POST ${BASE}/contacts/:id/consultation/restore`]: changing(advisor, () => (isConsulting = true)),
    [`POST ${BASE}/contacts/:id/hide-assistant`]: changing(client, () => (isHidden = true)),
    [`POST ${BASE}/contacts/remark`]: signedIn((call, { userid }) => {
      const { targetType, targetId, remarkName } = fieldsOf(call);
      const isAssistant = targetType === 'DIGITAL_HUMAN' && userid === client.userid;
      const isClient = targetType === 'USER' && userid === advisor.userid;
      // The two sides name their contact differently: the client sends the digital human's id,
      // 5001, and the advisor sends the client's userid.
      const isKnown = isAssistant ? targetId === `${DIGITAL_HUMAN}` : isClient && targetId === client.userid;
      // Spreading the text counts code points, so an emoji of one code point counts as 1 where
      // length would say 2. Spaces at the ends count too, since trimming comes later.
      if (!isKnown || typeof remarkName !== 'string' || [...remarkName].length > 30)
        return new Reply(400, { code: 400, message: 'Name a contact, and give up to 30 characters.' });
      // The check above has left just two possible values of targetType, and both are keys of
      // remarks, so no stray key can get in.
      remarks = { ...remarks, [targetType]: remarkName.trim() };
      return done(true);
    }),
    [`POST ${BASE}/context-bindings`]: signedIn((call) => {
      const { a2aRecordId, conversationTitle: title, lastQuestion } = fieldsOf(call);
      if (!a2aRecordId || !title) return new Reply(400, { code: 400, message: 'Name the conversation.' });
      const binding = { bindingId: randomUUID(), a2aRecordId, title, lastQuestion };
      // The new binding goes to the front, which keeps the list latest first.
      bindings = [binding, ...bindings];
      isHidden = false;
      // Without this the advisor would see the binding in the list but would have no right from
      // here to read the conversation behind it.
      allowReading(a2aRecordId, advisor.userid);
      return done({ bindingId: binding.bindingId });
    }),
    [`POST ${BASE}/context-bindings/:id/edit`]: signedIn((call) => {
      const { conversationTitle: title, lastQuestion } = fieldsOf(call);
      // An edited binding keeps its place in the list. An id that matches none leaves the list as
      // it was, and the reply is the same.
      bindings = bindings.map((one) =>
        one.bindingId === call.params.id ? { ...one, title, lastQuestion } : one,
      );
      return done(null);
    }),
    'POST /api/nginx-api/chat-history-tag/add': signedIn(() => done(null)),
    [`GET ${BASE}/digital-human`]: ofAdvisor(() => ({
      digitalHumanId: DIGITAL_HUMAN,
      displayName: advisor.name,
    })),
    [`GET ${BASE}/customer-connections`]: ofAdvisor(() => [
      {
        userId: client.userid,
        relationshipId: RELATIONSHIP,
        ...named(client.name, remarks.USER),
        consultStatus: isConsulting ? 'BOUND' : 'UNBOUND',
        conversations: bindings,
      },
    ]),
    [`GET ${BASE}/creative-market/creatives`]: signedIn(({ query }, { userid }) => {
      // Without onlyMyShare=true the answer is an empty page, as this service holds no creatives
      // other than the advisor's shares.
      if (query.get('onlyMyShare') !== 'true') return done({ data: [], pages: 0, total: 0 });
      const [page, size] = [Number(query.get('current')), Number(query.get('pageSize'))];
      const own = userid === advisor.userid ? SHARES : [];
      // Pages count from 1. With a size of 1, page 2 takes slice(1, 2), the second share, while
      // total is 2 and pages is 2. A page past the end is empty.
      const data = own.slice((page - 1) * size, page * size);
      return done({ data, total: own.length, pages: Math.ceil(own.length / size) });
    }),
    [`GET ${BASE}/creative-market/shares/:id`]: signedIn((call) => {
      const share = shareIn(call);
      return share ? done(share) : noShare;
    }),
    [`GET ${BASE}/creative-market/shares/:id/statistics`]: signedIn((call, { userid }) => {
      // For anyone but the advisor this is false, so they get the same 404 as for an unknown
      // share.
      const share = userid === advisor.userid && shareIn(call);
      if (!share) return noShare;
      // Derived from the share's id, so that shares differ: share 12 has 52 readers and 31 * 52 =
      // 1612 views.
      const readers = 40 + share.creativeShareId;
      return done({
        browseCount: 31 * readers,
        browseUserCount: readers,
        forwardCount: 14,
        forwardReaderCount: 22,
        consultUserCount: bindings.length,
        averageReadMinutes: 2.04,
      });
    }),
    /** Whether the advisor still takes questions. */
    'POST /local/link': ({ body }) => {
      // Consulting ends on an explicit false; a body without the field turns it on again.
      isConsulting = (Object(body) as { consulting?: boolean }).consulting !== false;
      return { consulting: isConsulting };
    },
  },
  // Has to name each variable that handlers change. One left out would carry over into whatever
  // runs after the reset.
  reset() {
    bindings = [];
    isConsulting = true;
    isHidden = false;
    remarks = { DIGITAL_HUMAN: '', USER: '' };
  },
};
