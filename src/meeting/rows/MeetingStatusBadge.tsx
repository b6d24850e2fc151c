import { translate } from '~/i18n/translate';
import { Icon, type IconName } from '~/ui/icons/Icon';
import type { MeetingStatus } from '../records/Meeting';
import './MeetingStatusBadge.css';

const ICONS: Record<MeetingStatus, IconName> = {
  bookable: 'calendarPlus',
  live: 'radio',
  replay: 'playCircle',
  file: 'file',
  processing: 'loader',
};

/** The service's own words for how far a recording has got. */
const LABEL_KEYS: Record<string, string> = {
  等待入会: 'waiting',
  会议进行中: 'inProgress',
  处理失败: 'processingFailed',
  处理异常: 'processingError',
  '上传完成 · 转写排队中': 'uploading',
  '解析中 · 转写排队中': 'parsing',
};

export interface MeetingStatusBadgeProps {
  status: MeetingStatus;
  label?: string;
  networkResource?: boolean;
}

function keyOf({ status, label = '', networkResource }: MeetingStatusBadgeProps): string | undefined {
  if (networkResource) return 'networkResource';
  // Why the assistant couldn't join is told by the record itself.
  return label.startsWith('入会失败') ? 'processingFailed' : (LABEL_KEYS[label] ?? (ICONS[status] && status));
}

/**
 * Whether a meeting can be booked, is on or can be heard, and how far its recording has got. Lists have thousands:
 * none of them watches the language, which brings other records along.
 */
export function MeetingStatusBadge(props: MeetingStatusBadgeProps) {
  const { status, label, networkResource } = props;
  const known = ICONS[status] ? status : 'file';
  const key = keyOf(props);
  const hasFailed = key === 'processingFailed' || key === 'processingError';
  const icon = hasFailed ? 'close' : networkResource ? 'file' : ICONS[known];
  return (
    <span className={`meeting-status meeting-status--${known}${hasFailed ? ' has-failed' : ''}`}>
      <Icon name={icon} size={13} />
      {key ? translate(`meeting.status.${key}`) : label || translate('meeting.status.file')}
    </span>
  );
}
