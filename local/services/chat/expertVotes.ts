/*
 * Counts votes for the seats of coming experts by adding those cast here to a fixed start number.
 * Both routes build their answer with `recordOf`, so a vote's reply already shows the new count.
 */
import { Reply, signedIn, type Service } from '../../service';

/** What others have voted for the seats of the next experts. */
const others: Record<string, number> = {
  'market-v1': 3120,
  'market-v2': 2476,
  'market-v3': 1893,
  'market-v4': 2210,
  'market-v5': 1347,
  'market-v6': 968,
};

/** One vote per user and seat, as "user seat". */
const votes = new Set<string>();

function recordOf(agentId: string, userid: string) {
  // The space before the seat makes the whole name match, not just its ending. Two users voting
  // for market-v6 give 968 + 2 = 970.
  const own = [...votes].filter((vote) => vote.endsWith(` ${agentId}`)).length;
  return { agentId, voteCount: others[agentId] + own, isVoted: votes.has(`${userid} ${agentId}`) };
}

export const service: Service = {
  routes: {
    'GET /api/v0/sk/agent/configs/vote/query': signedIn((_call, { userid }) => ({
      code: 0,
      success: true,
      data: Object.keys(others).map((agentId) => recordOf(agentId, userid)),
    })),
    'POST /api/v0/sk/agent/configs/vote': signedIn(({ body }, { userid }) => {
      const { agentId, isVoted } = Object(body) as { agentId?: unknown; isVoted?: unknown };
      if (typeof agentId !== 'string' || !(agentId in others) || typeof isVoted !== 'boolean')
        return new Reply(400, { code: 400, message: 'A vote names a seat and says yes or no.' });
      // Voting twice counts once, and withdrawing a vote that was never cast changes nothing.
      if (isVoted) votes.add(`${userid} ${agentId}`);
      else votes.delete(`${userid} ${agentId}`);
      return { code: 0, success: true, data: recordOf(agentId, userid) };
    }),
  },
  reset: () => votes.clear(),
};
