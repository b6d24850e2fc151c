import { isRecord, textOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import type { ProjectMember } from './WorkRecords';

const filled = (values: unknown[]): string[] => values.map(textOf).filter(Boolean);

/** The first of them that says something. */
export const firstFilledText = (...values: unknown[]): string => filled(values)[0] ?? '';

/** Every id by which others may name the member. */
export function memberIdCandidates(member: unknown): string[] {
  if (!isRecord(member)) return filled([member]);
  const { id, code, agent_id, agent_profile_id, capabilities } = member as ProjectMember;
  return filled([id, code, agent_id, agent_profile_id, capabilities?.agent_id]);
}

/** Without the profile, which several agents may share. */
export const agentIdCandidates = ({ code, id, agent_id, capabilities }: ProjectMember): string[] =>
  filled([code, id, agent_id, capabilities?.agent_id]);

export const memberAvatar = ({ icon, icon_url, avatar }: ProjectMember): string =>
  firstFilledText(icon, icon_url, avatar);

interface Row {
  id?: string;
  /** Always a member. */
  locked?: boolean;
}

/** Whom to save as a project's members. Fails with the words for the user. */
export function resolveMemberIds(rows: readonly Row[], selected: readonly string[]): string[] {
  if (rows.some(({ id }) => !id)) throw new Error(translate('work.memberIdMissing'));
  const locked = rows.flatMap(({ id, locked: isLocked }) => (id && isLocked ? id : []));
  const ids = [...new Set([...selected, ...locked].filter(Boolean))];
  if (!ids.length) throw new Error(translate('work.expertMissing'));
  return ids;
}
