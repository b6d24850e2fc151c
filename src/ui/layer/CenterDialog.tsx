import { CenterPopup } from 'antd-mobile';
import { type CSSProperties, type HTMLAttributes, useEffect, useRef } from 'react';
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

function Card({ label, visible, onClose, ...card }: CardProps) {
  const modal = useModal({ label, isOpen: visible, onClose });
  return <div {...modal} {...card} />;
}

/** The second tap on what has opened the dialog lands beside its card. */
const IMPATIENCE_MS = 1000;

/** A card in the middle of the page that has to be dealt with first. */
export function CenterDialog(props: CenterDialogProps) {
  const { popupClassName, closesBeside = false, isOverSheets = false, ...card } = props;
  const { visible, onClose } = card;
  const since = useRef(0);
  useEffect(() => {
    if (visible) since.current = Date.now();
  }, [visible]);
  const closeBeside = () => Date.now() - since.current > IMPATIENCE_MS && onClose();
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
