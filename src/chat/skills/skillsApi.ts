import { isRecord } from '~/app/base/records/read';
import {
  type AccountScope,
  canUseAccountScope,
  getAccountScope,
  isAccountScopeReadable,
} from '~/app/net/accountScope';
import { requestOther } from '~/app/net/requestLayer';
import { sendOnce } from '~/app/net/sendOnce';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { announceSkillChange, skillCatalogRevision } from './skillCatalogEvents';
import {
  checkSkillResponse,
  type EnabledSkillGroups,
  normalizeEnabledSkillGroups,
  normalizeSkillId,
  normalizeSkillPage,
  normalizeSkillRecord,
  parseSkillReply,
  type Skill,
  type SkillPage,
} from './skillRecords';

interface SkillReply<Data> {
  code: 0;
  success: true;
  data: Data;
}

/** Named so that callers can tell it from a failure. */
export function retiredSkillScope(message = 'Skill operation belongs to a retired scope'): Error {
  const error = new Error(message);
  error.name = 'AbortError';
  return error;
}

const ownRequest = { useGlobalController: false, parseResponse: parseSkillReply } as const;

/** What was asked for one account, or before a change of the skills, is delivered to nobody. */
async function guardedSkillRead<Result>(
  request: { url: string; method: string; params?: object },
  read: (reply: unknown) => Result,
): Promise<Result> {
  const scope = getAccountScope();
  const revision = skillCatalogRevision();
  const isCurrent = () => isAccountScopeReadable(scope) && revision === skillCatalogRevision();
  if (!isCurrent()) throw retiredSkillScope();
  const reply = await requestOther<unknown>({ ...request, ...ownRequest, retryOnSessionError: true });
  if (!isCurrent()) throw retiredSkillScope();
  return read(reply);
}

const succeeded = <Data>(data: Data): SkillReply<Data> => ({ code: 0, success: true, data });

export interface SkillListParams {
  current?: number;
  pageSize?: number;
  keyword?: string;
  categoryIds?: readonly string[];
  sortField?: string;
  isAsc?: boolean;
}

const FIRST_PAGE = { current: 1, pageSize: 36 };

const listSkills = (url: string, params: SkillListParams): Promise<SkillPage> =>
  guardedSkillRead({ url, method: 'POST', params }, (reply) => normalizeSkillPage(reply, params.current));

export const listMySkills = (params: SkillListParams = FIRST_PAGE) =>
  listSkills('/api/skills/my-skills', params);

/** Official ones. */
export const listMyUnlockedSkills = (params: SkillListParams = FIRST_PAGE) =>
  listSkills('/api/skills/my-unlocked-skills', params);

export const listCommunitySkills = (params: SkillListParams = {}) =>
  listSkills('/api/skills/community-skills', {
    ...FIRST_PAGE,
    sortField: 'hotScore',
    isAsc: false,
    ...params,
  });

export const listInternalSkills = (params: SkillListParams = FIRST_PAGE) =>
  listSkills('/api/skills/internal-skills', params);

export const listEnabledSkills = (
  params = { current: 1, pageSize: 200 },
): Promise<SkillReply<EnabledSkillGroups>> =>
  guardedSkillRead({ url: '/api/skills/my-enabled-skills', method: 'POST', params }, (reply) =>
    succeeded(normalizeEnabledSkillGroups(reply)),
  );

export async function getSkillDetail(skillId: string): Promise<SkillReply<Skill>> {
  const id = normalizeSkillId(skillId);
  const url = `/api/skills/enabled/${encodeURIComponent(id)}`;
  return guardedSkillRead({ url, method: 'GET' }, (reply) => {
    const skill = normalizeSkillRecord(reply);
    if (skill.skillId !== id) throw new Error('Skill detail id does not match');
    return succeeded(skill);
  });
}

