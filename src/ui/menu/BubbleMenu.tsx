import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { Icon, type IconName } from '../icons/Icon';
import { useModal } from '../layer/useModal';
import './BubbleMenu.css';

export interface BubbleAction {
  label: string;
  /** Stands there instead of the label. */
  icon?: IconName;
  isDisabled?: boolean;
  onSelect: () => void;
}

interface BubbleMenuProps {
  /** Whose actions they are, for screen readers. */
  label: string;
  /** The menu stands above it, or as near as the window lets it. */
  anchor: Element;
  /** Of the whole menu, in pixels; the actions share it. */
  width: number;
  actions: readonly BubbleAction[];
  /** Called before a chosen action, too. */
  onClose: () => void;
}

const HEIGHT = 44;
const GAP = 6;
/** To the window's edges. */
const MARGIN = { beside: 12, above: 8 };

const within = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));

function placeAbove(anchor: Element, wanted: number) {
  const { left, right, top } = anchor.getBoundingClientRect();
  const width = Math.min(wanted, innerWidth - 2 * MARGIN.beside);
  // Of what can be seen: rows may be wider than the window.
  const middle = (Math.max(left, 0) + Math.min(right, innerWidth)) / 2;
  return {
    width,
    left: within(middle - width / 2, MARGIN.beside, innerWidth - width - MARGIN.beside),
    top: within(top - HEIGHT - GAP, MARGIN.above, innerHeight - HEIGHT - MARGIN.above),
  };
}

/** A few actions in one line above what they are about. It goes as soon as the page moves under it. */
export function BubbleMenu({ label, anchor, width, actions, onClose }: BubbleMenuProps) {
  const modal = useModal({ label, onClose });
  const close = useRef(onClose);
  useEffect(() => {
    close.current = onClose;
  });
  useEffect(() => {
    const end = () => close.current();
    window.addEventListener('scroll', end, true);
    window.addEventListener('resize', end);
    return () => {
      window.removeEventListener('scroll', end, true);
      window.removeEventListener('resize', end);
    };
  }, []);
  return createPortal(
    // React hands events on to whom the menu belongs, however far away it is drawn.
    <div className="bubble-menu" onClick={(event) => event.stopPropagation()}>
      <div
        className="bubble-menu__mask"
        onClick={onClose}
        onTouchEnd={(event) => {
          // Also after a drag. The click that follows would reach what lies below.
          event.preventDefault();
          onClose();
        }}
      />
      <div {...modal} className="bubble-menu__bar" style={placeAbove(anchor, width)}>
        {actions.map(({ label: name, icon, isDisabled, onSelect }) => (
          <button
            type="button"
            key={name}
            className="bubble-menu__action"
            aria-label={icon && name}
            title={icon && name}
            disabled={isDisabled}
            onClick={() => {
              onClose();
              onSelect();
            }}
          >
            {icon ? <Icon name={icon} /> : name}
          </button>
        ))}
      </div>
    </div>,
    document.body,
  );
}
