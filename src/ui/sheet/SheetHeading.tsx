import { type TouchEvent, useRef } from 'react';
import { ComposerIcon } from '../ComposerIcon';
import './SheetHeading.css';

interface SheetHeadingProps {
  title: string;
  closeLabel: string;
  onClose: () => void;
}

/** A shorter way down is a tap that slipped. */
const SWIPE_PX = 48;
/** How much longer the way down must be than the one sideways. */
const STEEPNESS = 1.5;

/** The heading of the composer's sheets: a swipe down closes the sheet. */
export function SheetHeading({ title, closeLabel, onClose }: SheetHeadingProps) {
  const begin = useRef<{ x: number; y: number }>(undefined);
  const start = ({ touches, target }: TouchEvent) => {
    const isSwipe = touches.length === 1 && !(target as Element).closest('button');
    begin.current = isSwipe ? { x: touches[0].clientX, y: touches[0].clientY } : undefined;
  };
  const end = ({ changedTouches }: TouchEvent) => {
    const touch = changedTouches[0];
    const from = begin.current;
    begin.current = undefined;
    if (!from) return;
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
        <div className="orvex-sheet-heading__handle" />
      </div>
      <div className="orvex-sheet-heading__row">
        <h2 className="orvex-sheet-heading__title">{title}</h2>
        <button
          type="button"
          className="orvex-sheet-heading__close"
          aria-label={closeLabel}
          onClick={onClose}
        >
          <ComposerIcon name="close" />
        </button>
      </div>
    </div>
  );
}
