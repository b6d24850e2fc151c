import { memo, type ReactNode, useEffect, useState } from 'react';
import { trackChatAction } from '~/app/host/tracking/trackingAdapter';
import { translate } from '~/i18n/translate';
import { ListRow } from '~/ui/controls/ListRow';
import { useLongPress } from '~/ui/touch/useLongPress';
import { useBusyAction } from '~/ui/useBusyAction';
import { type ActionRow, carryOutRowAction, type RowAction, tellRowFailure } from './carryOutRowAction';
import { postDrawerMessage, tickHaptically } from '../drawerHost';
import './SessionItemRow.css';
import type { SessionListItem } from './SessionListItem';
import { SessionRowMenu } from './SessionRowMenu';

const LONG_PRESS_MS = 400;
const STILL_PX = 8;

interface SessionItemRowProps extends ActionRow {
  active: boolean;
  onSelect: (item: SessionListItem) => void;
  /** The row as it has become, or null when it is gone, and as it was. */
  onChange?: (after: SessionListItem | null, before: SessionListItem) => void;
  disableActions?: boolean;
  /** Before the title. */
  picture?: ReactNode;
}

function menuEntries({ item, personMode }: ActionRow): { action: RowAction; label: string }[] {
  const isPersons = personMode || !!item.personalAssistant;
  return [
    ...(isPersons
      ? []
      : [
          {
            action: 'favorite' as const,
            label: translate(item.favoriteFlag ? 'cancelCollect' : 'collect'),
          },
        ]),
    { action: 'rename', label: translate('rename') },
    { action: 'delete', label: translate('delete') },
  ];
}

/** A conversation, or a person to talk to. A tap chooses it, a long press offers what can be done with it. */
export const SessionItemRow = memo(function SessionItemRow(row: SessionItemRowProps) {
  const { item, active, onSelect, onChange, personMode = false, disableActions = false, picture } = row;
  const [pressed, setPressed] = useState<DOMRect>();
  const { busyId, run } = useBusyAction(() => setPressed(undefined));
  const isOccupied = !!pressed || busyId === 'rename' || busyId === 'delete';

  // The host keeps its drawer open for as long.
  useEffect(() => {
    if (!isOccupied) return undefined;
    postDrawerMessage({ action: 'history-menu', value: true });
    return () => postDrawerMessage({ action: 'history-menu', value: false });
  }, [isOccupied]);

  const openMenu = (element: HTMLElement) => {
    if (busyId || pressed) return;
    if (personMode) trackChatAction('personLongPress');
    else trackChatAction('sessionLongPress', { chat_type: item.favoriteFlag ? '收藏对话' : '历史对话' });
    setPressed(element.getBoundingClientRect());
    tickHaptically();
  };
  const press = useLongPress({ onLongPress: openMenu, delayMs: LONG_PRESS_MS, movePx: STILL_PX });

  const start = (action: RowAction) => {
    setPressed(undefined);
    void run(action, () => carryOutRowAction(action, row), {
      onSuccess: (after) => after !== undefined && onChange?.(after, item),
      onError: (error) => tellRowFailure(action, item, error),
    });
  };

  const title = item.title || translate('linkClientsUntitledConversation');
  const classes = ['session-drawer__row', personMode && 'is-person', isOccupied && 'is-pressed'];
  return (
    <>
      <ListRow
        {...(!disableActions && { ...press, 'aria-haspopup': 'dialog' })}
        {...(personMode ? { role: 'tab', 'aria-selected': active } : { 'aria-current': active || undefined })}
        className={classes.filter(Boolean).join(' ')}
        picture={picture}
        title={title}
        // No tick: the colour says enough.
        value={null}
        isSelected={active}
        aria-busy={!!busyId || undefined}
        onClick={() => !busyId && onSelect(item)}
        onDragStart={(event) => event.preventDefault()}
      />
      {pressed && (
        <SessionRowMenu
          title={title}
          entries={menuEntries(row)}
          row={pressed}
          onChoose={start}
          onClose={() => setPressed(undefined)}
        />
      )}
    </>
  );
});