/** Once somebody else is signed in, nothing is sent, and what was sent is nobody's any more. */
async function confirmedSkillPost(
  url: string,
  params: object,
  scope: AccountScope = getAccountScope(),
): Promise<SkillReply<unknown>> {
  if (!canUseAccountScope(scope)) throw retiredSkillScope();
  const options = { url, method: 'POST', params, ...ownRequest, retryOnSessionError: false };
  const reply = await sendOnce(
    () => withTimeLimit((signal) => requestOther<unknown>({ ...options, signal })),
    `skills:POST:${url}`,
  );
  if (!canUseAccountScope(scope)) throw retiredSkillScope();
  const { data, ...envelope } = checkSkillResponse(reply, { confirm: true });
  if (isRecord(data)) checkSkillResponse(data);
  return { ...envelope, ...succeeded(data) };
}

/** The reply may repeat what it has done; it must not tell of anything else. */
function checkEcho(data: unknown, skillId: string, subject: string): void {
  const echoed = isRecord(data) ? (data.skillId ?? undefined) : undefined;
  if (echoed !== undefined && normalizeSkillId(echoed) !== skillId) {
    throw new Error(`${subject} id does not match`);
  }
}

/** Tells all open screens of the change, once the service has confirmed it. */
async function confirmedSkillWrite(
  skillId: string,
  url: string,
  change: { enabled: boolean } | { deleted: true },
): Promise<SkillReply<unknown>> {
  const id = normalizeSkillId(skillId);
  const scope = getAccountScope();
  const wanted = 'enabled' in change ? change.enabled : undefined;
  const params = wanted === undefined ? { skillId: id } : { enabled: wanted, skillId: id };
  const reply = await confirmedSkillPost(url, params, scope);
  checkEcho(reply.data, id, 'Skill confirmation');
  const { enabled, isEnabled } = isRecord(reply.data) ? reply.data : {};
  const state = enabled ?? isEnabled;
  if (typeof state === 'boolean' && wanted !== undefined && state !== wanted) {
    throw new Error('Skill confirmation state does not match');
  }
  announceSkillChange({ skillId: id, scope, ...change });
  return reply;
}

export async function toggleSkill({ skillId, enabled }: { skillId: string; enabled: boolean }) {
  if (typeof enabled !== 'boolean') throw new Error('Invalid skill target state');
  return confirmedSkillWrite(skillId, '/api/skills/toggle', { enabled });
}

export const deleteSkill = (skillId: string) =>
  confirmedSkillWrite(skillId, '/api/skills/delete', { deleted: true });

/** Gives the id under which others find the skill. */
export async function shareSkill(skillId: string): Promise<SkillReply<{ id: string }>> {
  const params = { skillId: normalizeSkillId(skillId) };
  const { data } = await confirmedSkillPost('/api/my-skill/share', params);
  const id = isRecord(data) ? (data.id ?? data.shareId) : data;
  return succeeded({ id: normalizeSkillId(id) });
}

export async function voteSkillCompetition(skillId: string, isVoted = true): Promise<SkillReply<unknown>> {
  const id = normalizeSkillId(skillId);
  if (typeof isVoted !== 'boolean') throw new Error('Invalid competition vote target');
  const reply = await confirmedSkillPost('/api/skillcompetition/vote', { skillId: id, isVoted });
  checkEcho(reply.data, id, 'Competition vote');
  const echoed = isRecord(reply.data) ? (reply.data.isVoted ?? isVoted) : isVoted;
  if (echoed !== isVoted) throw new Error('Competition vote target does not match');
  return reply;
}

export interface SkillSurveyReport {
  content?: string;
  feedbackType?: string;
  /** From 1 to 5. */
  star: number;
  taskId: string;
  contextId: string;
}

const LONGEST_SURVEY = 300;

export async function submitSkillSurvey({
  content = '',
  feedbackType = '',
  star,
  ...ids
}: SkillSurveyReport) {
  const taskId = normalizeSkillId(ids.taskId);
  const contextId = normalizeSkillId(ids.contextId);
  const isStar = Number.isInteger(star) && star >= 1 && star <= 5;
  if (!isStar || content.length > LONGEST_SURVEY) throw new Error('Invalid skill survey');
  return confirmedSkillPost('/api/skills/feedback/submit', {
    content,
    contextId,
    feedbackType,
    star,
    taskId,
  });
}
