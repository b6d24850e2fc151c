import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { requestOther } from '~/app/net/requestLayer';
import { skillCatalogRevision } from './skillCatalogEvents';
import {
  type EnabledSkillGroups,
  normalizeEnabledSkillGroups,
  normalizeSkillId,
  normalizeSkillRecord,
  parseSkillReply,
  type Skill,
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

/** What was asked for one account, or before a change of the skills, is delivered to nobody. */
async function guardedSkillRead<Data>(
  request: { url: string; method: string; params?: object },
  readData: (reply: unknown) => Data,
): Promise<SkillReply<Data>> {
  const scope = getAccountScope();
  const revision = skillCatalogRevision();
  const isCurrent = () => isAccountScopeReadable(scope) && revision === skillCatalogRevision();
  if (!isCurrent()) throw retiredSkillScope();
  const reply = await requestOther<unknown>({
    ...request,
    useGlobalController: false,
    retryOnSessionError: true,
    parseResponse: parseSkillReply,
  });
  if (!isCurrent()) throw retiredSkillScope();
  return { code: 0, success: true, data: readData(reply) };
}

export const listEnabledSkills = (
  params = { current: 1, pageSize: 200 },
): Promise<SkillReply<EnabledSkillGroups>> =>
  guardedSkillRead(
    { url: '/api/skills/my-enabled-skills', method: 'POST', params },
    normalizeEnabledSkillGroups,
  );

export async function getSkillDetail(skillId: string): Promise<SkillReply<Skill>> {
  const id = normalizeSkillId(skillId);
  const url = `/api/skills/enabled/${encodeURIComponent(id)}`;
  return guardedSkillRead({ url, method: 'GET' }, (reply) => {
    const skill = normalizeSkillRecord(reply);
    if (skill.skillId !== id) throw new Error('Skill detail id does not match');
    return skill;
  });
}
