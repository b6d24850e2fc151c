import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { ProgressLine } from '~/ui/load/ProgressLine';
import { useBusyAction } from '~/ui/useBusyAction';
import type { GrowthStreakReward } from '../growthRecords';
import { describeStreakRewardItems } from './describeStreakRewardItems';
import { placeStreakHint } from './placeStreakHint';
import './StreakTrack.css';

interface StreakTrackProps {
  streakDays: number;
  rewards: GrowthStreakReward[];
  /** Nothing can be redeemed now. */
  pending: boolean;
  /** True when all of it was redeemed. */
  onRedeemTier: (tier: number) => Promise<boolean>;
  onOpenRewards: () => void;
}

interface HintProps extends Pick<StreakTrackProps, 'pending' | 'onRedeemTier'> {
  reward: GrowthStreakReward;
  leftPercent: number;
  onClose: () => void;
}

/** What a tier brings, and the way to get it. */
function StreakHint({ reward, leftPercent, pending, onRedeemTier, onClose }: HintProps) {
  const { t } = useTranslation();
  const hint = useRef<HTMLDivElement>(null);
  const { busyId, run } = useBusyAction();
  const { consecutiveDays: tier, status } = reward;
  const texts = describeStreakRewardItems(reward, 'node', t).join(' · ');

  useLayoutEffect(() => {
    const element = hint.current;
    const track = element?.parentElement;
    const block = track?.parentElement;
    if (!element || !track || !block) return undefined;
    const place = () => {
      const { left: trackLeft, width } = track.getBoundingClientRect();
      const left = placeStreakHint({
        anchor: trackLeft + (width * leftPercent) / 100,
        width: element.offsetWidth,
        bounds: block.getBoundingClientRect(),
        viewportWidth: document.documentElement.clientWidth,
        trackLeft,
      });
      element.style.left = `${left}px`;
    };
    place();
    window.addEventListener('resize', place);
    return () => window.removeEventListener('resize', place);
  }, [leftPercent, texts, status]);

  const redeem = () =>
    void run(`${tier}`, () => onRedeemTier(tier), {
      onSuccess: (isWhole) => {
        if (isWhole) onClose();
      },
    });
  return (
    <div ref={hint} className="streak-track__hint" role="status">
      <p>
        {status === 'LOCKED' && t('growthPlanNodeLocked')}
        {texts}
      </p>
      {status === 'CLAIMABLE' && (
        <Button kind="filled" isSmall disabled={pending || !!busyId} onClick={redeem}>
          {t(busyId ? 'growthPlanLoading' : 'growthPlanStreakDialogRedeem')}
        </Button>
      )}
    </div>
  );
}

/** How far the month's streak is, with what waits on the way. */
export function StreakTrack({ streakDays, rewards, pending, onRedeemTier, onOpenRewards }: StreakTrackProps) {
  const { t } = useTranslation();
  const block = useRef<HTMLElement>(null);
  const [openTier, setOpenTier] = useState<number>();
  // Of a tier that the service names twice the last one counts.
  const byTier = new Map(rewards.map((reward) => [reward.consecutiveDays, reward]));
  const nodes = [...byTier.values()]
    .filter(({ consecutiveDays }) => consecutiveDays > 0)
    .sort((a, b) => a.consecutiveDays - b.consecutiveDays);
  const most = nodes[nodes.length - 1]?.consecutiveDays ?? 1;
  const open = nodes.find(({ consecutiveDays }) => consecutiveDays === openTier);
  const percentOf = (tier: number) => (100 * tier) / most;

  useEffect(() => {
    const closeBeside = ({ target }: PointerEvent) => {
      if (!block.current?.contains(target as Node)) setOpenTier(undefined);
    };
    document.addEventListener('pointerdown', closeBeside);
    return () => document.removeEventListener('pointerdown', closeBeside);
  }, []);

  return (
    <section ref={block} className="streak-track">
      <header>
        <p>
          {t('growthPlanCalendarStreakLead')} <strong>{streakDays}</strong>{' '}
          {t('growthPlanCalendarStreakTail')}
        </p>
        <Button isSmall onClick={onOpenRewards}>
          {t('growthPlanStreakRedeem')}
        </Button>
      </header>
      <div className="streak-track__track">
        <ProgressLine
          label={t('growthPlanCalendarStreakTrack', { days: streakDays })}
          value={streakDays}
          most={most}
        />
        {nodes.map(({ consecutiveDays: tier }, position) => {
          const isReached = streakDays >= tier;
          const step = isReached ? ` is-reached is-step-${Math.min(position + 1, 3)}` : '';
          return (
            <button
              key={tier}
              type="button"
              className={`streak-track__node${step}`}
              style={{ left: `${percentOf(tier)}%` }}
              aria-expanded={tier === openTier}
              onClick={() => setOpenTier(tier === openTier ? undefined : tier)}
            >
              {t('growthPlanTierLabel', { days: tier })}
            </button>
          );
        })}
        {open && (
          <StreakHint
            key={openTier}
            reward={open}
            leftPercent={percentOf(open.consecutiveDays)}
            pending={pending}
            onRedeemTier={onRedeemTier}
            onClose={() => setOpenTier(undefined)}
          />
        )}
      </div>
    </section>
  );
}
