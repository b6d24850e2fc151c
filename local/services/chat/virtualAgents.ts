/*
 * Keeps each user's virtual agents in memory, and serves the calls that page through, add and
 * remove them and that suggest indices. The seed and the add route both create records through
 * add, which puts the newest first. A question sent to the agent endpoint is noted on the caller's
 * record with the same contextId, then the call goes on to ofMember. The seed runs at load and
 * again on reset, which drops whatever was added since.
 */
import { randomUUID } from 'node:crypto';
import { securities } from '../../market/securities';
import { beijingText } from '../../meetings/beijingClock';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { users } from '../../world';
import { answerAhead, ofMember } from './agent';
import { fileUnwritten } from './chatData';

interface Parameter {
  key: string;
  value?: string;
  keyFlag?: boolean;
  nameFlag?: boolean;
}

interface VirtualAgent {
  id: number;
  agentId: string;
  contextId: string;
  name: string;
  businessCode: number;
  /** 1 for an agent, 0 for an anchor: an agent tied to one subject. */
  type: 0 | 1;
  updateDate: string;
  question: string;
  config: { url: string; introduction?: { text: { zh: string; en: string } } };
  anchorParams: { key: string; value: string }[];
}

const ENDPOINT = '/zolt.strategy.reactagent/ReActStrategy.Agent/';
const MISSING_FIELD = 90020008;
const KNOWN_NAME = 90020006;
const SUGGESTIONS = 10;

/**
 * Every kind that begins with "index" except index futures. Suggestions and seeded anchors both
 * draw on this list.
 */
const indices = securities.filter(({ kind }) => kind.startsWith('index') && kind !== 'indexfuture');

/**
 * By userid, each list with the newest record first.
 */
const agents = new Map<string, VirtualAgent[]>();
let lastId = 0;

const done = (data: unknown = null) => ({ code: 200, message: 'success', data });
/**
 * The code travels in the body: addAgent and removeAgent return this as it is, while suggest wraps
 * it in a Reply with status 400.
 */
const refuse = (code: number, msg: string) => ({ code, msg, data: null });
const fieldsOf = ({ body }: Call) => Object(body) as Record<string, unknown>;
const listOf = (userId: string) => agents.get(userId) ?? [];

function add(
  userId: string,
  agent: Pick<VirtualAgent, 'name' | 'businessCode' | 'type'> & Partial<VirtualAgent>,
) {
  lastId += 1;
  // The caller's fields are spread last, so they win over the defaults above them. A field passed
  // as undefined would win too, so leave it out to keep the default.
  const record: VirtualAgent = {
    id: lastId,
    agentId: `virtual-${lastId}`,
    contextId: randomUUID(),
    updateDate: beijingText(),
    question: '',
    config: {
      url: ENDPOINT,
      introduction: {
        text: {
          zh: `我一直跟踪${agent.name}。想从哪里聊起？走势、成分股、估值，还是增强策略？`,
          en: `I follow ${agent.name}. Where shall we begin: its trend, members, valuation, or how to enhance it?`,
        },
      },
    },
    anchorParams: [],
    ...agent,
  };
  agents.set(userId, [record, ...listOf(userId)]);
  return record;
}

const QUESTIONS = [
  '现在的估值贵不贵？',
  '最近为什么涨跌？',
  '近一年的波动有多大？',
  '接下来看什么？',
  '和同类比怎么样？',
  '成交活跃吗？',
];

/** An anchor with so many questions behind it, whose answers are written when it is first opened. */
function seedAnchor(userId: string, code: string, count: number, hoursAgo: number): void {
  // The code must be among the indices: otherwise find gives undefined and taking the name from it
  // throws, which at load stops the whole module.
  const { name } = indices.find((index) => index.code === code)!;
  // The questions repeat in turn: a count of 12 asks each of the six twice, and a count of 0
  // leaves the anchor with an empty question.
  const asked = Array.from({ length: count }, (_, place) => `${name}${QUESTIONS[place % QUESTIONS.length]}`);
  const updateDate = beijingText(Date.now() - hoursAgo * 3_600_000);
  const { contextId } = add(userId, {
    name,
    businessCode: 501,
    type: 0,
    updateDate,
    question: asked.at(-1) ?? '',
    anchorParams: [
      { key: 'index_input', value: code },
      { key: 'name', value: name },
    ],
  });
  // Task ids are built from the context and the place, so the same question has the same id
  // whenever this callback runs.
  fileUnwritten(contextId, userId, updateDate, (origin) =>
    Promise.all(
      asked.map((text, place) => answerAhead(text, contextId, origin, `task-${contextId}-${place}`)),
    ),
  );
}

