import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { Icon } from '~/ui/icons/Icon';
import { LineIcon } from '~/ui/icons/LineIcon';
import type { BotFacts } from '../botFacts';
import {
  currentVersionOf,
  upgradeBlockedReason,
  upgradeNotes,
  type UpgradeState,
  upgradeStateOf,
  type Version,
} from './upgradeView';
import './WxUpgradePanel.css';

interface Look {
  /** Names the texts of the badge and of the line below the versions. */
  badge: string;
  hint: string;
  tone: 'neutral' | 'success' | 'danger' | 'info' | 'warning';
  sign: 'busy' | 'warning' | 'done';
}

const LOOKS: Record<UpgradeState, Look> = {
  checking: { badge: 'checking', hint: 'checking', tone: 'neutral', sign: 'busy' },
  unknown: { badge: 'unknown', hint: 'unknown', tone: 'neutral', sign: 'warning' },
  up_to_date: { badge: 'up_to_date', hint: 'up_to_date', tone: 'success', sign: 'done' },
  force_upgrade: { badge: 'force_upgrade', hint: 'notes', tone: 'danger', sign: 'warning' },
  upgrading: { badge: 'upgrading', hint: 'upgrading', tone: 'info', sign: 'busy' },
  upgrade_available: { badge: 'upgrade_available', hint: 'notes', tone: 'warning', sign: 'warning' },
  other: { badge: 'upgrade_available', hint: 'notes', tone: 'success', sign: 'done' },
};

const SIGNS = {
  busy: <Icon name="loader" size={14} className="wechat-upgrade__turning" />,
  warning: <LineIcon path="M12 4 21 19.5H3ZM12 10v4M12 17h.01" size={14} />,
  done: <LineIcon path="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8 12.5l2.8 2.8L16 9.5" size={14} />,
};

interface WxUpgradePanelProps {
  version: Version;
  facts: BotFacts;
  onUpgrade: () => void;
}

/** The version of the cloud service: what the next one brings, and the way to it. */
export function WxUpgradePanel({ version, facts, onUpgrade }: WxUpgradePanelProps) {
  const { t } = useTranslation();
  const { status, isUpgrading } = version;
  const state = upgradeStateOf(version, facts);
  const { badge, hint, tone, sign } = LOOKS[state];
  const isOffered = state === 'upgrade_available' || state === 'force_upgrade';
  const blocked = isOffered ? upgradeBlockedReason(facts) : '';
  const target = status?.latestVersion.trim();
  const told = isOffered || isUpgrading ? upgradeNotes(status) : [];
  const notes = isUpgrading && !told.length ? [t('wx-bot.upgrade.note.upgrading_default')] : told;
  return (
    <section className={`wechat-upgrade is-${tone}`}>
      <header className="wechat-upgrade__head">
        <h3>{t('wx-bot.upgrade.section.title')}</h3>
        <span className="wechat-upgrade__badge" role="status">
          {SIGNS[sign]}
          {t(`wx-bot.upgrade.badge.${badge}`)}
        </span>
      </header>
      <p className="wechat-upgrade__versions">
        <span>{t('wx-bot.upgrade.version.current', { version: currentVersionOf(status, facts) })}</span>
        {(isOffered || isUpgrading) && target && (
          <span>{t('wx-bot.upgrade.version.target', { version: target })}</span>
        )}
      </p>
      <p className="wechat-upgrade__hint">{t(`wx-bot.upgrade.hint.${hint}`)}</p>
      {notes.length > 0 && (
        <ul className="wechat-upgrade__notes">
          {notes.map((note, index) => (
            <li key={`${index} ${note}`}>{note}</li>
          ))}
        </ul>
      )}
      {blocked && <p className="wechat-upgrade__blocked">{blocked}</p>}
      {(isUpgrading || (isOffered && !blocked)) && (
        <Button kind="filled" className="wechat-upgrade__go" disabled={isUpgrading} onClick={onUpgrade}>
          {t(`wx-bot.upgrade.action.${isUpgrading ? 'upgrading' : 'upgrade_now'}`)}
        </Button>
      )}
    </section>
  );
}
