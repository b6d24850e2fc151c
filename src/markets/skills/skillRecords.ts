import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { isRecord } from '~/app/base/records/read';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';

/** A skill as the service keeps it. */
export interface Skill extends SelectedSkill {
  introCn?: string;
  introEn?: string;
  /** "user" marks a skill that the user made. */
  sourceType?: string;
  isEnabled?: boolean;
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

/** The skill may lie up to two envelopes deep. */
export function normalizeSkillRecord(reply: unknown): Skill {
  let level = reply;
  for (let depth = 0; depth < 3 && isRecord(level); depth += 1) {
    checkSkillResponse(level);
    if (level.skillId !== undefined && level.skillId !== null) return normalizeSkill(level);
    level = level.data;
  }
  throw new Error('Invalid skill response shape');
}

/** A group that the service leaves out is empty. */
export function normalizeEnabledSkillGroups(reply: unknown): EnabledSkillGroups {
  const groups = checkSkillResponse(reply).data;
  const listOf = (name: keyof EnabledSkillGroups) => {
    const group = isRecord(groups) ? groups[name] : undefined;
    const list = isRecord(group) ? group.data : group;
    return { data: Array.isArray(list) ? list.map(normalizeSkill) : [] };
  };
  return {
    created: listOf('created'),
    unlocked: listOf('unlocked'),
    unlockedCommunity: listOf('unlockedCommunity'),
    unlockedInternal: listOf('unlockedInternal'),
  };
}
