import { CenterPopup } from 'antd-mobile';
import { type CSSProperties, type HTMLAttributes, useEffect } from 'react';
import { useTapPause } from '../touch/useTapPause';
import './holdTaps.css';
import { useModal } from './useModal';

interface CardProps extends HTMLAttributes<HTMLDivElement> {
  /** What a screen reader calls the dialog. */
  label: string;
  visible: boolean;
  /** By Escape or one step back. */
  onClose: () => void;
}

interface CenterDialogProps extends CardProps {
  popupClassName: string;
  /** A tap beside the card closes it, too. */
  closesBeside?: boolean;
  /** A sheet may have opened it; else it may open sheets itself. */
  isOverSheets?: boolean;
}

const lookOn = (layer: string) =>
  ({ '--z-index': layer, '--border-radius': 'var(--orvex-radius-l)' }) as CSSProperties;
const aboveBars = lookOn('var(--orvex-layer-sheet)');
const aboveSheets = lookOn('calc(var(--orvex-layer-sheet) + 100)');

function Card({ label, visible, onClose, className = '', ...card }: CardProps) {
  const modal = useModal({ label, isOpen: visible, onClose });
  return <div {...modal} {...card} className={`hold-taps ${className}`} />;
}

/** A card in the middle of the page that has to be dealt with first. */
export function CenterDialog(props: CenterDialogProps) {
  const { popupClassName, closesBeside = false, isOverSheets = false, ...card } = props;
  const { visible, onClose } = card;
  // The second tap on what has opened the dialog lands here, or on the card, whose style holds it off.
  const pause = useTapPause();
  useEffect(() => {
    if (visible) pause.begin();
  }, [visible, pause]);
  const closeBeside = () => pause.isOver() && onClose();
  return (
    <CenterPopup
      className={popupClassName}
      style={isOverSheets ? aboveSheets : aboveBars}
      visible={visible}
      onMaskClick={closesBeside ? closeBeside : undefined}
      destroyOnClose
    >
      <Card {...card} />
    </CenterPopup>
  );
}
