import { useTranslation } from 'react-i18next';
import { Fold } from '~/ui/cards/Fold';
import type { GrowthWheelSlice } from '../growthRecords';
import type { StreakFacts } from '../streakFacts';
import './WheelPrizes.css';
import { wheelSliceTitle } from './wheelSlices';

const KINDS = [
  { kind: 'credits', name: 'Credits' },
  { kind: 'coupon', name: 'Coupon' },
  { kind: 'makeup', name: 'Makeup' },
];

/** What can be won, and how many days bring the next draw. */
export function WheelPrizes({ slices, streak }: { slices: GrowthWheelSlice[]; streak: StreakFacts }) {
  const { t } = useTranslation();
  const { streakDays, nextTier, maxTier } = streak;
  const titlesOf = (kind: string) => [
    ...new Set(slices.filter((slice) => slice.kind === kind).map((slice) => wheelSliceTitle(slice, t))),
  ];
  const rows = KINDS.map((one) => ({ ...one, titles: titlesOf(one.kind) })).filter(
    ({ titles }) => titles.length,
  );
  return (
    <aside className="wheel-prizes">
      <p className="wheel-prizes__streak">
        {t('growthPlanWheelCurrentStreak')}
        <span>
          <strong>{streakDays}</strong> {t('growthPlanStreakUnit')}
        </span>
      </p>
      <p>{t('growthPlanWheelNextChance', { days: Math.max(0, (nextTier ?? maxTier) - streakDays) })}</p>
      <h3>{t('growthPlanWheelPrizes')}</h3>
      <ul>
        {rows.map(({ kind, name, titles }) => (
          <li key={kind}>
            <span className="wheel-prizes__mark" aria-hidden>
              {t(`growthPlanWheelPrize${name}Mark`)}
            </span>
            <div>
              <strong>{titles.join(' / ')}</strong>
              <p>{t(`growthPlanWheelPrize${name}`)}</p>
            </div>
          </li>
        ))}
      </ul>
      <Fold title={t('growthPlanWheelRulesSummary')}>{t('growthPlanWheelRulesBody')}</Fold>
    </aside>
  );
}
