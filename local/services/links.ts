import { randomUUID } from 'node:crypto';
import { allowReading } from '../agent/conversationRights';
import { Reply, signedIn, type Call, type Service } from '../service';
import { users, type User } from '../world';

/** Chen Hao advises Lin Yue, who may also ask his digital human. */
const [client, advisor] = users;
const RELATIONSHIP = 71;
const DIGITAL_HUMAN = 5001;
const CREATIVE = {
  creativeId: 901,
  creativeName: '四季度资产配置手册',
  creativeDescription: '股、债、黄金怎么配，一图看懂',
};
const CONSULTATION_ENDED = 11018;

interface Binding {
  bindingId: string;
  a2aRecordId: string;
  title: string;
  lastQuestion: string;
}

let bindings: Binding[] = [];
let isConsulting = true;

const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });
const fieldsOf = (call: Call) => Object(call.body) as Record<string, string>;

const ofAdvisor = (answer: () => unknown) =>
  signedIn((_call, { userid }) => done(userid === advisor.userid ? answer() : null));

const assistantsOf = ({ userid }: User) =>
  userid === client.userid
    ? [
        {
          relationshipId: RELATIONSHIP,
          digitalHumanId: DIGITAL_HUMAN,
          displayName: advisor.name,
          userId: advisor.userid,
          conversations: bindings,
        },
      ]
    : [];

const BASE = '/aggregation/upstream/api/v0/link';

/** Advisors, their digital humans and their clients. */
export const service: Service = {
  routes: {
    [`GET ${BASE}/status`]: signedIn(() => done({ linkStatus: 1 })),
    [`GET ${BASE}/personal-assistants`]: signedIn((_call, user) => done(assistantsOf(user))),
    [`GET ${BASE}/contacts/:id/consultation/check`]: signedIn(() =>
      isConsulting ? done(true) : { code: CONSULTATION_ENDED, success: false, message: 'ended', data: null },
    ),
    [`POST ${BASE}/context-bindings`]: signedIn((call) => {
      const { a2aRecordId, conversationTitle: title, lastQuestion } = fieldsOf(call);
      if (!a2aRecordId || !title) return new Reply(400, { code: 400, message: 'Name the conversation.' });
      const binding = { bindingId: randomUUID(), a2aRecordId, title, lastQuestion };
      bindings = [binding, ...bindings];
      allowReading(a2aRecordId, advisor.userid);
      return done({ bindingId: binding.bindingId });
    }),
    [`POST ${BASE}/context-bindings/:id/edit`]: signedIn((call) => {
      const { conversationTitle: title, lastQuestion } = fieldsOf(call);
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
      { userId: client.userid, displayName: client.name, conversations: bindings },
    ]),
    [`GET ${BASE}/creative-market/shares/:id`]: signedIn(() => done(CREATIVE)),
    /** Whether the advisor still takes questions. */
    'POST /local/link': ({ body }) => {
      isConsulting = (Object(body) as { consulting?: boolean }).consulting !== false;
      return { consulting: isConsulting };
    },
  },
  reset() {
    bindings = [];
    isConsulting = true;
  },
};
