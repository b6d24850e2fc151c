import { SwipeAction } from 'antd-mobile';
import { type ReactNode, useRef } from 'react';
import './SwipeRow.css';

interface SwipeRowProps {
  /** Takes the row away, most often; it still asks before. */
  label: string;
  onAction: () => void;
  children: ReactNode;
}

/** A row that shows one more thing to do with it when it is swiped to the left, or when the focus gets there. */
export function SwipeRow({ label, onAction, children }: SwipeRowProps) {
  const row = useRef<HTMLDivElement>(null);
  const act = () => {
    // A dialog gives the focus back to where it was; on the action's button that would open the row again.
    row.current?.querySelector('button')?.focus({ preventScroll: true });
    onAction();
  };
  return (
    <SwipeAction
      className="orvex-swipe-row"
      rightActions={[{ key: label, text: label, color: 'danger', onClick: act }]}
    >
      <div ref={row}>{children}</div>
    </SwipeAction>
  );
}
