import { translate } from '~/i18n/translate';
import type { BotFacts } from '../botFacts';
import type { WxServiceUpgradeStatus } from '../wxBotApi';

/** "other" is whatever else the service may call it. */
export type UpgradeState =
  'checking' | 'unknown' | 'up_to_date' | 'upgrading' | 'upgrade_available' | 'force_upgrade' | 'other';

type Status = WxServiceUpgradeStatus | null | undefined;

const OUTCOMES: Record<'success' | 'running' | 'failed', string[]> = {
  success: ['completed', 'success', 'succeeded', 'up_to_date'],
  running: [
    'accepted',
    'applying',
    'in_progress',
    'pending',
    'queued',
    'restarting',
    'running',
    'starting',
    'upgrading',
  ],
  failed: ['error', 'failed', 'timeout'],
};

const rawStatusOf = (status: Status) => status?.status.trim().toLowerCase() ?? '';

/** How an upgrade has ended; nothing while it runs, or when the service tells of none. */
export function upgradeOutcome(status: Status): 'success' | 'failed' | undefined {
  const raw = rawStatusOf(status);
  if (OUTCOMES.success.includes(raw)) return 'success';
  return OUTCOMES.failed.includes(raw) ? 'failed' : undefined;
}

export interface Version {
  /** How the last read of it stands. */
  reading: 'loading' | 'ready' | 'failed';
  status: Status;
  /** An upgrade that was started here runs. */
  isUpgrading: boolean;
}

/** The service may call these by the same names. */
const NAMED = ['force_upgrade', 'upgrade_available', 'checking', 'unknown'] as const;

export function upgradeStateOf({ reading, status, isUpgrading }: Version, { bot }: BotFacts): UpgradeState {
  if (isUpgrading) return 'upgrading';
  if (reading === 'loading' && !status) return 'checking';
  if (reading === 'failed' || status?.latestVersionResolved === false) return 'unknown';
  const raw = rawStatusOf(status);
  const outcome = upgradeOutcome(status);
  if (outcome === 'success') return 'up_to_date';
  if (outcome === 'failed') return status?.latestVersion ? 'upgrade_available' : 'unknown';
  if (OUTCOMES.running.includes(raw)) return 'upgrading';
  if (raw) return NAMED.find((state) => state === raw) ?? 'other';
  return (bot?.isLatestVersion ?? bot?.versionUpToDate ?? true) ? 'up_to_date' : 'upgrade_available';
}

/** Why an upgrade has to wait; empty when it needn't. */
export function upgradeBlockedReason({
  bot,
  isBound,
  isBinding,
  isRestarting,
  hasInstance,
}: BotFacts): string {
  if (!isBound) return translate('wx-bot.upgrade.blocked.unbound');
  if (!hasInstance) return translate('wx-bot.upgrade.blocked.no_instance');
  if (isRestarting) return translate('wx-bot.upgrade.blocked.restarting');
  if (isBinding) return translate('wx-bot.upgrade.blocked.provisioning');
  const state = bot?.uiState;
  return state === 'disconnected' || state === 'failed' ? translate(`wx-bot.upgrade.blocked.${state}`) : '';
}

export function currentVersionOf(status: Status, { bot }: BotFacts): string {
  const versions = [
    status?.currentVersion,
    bot?.runtimeVersion,
    bot?.runtime_version,
    bot?.serviceVersion,
    bot?.service_version,
    bot?.currentVersion,
    bot?.current_version,
    bot?.version,
  ];
  return versions.map((version) => version?.trim()).find(Boolean) ?? '1.0.0';
}

/** The service writes its notes in Chinese alone; these have a translation. */
const NOTE_KEYS: Record<string, string> = {
  增加了使用微信上传下载文件功能: 'wx-bot.upgrade.summary.wechat_file_transfer',
};

/** What an upgrade brings, point by point. Where the service has no summary, a failure's reason stands in its place. */
export function upgradeNotes(status: Status): string[] {
  if (!status || (upgradeOutcome(status) === 'failed' && status.summary === status.message)) return [];
  return status.summary
    .split(/\r?\n|[;；]/)
    .map((note) => note.trim())
    .filter(Boolean)
    .map((note) => (NOTE_KEYS[note] ? translate(NOTE_KEYS[note]) : note));
}
