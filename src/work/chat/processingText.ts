/*
 * Boils the running tasks of all the ledger's chats down to one status text, which names the agent
 * only if there is exactly one.
 */
import type { TFunction } from 'i18next';
import { agentIdCandidates, firstFilledText } from '../data/records/memberRecords';
import type { ProjectLedger, ProjectMember } from '../data/records/WorkRecords';

/** Who of the team is at work right now; "" when nobody is. */
export function processingText(
  ledger: ProjectLedger | null,
  members: readonly ProjectMember[] | null,
  t: TFunction,
): string {
  const tasks = (ledger?.group_chats ?? []).flatMap((chat) => chat.tasks ?? []);
  const running = tasks.filter(
    ({ status = '', assignee_type }) =>
      ['running', 'in_progress'].includes(status) && assignee_type === 'agent',
  );
  // The Set counts agents, not tasks: running tasks of a, a and b give `first` a and `others` [b].
  // A task without a profile id counts as "", hence the test for undefined below.
  const [first, ...others] = new Set(running.map((task) => task.agent_profile_id ?? ''));
  if (first === undefined) return '';
  if (others.length) return t('work.expertsProcessing');
  const member = members?.find((one) => agentIdCandidates(one).includes(first));
  return t('work.expertProcessing', {
    name: firstFilledText(member?.display_name, member?.name) || t('work.expert'),
  });
}
