import { isRecord } from '~/app/base/records/read';
import { firstFilledText, memberAvatar, memberIdCandidates } from '../data/records/memberRecords';
import type { GroupChat, ProjectMember } from '../data/records/WorkRecords';

interface Participant {
  id: string;
  name: string;
  avatar: string;
}

/** Who takes part in a chat; names and faces come from whatever record knows them. */
export function chatParticipants(
  { members, tasks = [] }: GroupChat,
  known: readonly ProjectMember[],
): Participant[] {
  const candidates = Array.isArray(members)
    ? members
    : tasks.flatMap(({ agent_profile_id }) => (agent_profile_id ? { agent_profile_id } : []));
  const found = new Map<string, Participant>();
  for (const candidate of candidates) {
    const withOneOf = (keys: string[]) =>
      known.filter((record) => memberIdCandidates(record).some((key) => keys.includes(key)));
    const keys = memberIdCandidates(candidate);
    // The same person may stand in several lists under different ids.
    const records = withOneOf([...keys, ...withOneOf(keys).flatMap(memberIdCandidates)]);
    const own: ProjectMember = isRecord(candidate) ? candidate : {};
    const [base = {}] = records;
    const name = firstFilledText(
      own.display_name,
      own.name,
      ...records.flatMap((record) => [record.display_name, record.name]),
      candidate,
    );
    const id = firstFilledText(base.id, base.code, base.agent_id, ...keys);
    const avatar = [own, ...records].map(memberAvatar).find(Boolean) ?? '';
    if (name && !found.has(id || name)) found.set(id || name, { id, name, avatar });
  }
  return [...found.values()];
}
