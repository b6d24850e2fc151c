import { Button } from '~/ui/controls/Button';
import type { FramedBodyProps } from '~/ui/sheet/sheetBodies';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { securityNameOf } from './securityNameOf';
import './WatchlistEditSheet.css';

interface WatchlistEditSheetProps extends FramedBodyProps {
  items?: readonly { code: string; name: string }[];
  saving?: boolean;
}

/** A small editor for the order of a watchlist. Whoever opens it moves the rows and saves them. */
export function WatchlistEditSheet({ items = [], saving = false, onAction }: WatchlistEditSheetProps) {
  const move = (index: number, offset: 1 | -1) => onAction?.({ name: 'move', payload: { index, offset } });
  return (
    <div className="watchlist-edit-sheet">
      <ul>
        {items.map((item, index) => {
          const name = securityNameOf(item);
          const shown = name || item.code;
          return (
            <li key={item.code}>
              <span>
                {shown}
                {name && <small>{item.code}</small>}
              </span>
              <button
                type="button"
                aria-label={`上移 ${shown}`}
                {...pressableWhen(!saving && index !== 0, () => move(index, -1))}
              >
                ↑
              </button>
              <button
                type="button"
                aria-label={`下移 ${shown}`}
                {...pressableWhen(!saving && index !== items.length - 1, () => move(index, 1))}
              >
                ↓
              </button>
            </li>
          );
        })}
      </ul>
      <Button kind="filled" disabled={saving} onClick={() => onAction?.({ name: 'save' })}>
        {saving ? '保存中…' : '完成'}
      </Button>
    </div>
  );
}
