import { useTranslation } from 'react-i18next';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { EXPERT_SEATS, type ExpertSeat } from './expertSeats';
import './ExpertVoteBoard.css';
import { useExpertVotes } from './useExpertVotes';

interface ExpertVoteBoardProps {
  deadlinePassed: boolean;
  /** Somebody sits there already. */
  onlineSeatIds?: ReadonlySet<string>;
}

const nobody: ReadonlySet<string> = new Set();
const capitalised = (word: string) => word[0].toUpperCase() + word.slice(1);

/** Users vote for the experts who should come next. */
export function ExpertVoteBoard({ deadlinePassed, onlineSeatIds = nobody }: ExpertVoteBoardProps) {
  const { t } = useTranslation();
  const { loaded, voteOf, toggleVote, isVoting, mayVote } = useExpertVotes();
  const isReady = loaded.status === 'ready';
  const countOf = ({ agentId }: ExpertSeat) => voteOf(agentId).voteCount;
  const most = Math.max(1, ...EXPERT_SEATS.map(countOf));
  const seats = EXPERT_SEATS.filter(({ agentId }) => !onlineSeatIds.has(agentId)).sort(
    (one, other) => countOf(other) - countOf(one),
  );

  const vote = (agentId: string) => {
    trackEvent('expert.team.vote');
    toggleVote(agentId);
  };
  const actionFor = ({ agentId, status }: ExpertSeat) => {
    const isLive = status === 'live';
    if (deadlinePassed && !isLive)
      return <p className="orvex-expert-vote__note">{t('ExpertSeatVoteDisabledNote')}</p>;
    const { isVoted } = voteOf(agentId);
    const words = isVoted ? 'ExpertSeatVotedButton' : 'ExpertSeatVoteButton';
    return (
      <Button
        isSmall
        kind={isLive || isVoted ? 'plain' : 'filled'}
        className={isVoted && !isLive ? 'is-voted' : ''}
        aria-pressed={isLive ? undefined : isVoted}
        disabled={isLive || !mayVote || isVoting}
        onClick={() => vote(agentId)}
      >
        {t(isLive ? 'ExpertSeatLiveButton' : words)}
      </Button>
    );
  };

  return (
    <section className="orvex-expert-vote">
      <SectionHeader title={t('ExpertSeatSectionTitle')} />
      {loaded.status === 'failed' && <LoadState of={loaded} failed={t('ExpertSeatVoteLoadFailed')} isLine />}
      <ul className="orvex-expert-vote__seats">
        {seats.map((seat, place) => {
          const { agentId, key, status } = seat;
          const isHot = isReady && place === 0;
          const name = `ExpertSeat${capitalised(key)}`;
          const share = Math.round((countOf(seat) / most) * 100);
          return (
            <li key={agentId} className={`orvex-expert-vote__seat${isHot ? ' is-hot' : ''}`}>
              <div className="orvex-expert-vote__head">
                <h3 className="orvex-expert-vote__name">{t(`${name}Name`)}</h3>
                {isHot && <span className="orvex-expert-vote__badge">{t('ExpertSeatHotBadge')}</span>}
                <span className="orvex-expert-vote__status">
                  {t(`ExpertSeatStatus${capitalised(status)}`)}
                </span>
              </div>
              <p className="orvex-expert-vote__text">{t(`${name}Desc`)}</p>
              <div className="orvex-expert-vote__foot">
                <span className="orvex-expert-vote__bar" aria-hidden="true">
                  <span style={{ width: `${isReady ? share : 0}%` }} />
                </span>
                <span className="orvex-expert-vote__count">{isReady ? countOf(seat) : '—'}</span>
                {actionFor(seat)}
              </div>
            </li>
          );
        })}
      </ul>
      {loaded.status === 'loading' && <LoadState of={loaded} isLine />}
    </section>
  );
}
