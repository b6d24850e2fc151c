import { memo, type PointerEvent } from 'react';
import { Icon } from '~/ui/icons/Icon';
import { LineIcon } from '~/ui/icons/LineIcon';
import './WatchlistEditPage.css';

interface CheckButtonProps {
  label: string;
  isChecked: boolean;
  onClick: () => void;
}

export const CheckButton = ({ label, isChecked, onClick }: CheckButtonProps) => (
  <button
    type="button"
    className="watchlist-edit__check"
    aria-label={label}
    aria-pressed={isChecked}
    onClick={onClick}
  >
    <span className="watchlist-edit__tick">{isChecked && <Icon name="check" size={14} />}</span>
  </button>
);

interface WatchlistEditRowProps {
  code: string;
  name: string;
  isSelected: boolean;
  /** Its copy follows the finger. */
  isDragged?: boolean;
  onToggle: (code: string) => void;
  onTop: (code: string) => void;
  onDrag: (code: string, event: PointerEvent) => void;
}

/** Labels are Chinese for every reader, like the rest of the page. */
export const WatchlistEditRow = memo(function WatchlistEditRow({
  code,
  name,
  isSelected,
  isDragged = false,
  onToggle,
  onTop,
  onDrag,
}: WatchlistEditRowProps) {
  const shown = name || code;
  return (
    <div className={`watchlist-edit__row ${isDragged ? 'is-dragged' : ''}`}>
      <CheckButton label={`选择${shown}`} isChecked={isSelected} onClick={() => onToggle(code)} />
      <span className="watchlist-edit__name">
        <b>{shown}</b>
        <span>{code}</span>
      </span>
      <button
        type="button"
        className="watchlist-edit__top"
        aria-label={`置顶${shown}`}
        onClick={() => onTop(code)}
      >
        <Icon name="toTop" />
      </button>
      <button
        type="button"
        className="watchlist-edit__handle"
        aria-label={`拖动排序${shown}`}
        onPointerDown={(event) => onDrag(code, event)}
      >
        <LineIcon path="M5 8h14M5 12h14M5 16h14" />
      </button>
    </div>
  );
});
