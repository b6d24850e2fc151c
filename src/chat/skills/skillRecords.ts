import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { type Fields, isRecord } from '~/app/base/records/read';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';

/** A skill as the service keeps it. */
export interface Skill extends SelectedSkill {
  introCn?: string;
  introEn?: string;
  /** "user" marks a skill that the user made. */
  sourceType?: string;
  isEnabled?: boolean;
  /** Of skills that stand in the community, too. */
  communitySkillId?: string;
  category?: string;
  categoryName?: string;
  categories?: unknown;
  /** Examples of its work, under either name. */
  cases?: unknown;
  caseList?: unknown;
}

/** Counts from 1; the last page is number `pages`. */
export interface SkillPage {
  list: Skill[];
  current: number;
  pages: number;
}

export interface EnabledSkillGroups {
  created: { data: Skill[] };
  unlocked: { data: Skill[] };
  unlockedCommunity: { data: Skill[] };
  unlockedInternal: { data: Skill[] };
}

/** Ids have 18 digits, more than a number can hold: in the text they are turned into texts. */
const ID_FIELD = /"(id|skillId|communitySkillId|shareId)"\s*:\s*(\d+)/g;

export async function parseSkillReply(response: Response): Promise<ApiEnvelope> {
  const text = await response.text();
  return JSON.parse(text.replace(ID_FIELD, '"$1":"$2"')) as ApiEnvelope;
}

const UNSAFE_ID = /^\.{0,2}$|[/?#\\\p{Cc}]/u;

/** An id becomes part of an address. */
export function normalizeSkillId(value: unknown): string {
  const id = Number.isSafeInteger(value) && Number(value) > 0 ? String(value) : value;
  if (typeof id !== 'string' || UNSAFE_ID.test(id.trim()) || UNSAFE_ID.test(id)) {
    throw new Error('Invalid skill id');
  }
  return id;
}

interface ReplyCheck {
  /** For writes: silence is no yes. */
  confirm?: boolean;
  failed?: string;
  unconfirmed?: string;
}

export function checkSkillResponse(
  reply: unknown,
  {
    confirm = false,
    failed = 'Skill request failed',
    unconfirmed = 'Skill write was not confirmed',
  }: ReplyCheck = {},
): Record<string, unknown> {
  const isFine = isRecord(reply) && (reply.code === undefined || isSuccess(reply));
  if (!isFine || reply.success === false || reply.error || reply.data === false) throw new Error(failed);
  if (confirm && reply.code === undefined && reply.success !== true) throw new Error(unconfirmed);
  return reply;
}

const normalizeSkill = (value: unknown): Skill => {
  if (!isRecord(value)) throw new Error('Invalid skill list');
  return { ...value, skillId: normalizeSkillId(value.skillId) };
};

/** What is wanted may lie up to two envelopes deep. */
function unwrapSkillReply<Level>(reply: unknown, fits: (level: unknown) => level is Level): Level {
  let level = reply;
  for (let depth = 0; depth < 3; depth += 1) {
    if (isRecord(level)) checkSkillResponse(level);
    if (fits(level)) return level;
    if (!isRecord(level)) break;
    level = level.data;
  }
  throw new Error('Invalid skill response shape');
}

const hasSkillId = (level: unknown): level is Fields => isRecord(level) && (level.skillId ?? null) !== null;

export const normalizeSkillRecord = (reply: unknown): Skill =>
  normalizeSkill(unwrapSkillReply(reply, hasSkillId));

const isPage = (level: unknown): level is unknown[] | (Fields & { data: unknown[] }) =>
  Array.isArray(level) || (isRecord(level) && Array.isArray(level.data));

/** A bare list is always the last page. */
export function normalizeSkillPage(reply: unknown, requested = 1): SkillPage {
  const level = unwrapSkillReply(reply, isPage);
  if (Array.isArray(level)) return { list: level.map(normalizeSkill), current: requested, pages: requested };
  const current = Number(level.current ?? requested);
  const pages = Math.max(1, Number(level.pages ?? current));
  if (![current, pages].every(Number.isSafeInteger) || current < 1 || pages < current) {
    throw new Error('Invalid skill pagination');
  }
  return { list: level.data.map(normalizeSkill), current, pages };
}

/** A group that the service leaves out is empty. */
export function normalizeEnabledSkillGroups(reply: unknown): EnabledSkillGroups {
  const groups = checkSkillResponse(reply).data;
  const listOf = (name: keyof EnabledSkillGroups, otherName = '') => {
    const group = isRecord(groups) ? (groups[name] ?? groups[otherName]) : undefined;
    const list = isRecord(group) ? group.data : group;
    return { data: Array.isArray(list) ? list.map(normalizeSkill) : [] };
  };
  return {
    created: listOf('created'),
    unlocked: listOf('unlocked'),
    unlockedCommunity: listOf('unlockedCommunity', 'community'),
    unlockedInternal: listOf('unlockedInternal'),
  };
}
