import { type ReactNode, type TouchEvent, useRef } from 'react';
import { Icon } from '../icons/Icon';
import './SheetHeading.css';

interface SheetHeadingProps {
  title: string;
  /** Without it the sheet has a button of its own to close it. */
  closeLabel?: string;
  onClose: () => void;
  /** Beside the cross. */
  action?: ReactNode;
  /** The sheet can't be closed now. */
  isLocked?: boolean;
  /** For screens that know the parts by other names. */
  handleClassName?: string;
  rowClassName?: string;
}

/** A shorter way down is a tap that slipped. */
const SWIPE_PX = 48;
/** How much longer the way down must be than the one sideways. */
const STEEPNESS = 1.5;

/** The heading of every sheet: a handle, a title and a cross. A swipe down on it closes the sheet. */
export function SheetHeading({
  title,
  closeLabel,
  onClose,
  action,
  isLocked = false,
  handleClassName = '',
  rowClassName = '',
}: SheetHeadingProps) {
  const begin = useRef<{ x: number; y: number }>(undefined);
  const start = ({ touches, target }: TouchEvent) => {
    const isSwipe = touches.length === 1 && !(target as Element).closest('button');
    begin.current = isSwipe ? { x: touches[0].clientX, y: touches[0].clientY } : undefined;
  };
  const end = ({ changedTouches }: TouchEvent) => {
    const touch = changedTouches[0];
    const from = begin.current;
    begin.current = undefined;
    if (!from || isLocked) return;
    const down = touch.clientY - from.y;
    if (down >= SWIPE_PX && down > STEEPNESS * Math.abs(touch.clientX - from.x)) onClose();
  };
  return (
    <div
      className="orvex-sheet-heading"
      onTouchStart={start}
      onTouchEnd={end}
      onTouchCancel={() => {
        begin.current = undefined;
      }}
    >
      <div className="orvex-sheet-heading__handle-area" aria-hidden="true">
        <div className={`orvex-sheet-heading__handle ${handleClassName}`} />
      </div>
      <header className={`orvex-sheet-heading__row ${rowClassName}`}>
        <h2 className="orvex-sheet-heading__title">{title}</h2>
        {action}
        {closeLabel && (
          <button
            type="button"
            className="orvex-sheet-heading__close"
            aria-label={closeLabel}
            disabled={isLocked}
            onClick={onClose}
          >
            <Icon name="close" />
          </button>
        )}
      </header>
    </div>
  );
}
