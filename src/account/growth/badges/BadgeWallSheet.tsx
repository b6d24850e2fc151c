/*
 * Shows the badges in a sheet, with a count and a progress line above the tiles. Everything is
 * derived from the list given, so a newly won badge appears once the caller passes fresh data.
 */
import { useTranslation } from 'react-i18next';
import { ProgressLine } from '~/ui/load/ProgressLine';
import { AccountIconSet } from '../../my/AccountIconSet';
import { AuthenticatedGrowthImage } from '../AuthenticatedGrowthImage';
import { growthDateText } from '../growthDateText';
import type { GrowthBadge } from '../growthRecords';
import { GrowthSheet } from '../GrowthSheet';
import './BadgeWallSheet.css';

const { CheckIcon } = AccountIconSet;

function BadgeTile({ badge }: { badge: GrowthBadge }) {
  const { t } = useTranslation();
  const { badgeCode, badgeName, iconUrl, owned, obtainedAt } = badge;
  // Used only for badges that are owned. One without a date still counts as unlocked, and its
  // label simply leaves the day out.
  const unlocked = obtainedAt
    ? t('growthPlanBadgeUnlockedOn', { date: growthDateText(obtainedAt, 'short') })
    : t('growthPlanBadgeUnlockedLabel');
  return (
    <li className={`badge-tile${owned ? ' is-unlocked' : ''}`}>
      <span className="badge-tile__medal">
        <AuthenticatedGrowthImage src={iconUrl} alt={badgeName} fallbackText={badgeName} />
        {owned && <CheckIcon />}
      </span>
      <strong>{badgeName || badgeCode}</strong>
      {owned ? unlocked : t('growthPlanBadgeLocked')}
    </li>
  );
}

interface BadgeWallSheetProps {
  badges: GrowthBadge[];
  visible: boolean;
  onClose: () => void;
}

/** All badges that tasks bring, and which of them the reader has. */
export function BadgeWallSheet({ badges, visible, onClose }: BadgeWallSheetProps) {
  const { t } = useTranslation();
  // With 3 of 8 owned, the count reads 3/8 and the closing line stays away until both numbers are
  // equal. An empty list would be equal at once, 0 of 0; GrowthPlanPage renders this sheet only
  // when there is a badge.
  const owned = badges.filter((badge) => badge.owned).length;
  return (
    <GrowthSheet
      title={t('growthPlanBadgeTitle')}
      description={t('growthPlanBadgeDesc')}
      visible={visible}
      onClose={onClose}
    >
      <p className="badge-wall__count">
        <strong>{owned}</strong>/{badges.length} {t('growthPlanBadgeUnlocked')}
      </p>
      <ProgressLine label={t('growthPlanBadgeUnlocked')} value={owned} most={badges.length} />
      {owned === badges.length && <p className="badge-wall__all">{t('growthPlanBadgeAllUnlocked')}</p>}
      <ul className="badge-wall" aria-label={t('growthPlanBadgeWallLabel')}>
        {badges.map((badge) => (
          <BadgeTile key={badge.badgeCode} badge={badge} />
        ))}
      </ul>
    </GrowthSheet>
  );
}
