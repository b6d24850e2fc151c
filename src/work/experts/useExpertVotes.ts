/*
 * Joins the loaded votes with the changes that the user has made since. `voteOf` looks among the
 * changes first, then in the loaded answer, and falls back to a seat with no votes. `toggleVote`
 * shows the expected result, sends the vote, and then shows either the service's record or the one
 * from before.
 */
import { useState } from 'react';
import { canUseAccountScope } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { translate } from '~/i18n/translate';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { castExpertVote, type ExpertVoteRecord, loadExpertVotes } from './expertVoteApi';

interface ChangedVotes {
  /** The answer that they change: with another one they are void. */
  of?: ExpertVoteRecord[];
  votes: Record<string, ExpertVoteRecord>;
}

/** How the seats stand, with the user's own votes: they count at once, and are taken back when the service refuses. */
export function useExpertVotes() {
  const loaded = useLoad('expert votes', loadExpertVotes);
  const { scope } = useAccountScope();
  const [changed, setChanged] = useState<ChangedVotes>({ votes: {} });
  const { busyId, run } = useBusyAction();
  const { data } = loaded;

  const voteOf = (agentId: string): ExpertVoteRecord =>
    (changed.of === data && changed.votes[agentId]) ||
    (data?.find((vote) => vote.agentId === agentId) ?? { agentId, voteCount: 0, isVoted: false });

  // Changes made to the same answer are kept beside the new one; those of an earlier answer are
  // dropped here.
  const show = (vote: ExpertVoteRecord) =>
    setChanged((before) => ({
      of: data,
      votes: { ...(before.of === data && before.votes), [vote.agentId]: vote },
    }));

  const toggleVote = (agentId: string) => {
    const before = voteOf(agentId);
    const isVoted = !before.isVoted;
    const cast = () => {
      // A seat with 4 votes goes to 5 or 3; at 0, a vote taken back stays at 0.
      show({ agentId, isVoted, voteCount: Math.max(0, before.voteCount + (isVoted ? 1 : -1)) });
      return castExpertVote(agentId, isVoted);
    };
    void run(agentId, cast, {
      onSuccess: show,
      onError: () => {
        show(before);
        void showToast(translate('ExpertSeatVoteFailed'), { icon: 'fail' });
      },
    });
  };

  return {
    loaded,
    voteOf,
    toggleVote,
    isVoting: busyId !== null,
    mayVote: loaded.status === 'ready' && canUseAccountScope(scope),
  };
}
