import { textOf } from '~/app/base/records/read';
import type { Expert } from '~/chat/experts/expertRecords';

/** A place in the team that users vote for. */
export interface ExpertSeat {
  agentId: string;
  key: 'stock' | 'industry' | 'market' | 'model' | 'strategy' | 'quant';
  seatType: 'research' | 'production' | 'trading';
  status: 'live' | 'final' | 'onboard' | 'screen';
}

export const EXPERT_SEATS: readonly ExpertSeat[] = [
  { agentId: 'market-v1', key: 'stock', seatType: 'research', status: 'live' },
  { agentId: 'market-v2', key: 'industry', seatType: 'research', status: 'final' },
  { agentId: 'market-v3', key: 'market', seatType: 'research', status: 'final' },
  { agentId: 'market-v4', key: 'model', seatType: 'production', status: 'onboard' },
  { agentId: 'market-v5', key: 'strategy', seatType: 'trading', status: 'onboard' },
  { agentId: 'market-v6', key: 'quant', seatType: 'trading', status: 'screen' },
];

/** By the reader's own clock. */
export const VOTE_DEADLINE = '2026-08-30T00:00:00';

/** With fewer experts than this nobody is asked to make up another one. */
export const FEATURED_TAIL_MIN_COUNT = 4;
/** With more than this, also while there is still something to vote for. */
export const FEATURED_TAIL_OPEN_COUNT = 10;

/** The kinds of experts that users can propose. */
export const EXPERT_CATEGORIES = ['macro', 'equity', 'allocation', 'risk', 'wealth', 'custom'] as const;
export type ExpertCategory = (typeof EXPERT_CATEGORIES)[number];

/** Where a user's wish for another expert comes from. */
export const EXPERT_TEAM_LINKS = { nominate: 'expert-reserve-nominate', cocreate: 'expert-co-creation' };

const MEETING_EXPERT_AGENT_ID = 'fcedb9a7-668b-4ae8-a0d8-7eb238fe67be';

type SeatedExpert = Pick<Expert, 'agentId' | 'name' | 'alias' | 'canonicalName' | 'raw'>;

function voteIdsOf({ raw }: SeatedExpert): string[] {
  const { zh_CN: chinese, en_US: english } = raw.displayFields ?? {};
  return [textOf(chinese?.voteId), textOf(english?.voteId)];
}

/** The seats that somebody has taken. */
export function filledSeatIds(experts: readonly SeatedExpert[] = []): Set<string> {
  const named = new Set(experts.flatMap(voteIdsOf));
  return new Set(EXPERT_SEATS.map(({ agentId }) => agentId).filter((id) => named.has(id)));
}

export const countOpenSeats = (filled: ReadonlySet<string>): number =>
  EXPERT_SEATS.filter(({ agentId }) => !filled.has(agentId)).length;

/** The experts that other screens announce, by whatever says most surely who they are. */
const specialExperts = new Map<string, { agentId?: string; seat?: string; words: RegExp }>([
  ['meeting', { agentId: MEETING_EXPERT_AGENT_ID, words: /会议|meeting/i }],
  ['stock', { seat: 'market-v1', words: /个股|equity/i }],
  ['industry', { seat: 'market-v2', words: /行业|industry/i }],
  ['economic', { words: /经济|economic/i }],
  ['advisor', { words: /财富管理|wealth/i }],
]);

/** `key` is one of the names above, or an expert's own id. */
export function findSpecialExpert<Entry extends SeatedExpert>(
  experts: readonly Entry[],
  key: string | null,
): Entry | undefined {
  if (!key) return undefined;
  const special = specialExperts.get(key);
  if (!special) return experts.find(({ agentId }) => agentId === key);
  const { agentId, seat, words } = special;
  return (
    experts.find((expert) => (seat ? voteIdsOf(expert).includes(seat) : expert.agentId === agentId)) ??
    experts.find(({ name, alias, canonicalName }) => words.test(name + alias + canonicalName))
  );
}
