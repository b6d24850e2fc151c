/*
 * Loads the votes on experts and casts the user's own, and accepts an answer only when its shape
 * has been checked. Both requests take the account scope before they start and test it again once
 * the answer is there, so an answer that comes after the scope has gone ends as an error. The
 * shape is tested in the `read` callback handed to `callService`.
 */
import { type Fields, isRecord } from '~/app/base/records/read';
import { canUseAccountScope, getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { callService } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { isExpertResponseOk } from '~/chat/experts/expertRecords';

export interface ExpertVoteRecord {
  /** The seat. */
  agentId: string;
  voteCount: number;
  /** By the present user. */
  isVoted: boolean;
}

const isExpertVoteRecord = (value: unknown): value is ExpertVoteRecord & Fields =>
  isRecord(value) &&
  typeof value.agentId === 'string' &&
  value.agentId !== '' &&
  Number.isSafeInteger(value.voteCount) &&
  Number(value.voteCount) >= 0 &&
  typeof value.isVoted === 'boolean';

function readVotes(data: unknown, reply: unknown): ExpertVoteRecord[] {
  const isWhole = isExpertResponseOk(reply) && Array.isArray(data) && data.every(isExpertVoteRecord);
  // Two records for one seat spoil the whole answer: the ids a, b, a make a set of 2 against a
  // list of 3. An empty list passes.
  if (!isWhole || new Set(data.map(({ agentId }) => agentId)).size !== data.length)
    throw new Error('Invalid expert vote query response');
  return data;
}

export async function loadExpertVotes(): Promise<ExpertVoteRecord[]> {
  const scope = getAccountScope();
  const check = () => {
    if (!isAccountScopeReadable(scope)) throw new Error('Vote query belongs to a retired account');
  };
  check();
  const votes = await callService({
    url: '/api/v0/sk/agent/configs/vote/query',
    useGlobalController: false,
    read: readVotes,
  });
  // Asked a second time because the account may have changed during the wait.
  check();
  return votes;
}

/** Gives a vote or takes it back. The service answers with how the seat stands then. */
export async function castExpertVote(agentId: string, isVoted: boolean): Promise<ExpertVoteRecord> {
  const scope = getAccountScope();
  const check = (fault: string) => {
    if (!canUseAccountScope(scope)) throw new Error(fault);
  };
  check('Expert vote belongs to an unavailable account');
  const vote = await withTimeLimit((signal) =>
    callService({
      url: '/api/v0/sk/agent/configs/vote',
      method: 'POST',
      params: { agentId, isVoted },
      signal,
      send: requestOther,
      read: (data, reply) => {
        const isConfirmed = isExpertResponseOk(reply) && isExpertVoteRecord(data);
        // A well-formed record isn't enough: it must name the seat and the vote that were sent.
        if (!isConfirmed || data.agentId !== agentId || data.isVoted !== isVoted)
          throw new Error('Invalid expert vote confirmation');
        return data;
      },
    }),
  );
  check('Expert vote belongs to a retired account');
  return vote;
}
