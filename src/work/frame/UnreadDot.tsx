/*
 * Shows a dot with a spoken label for unread messages, or nothing when there are none.
 */
import { useTranslation } from 'react-i18next';
import { isValidCount } from '../data/live/unreadCounts';
import './UnreadDot.css';

interface UnreadDotProps {
  count?: number;
  hasUnread?: boolean;
  /** For what the dot describes. */
  id?: string;
}

export function UnreadDot({ count, hasUnread, id }: UnreadDotProps) {
  const { t } = useTranslation();
  const isCounted = isValidCount(count);
  // A valid count outranks the flag: count 0 hides the dot even if hasUnread is true.
  if (isCounted ? count === 0 : hasUnread !== true) return null;
  const label = isCounted ? t('work.unreadMessages', { count }) : t('work.hasUnreadMessages');
  return <span id={id} className="orvex-work-unread-badge is-dot" role="img" aria-label={label} />;
}
