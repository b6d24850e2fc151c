/*
 * Shows two cards at the top of the growth plan: the streak with its rewards, and the draws that
 * are left. It only derives texts and proportions from the facts it is given; the buttons hand
 * control back to the page, which scrolls to the calendar or opens a sheet.
 */
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { AccountIconSet } from '../my/AccountIconSet';
import './GrowthSummary.css';
import type { StreakFacts } from './streakFacts';

const { CalendarIcon, SparkleIcon } = AccountIconSet;

function StreakRing({ streakDays, maxTier }: StreakFacts) {
  const { t } = useTranslation();
  // At least 1, so that the share below never divides by zero when there are no tiers.
  const most = Math.max(maxTier, 1);
  // Held between 0 and the highest tier for the ring alone; the number in the middle and the label
  // keep the real streak. With 7 days of 28 the dash is 25 of 100; with 35 of 28 the ring is just
  // full and the text still says 35.
  const days = Math.min(Math.max(streakDays, 0), most);
  return (
    <div
      className="growth-summary__ring"
      role="progressbar"
      aria-label={t('growthPlanCalendarStreakTrack', { days: streakDays })}
      aria-valuemin={0}
      aria-valuemax={most}
      aria-valuenow={days}
    >
      {/* The circles are 100 long. */}
      <svg viewBox="0 0 36 36" aria-hidden>
        <circle cx="18" cy="18" r="15.9155" />
        {days > 0 && <circle cx="18" cy="18" r="15.9155" strokeDasharray={`${(100 * days) / most} 100`} />}
      </svg>
      <p>
        <strong>{streakDays}</strong>
        {t('growthPlanStreakUnit')}
      </p>
    </div>
  );
}

/**
 * Claiming and drawing happen elsewhere: these callbacks only lead there.
 */
interface GrowthSummaryProps {
  streak: StreakFacts;
  /** Draws that are left. */
  chances: number;
  onShowCalendar: () => void;
  onOpenRewards: () => void;
  onOpenWheel: () => void;
}

/** How the month goes, and what it has brought so far. */
export function GrowthSummary({
  streak,
  chances,
  onShowCalendar,
  onOpenRewards,
  onOpenWheel,
}: GrowthSummaryProps) {
  const { t } = useTranslation();
  const isChinese = useAppLanguage() === 'zh-CN';
  const { claimableTiers, nextTier, streakDays } = streak;
  const isClaimable = claimableTiers.length > 0;
  const tiers = claimableTiers.map((days) => t('growthPlanTierLabel', { days }));
  // Days still missing to the next tier: 7 after a streak of 5 gives 2. Never below 0, and 0 when
  // no tier is left.
  const days = Math.max(0, (nextTier ?? 0) - streakDays);
  // A reward that can be claimed goes before the next tier, and the idle text comes last. With
  // tiers 7 and 14 claimable, both are named in one sentence, joined by the mark that suits the
  // language.
  const status = isClaimable
    ? t('growthPlanSummaryTierClaimable', {
        count: tiers.length,
        tiers: tiers.join(isChinese ? '、' : ', '),
      })
    : nextTier
      ? t('growthPlanSummaryNextTier', { days })
      : t('growthPlanSummaryRewardIdle');

  // While a next tier exists, the headline encourages and the status moves to the note below it.
  // Without one, the status itself is the headline and the note is left out, so it is never shown
  // twice. The draw button is disabled at 0 chances.
  return (
    <section className="growth-summary" aria-label={t('growthPlanSummaryLabel')}>
      <Card className={`growth-summary__streak${isClaimable ? ' is-claimable' : ''}`}>
        <h2 className="growth-summary__title">
          <CalendarIcon />
          {t('growthPlanSummaryStreakAndRewards')}
        </h2>
        <div className="growth-summary__state">
          <StreakRing {...streak} />
          <div>
            <p className="growth-summary__headline">
              {nextTier ? t('growthPlanSummaryKeepRhythm', { days }) : status}
              {nextTier && <span className="growth-summary__pulse" aria-hidden />}
            </p>
            {nextTier && <p className="growth-summary__note">{status}</p>}
          </div>
        </div>
        <div className="growth-summary__actions">
          <Button onClick={onShowCalendar}>{t('growthPlanSummaryViewActivityMap')}</Button>
          <Button kind="filled" className={isClaimable ? 'is-emphasis' : ''} onClick={onOpenRewards}>
            {t('growthPlanSummaryClaim')}
          </Button>
        </div>
      </Card>
      <Card className="growth-summary__lottery">
        <div>
          <h2 className="growth-summary__title">
            <SparkleIcon />
            {t('growthPlanSummaryLottery')}
          </h2>
          <p className="growth-summary__chances">
            <strong>{chances}</strong>
            {t('growthPlanSummaryLotteryUnit')}
          </p>
          <p className="growth-summary__note">{t('growthPlanSummaryLotteryCount', { count: chances })}</p>
        </div>
        <Button kind={chances > 0 ? 'filled' : 'plain'} disabled={chances <= 0} onClick={onOpenWheel}>
          {t('growthPlanSummaryLotteryCta')}
        </Button>
      </Card>
    </section>
  );
}