/**
 * Anchors are added from the oldest to the most recent, 30, 5 and 1 hours ago. As add puts each in
 * front, the list agrees with the dates.
 */
function seed(): void {
  agents.clear();
  lastId = 0;
  const [{ userid }] = users;
  add(userid, { name: '投顾助手', businessCode: 503, type: 1, question: '本周的配置建议' });
  add(userid, { name: '指数增强', businessCode: 501, type: 1, question: '沪深300 增强策略怎么做？' });
  seedAnchor(userid, '399006.SZ', 0, 30);
  seedAnchor(userid, '000001.SH', 3, 5);
  seedAnchor(userid, '399001.SZ', 12, 1);
}

// Has to stay below the constants that seeding reads, because a const can't be used before its
// line has run.
seed();

const listAgents = signedIn((call, { userid }) => {
  const { type, businessCode, pageNum = 1, pageSize = 20 } = fieldsOf(call);
  // The type must be the number itself, so "1" finds nothing, while the business code is compared
  // as text: 501 and "501" are the same. Without a business code all of them pass.
  const found = listOf(userid).filter(
    (agent) => agent.type === type && (!businessCode || String(agent.businessCode) === String(businessCode)),
  );
  // Pages count from 1: page 2 of 20 starts at place 20. The total counts all matches, not just
  // this page.
  const first = (Number(pageNum) - 1) * Number(pageSize);
  return done({ list: found.slice(first, first + Number(pageSize)), total: found.length });
});

const addAgent = signedIn((call, { userid }) => {
  const { businessCode, params } = fieldsOf(call);
  const fields = (Array.isArray(params) ? params : []) as Parameter[];
  // One blank value refuses the whole request, and so does an empty list. The name below can
  // therefore rely on a first field with a value.
  if (!fields.length || fields.some(({ value }) => !value?.trim()))
    return refuse(MISSING_FIELD, '缺少必填项');
  // The field flagged as the name gives it; without such a flag the first field does.
  const name = (fields.find(({ nameFlag }) => nameFlag) ?? fields[0]).value!;
  // Only the caller's anchors count here: an agent of type 1 may have the same name.
  const known = listOf(userid).some((agent) => agent.type === 0 && agent.name === name);
  if (known) return refuse(KNOWN_NAME, '名称已存在');
  const anchorParams = fields.map(({ key, value = '' }) => ({ key, value }));
  return done(add(userid, { name, businessCode: Number(businessCode), type: 0, anchorParams }));
});

const removeAgent = signedIn(({ params }, { userid }) => {
  const own = listOf(userid);
  // The address may carry either id, "virtual-3" or "3".
  const rest = own.filter(({ id, agentId }) => params.id !== agentId && params.id !== String(id));
  if (rest.length === own.length) return refuse(404, '记录不存在');
  agents.set(userid, rest);
  return done();
});

const suggest = signedIn((call) => {
  const { key, locale } = fieldsOf(call);
  if (locale !== 0) return new Reply(400, refuse(400, 'locale is 0'));
  const text = String(key ?? '')
    .trim()
    .toLowerCase();
  // An empty text is part of every string, so a blank key suggests the first ten indices.
  const found = indices.filter(({ code, name, nameEn }) =>
    `${code} ${name} ${nameEn}`.toLowerCase().includes(text),
  );
  return done({
    list: found.slice(0, SUGGESTIONS).map(({ code, name }) => ({ id: code, zoltCode: code, name })),
  });
});

/** The question becomes the one that the lists show. */
function noteQuestion(call: Call): void {
  const { method, params } = fieldsOf(call) as {
    method?: string;
    params?: { message?: { contextId?: string; parts?: { kind: string; text?: string }[] } };
  };
  const message = params?.message;
  const agent = listOf(call.user?.userid ?? '').find(({ contextId }) => contextId === message?.contextId);
  // Other methods and contexts that are not in the caller's list change nothing.
  if (method !== 'message/stream' || !agent) return;
  agent.question = message?.parts?.find(({ kind }) => kind === 'text')?.text ?? '';
  agent.updateDate = beijingText();
}

const BASE = '/a2a-universal/nginx-api/virtual-agent';

export const service: Service = {
  routes: {
    [`POST ${BASE}/list`]: listAgents,
    [`POST ${BASE}/add`]: addAgent,
    [`POST ${BASE}/:id`]: removeAgent,
    [`POST ${BASE}/key-spirit/simplified`]: suggest,
    // The question is noted before ofMember sees the call, so noteQuestion must also cope with a
    // call that has no user.
    [`POST ${ENDPOINT}`]: (call) => {
      noteQuestion(call);
      return ofMember(call);
    },
  },
  reset: seed,
};
