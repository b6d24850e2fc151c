import type { ReactNode } from 'react';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './ModalWrapper.css';

interface ModalWrapperProps {
  title: string;
  visible: boolean;
  onCancel?: () => void;
  wrapClassName?: string;
  /** A tap beside the sheet closes it, too. */
  closeOnMaskClick?: boolean;
  /** The content stands in the page itself, without a sheet around it. */
  inline?: boolean;
  /** Without effect. */
  closable?: boolean;
  children: ReactNode;
}

const nothing = () => undefined;

/** A sheet that keeps its height while what it shows changes. */
export const ModalWrapper = ({
  onCancel = nothing,
  wrapClassName,
  closeOnMaskClick,
  inline = false,
  ...sheet
}: ModalWrapperProps) =>
  inline ? (
    sheet.children
  ) : (
    <BottomSheet
      {...sheet}
      onClose={onCancel}
      closesBeside={closeOnMaskClick}
      className={wrapClassName}
      panelClassName="orvex-modal-wrapper"
    />
  );
