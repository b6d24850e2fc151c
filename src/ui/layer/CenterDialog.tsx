import { CenterPopup } from 'antd-mobile';
import type { CSSProperties, HTMLAttributes } from 'react';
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
}

const aboveBars = { '--z-index': 'var(--orvex-layer-sheet)' } as CSSProperties;

function Card({ label, visible, onClose, ...card }: CardProps) {
  const modal = useModal({ label, isOpen: visible, onClose });
  return <div {...modal} {...card} />;
}

/** A card in the middle of the page that has to be dealt with first. */
export function CenterDialog({ popupClassName, closesBeside = false, ...card }: CenterDialogProps) {
  return (
    <CenterPopup
      className={popupClassName}
      style={aboveBars}
      visible={card.visible}
      onMaskClick={closesBeside ? card.onClose : undefined}
      destroyOnClose
    >
      <Card {...card} />
    </CenterPopup>
  );
}
