import { glide } from '~/app/base/glide';
import { useEffect, useMemo, useRef, useState } from 'react';
import { Trans, useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { ExpertCard } from './ExpertCard';
import { toExpert } from '~/chat/experts/expertRecords';
import { ExpertReserveBench } from './ExpertReserveBench';
import { ExpertRoster } from './ExpertRoster';
import {
  countOpenSeats,
  FEATURED_TAIL_MIN_COUNT,
  FEATURED_TAIL_OPEN_COUNT,
  filledSeatIds,
  findSpecialExpert,
  VOTE_DEADLINE,
} from './expertSeats';
import './ExpertsSections.css';
import { ExpertVoteBoard } from './ExpertVoteBoard';
import { FeaturedTail } from './FeaturedTail';
import { loadExpertConfigs } from '~/chat/experts/loadExpertConfigs';
import { useSummonExpert } from './useSummonExpert';

/** The experts who can be summoned, and those whom users would like to have next. */
export function ExpertsSections() {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const [query, setQuery] = useSearchParams();
  // What a user has written about his wishes leaves with him.
  const owner = useOwnerKey();
  const list = useRef<HTMLDivElement>(null);
  const [isVoteOver, setVoteOver] = useState(false);
  const { summon, isSummoning } = useSummonExpert();

  const loaded = useLoad('experts', async () =>
    (await loadExpertConfigs()).map((config) => toExpert(config, language)),
  );
  const experts = useMemo(() => loaded.data ?? [], [loaded.data]);
  const filled = useMemo(() => filledSeatIds(experts), [experts]);
  const count = experts.length;

  /** The expert for whom another screen has opened this one. */
  const focus = query.get('focus');
  useEffect(() => {
    if (!focus || count === 0) return;
    const wanted = findSpecialExpert(experts, focus)?.agentId;
    const cards = [...(list.current?.querySelectorAll<HTMLElement>('[data-agent-id]') ?? [])];
    const card = cards.find(({ dataset }) => wanted && dataset.agentId === wanted);
    card?.scrollIntoView({ behavior: glide() });
    setQuery({}, { replace: true });
  }, [focus, count, experts, setQuery]);

  const hasTail = count > FEATURED_TAIL_MIN_COUNT && (count > FEATURED_TAIL_OPEN_COUNT || isVoteOver);
  return (
    <div className="orvex-experts-sections">
      <p className="orvex-experts-intro">
        <Trans i18nKey="ExpertTeamDesc" components={{ strong: <strong /> }} />
      </p>
      <ExpertRoster
        onboardCount={count}
        enrouteCount={countOpenSeats(filled)}
        deadline={VOTE_DEADLINE}
        onExpiredChange={setVoteOver}
      />
      <section>
        <SectionHeader
          title={
            <>
              {t('ExpertFeaturedSectionTitle')}
              {count > 0 && (
                <span className="orvex-experts-count">{t('ExpertFeaturedCountLabel', { count })}</span>
              )}
            </>
          }
          hint={count > 0 && t('ExpertFeaturedNote')}
        />
        {count === 0 && (
          <LoadState of={loaded} failed={t('work.loadFailed')} empty={t('ExpertFeaturedEmpty')} />
        )}
        <div ref={list} className="orvex-experts-list">
          {experts.map((expert) => (
            <ExpertCard
              key={expert.id}
              expert={expert}
              resetKey={`${expert.id}:${language}`}
              isBusy={isSummoning}
              onSummon={(one) => summon(one)}
              onSampleQuestionClick={(question, one) => summon(one, question)}
            />
          ))}
          {hasTail && <FeaturedTail />}
        </div>
      </section>
      <ExpertVoteBoard key={owner} deadlinePassed={isVoteOver} onlineSeatIds={filled} />
      <section>
        <SectionHeader title={t('ExpertReserveTitle')} hint={t('ExpertReserveSubtitle')} />
        <ExpertReserveBench key={owner} />
      </section>
    </div>
  );
}
