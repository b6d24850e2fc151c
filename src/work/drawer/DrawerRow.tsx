import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import { LineIcon } from '~/ui/icons/LineIcon';
import { useLongPress } from '~/ui/touch/useLongPress';
import { hasUnread } from '../data/live/unreadCounts';
import type { UnreadFields } from '../data/records/WorkRecords';
import { UnreadDot } from '../frame/UnreadDot';
import type { DrawerItem } from './DrawerItem';
import './DrawerRow.css';
import { tickWorkDrawer } from './workDrawerHost';

const LONG_PRESS_MS = 400;
const STILL_PX = 8;
const PIN = 'M9 3.5h6M10 3.5v6L6.5 14h11L14 9.5v-6M12 14v6.5';

interface DrawerRowProps {
  item: DrawerItem;
  unread: UnreadFields;
  isCurrent?: boolean;
  /** A second line. */
  note?: string;
  className: string;
  onOpen: () => void;
  onMenu: (item: DrawerItem, row: DOMRect) => void;
  children?: ReactNode;
}

/** A project or a chat. A tap opens it, a long press offers what can be done with it. */
export function DrawerRow({
  item,
  unread,
  isCurrent,
  note,
  className,
  onOpen,
  onMenu,
  children,
}: DrawerRowProps) {
  const { t } = useTranslation();
  const press = useLongPress({
    delayMs: LONG_PRESS_MS,
    movePx: STILL_PX,
    onLongPress: (element) => {
      tickWorkDrawer();
      onMenu(item, element.getBoundingClientRect());
    },
  });
  const dotId = `work-unread-${item.scope}-${item.id}`;
  const name = item.name || t(item.scope === 'chat' ? 'work.newGroupChat' : 'work.unnamedProject');
  return (
    <div className="orvex-work-drawer-row">
      <ListRow
        {...press}
        className={className}
        title={
          <>
            {item.isPinned && (
              <span role="img" aria-label={t('work.pinned')} className="orvex-work-drawer-pin">
                <LineIcon path={PIN} size={14} />
              </span>
            )}
            {name}
            <UnreadDot id={dotId} count={unread.unread_count} hasUnread={unread.has_unread} />
          </>
        }
        description={note}
        aria-current={isCurrent ? 'page' : undefined}
        aria-describedby={hasUnread(unread) ? dotId : undefined}
        onClick={onOpen}
      />
      {children}
    </div>
  );
}
