import type { ReactNode } from 'react';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './ModalWrapper.css';

interface ModalWrapperProps {
  title: string;
  visible: boolean;
  onCancel: () => void;
  children: ReactNode;
}

/** A sheet that keeps its height while what it shows changes. */
export const ModalWrapper = ({ onCancel, ...sheet }: ModalWrapperProps) => (
  <BottomSheet {...sheet} onClose={onCancel} panelClassName="orvex-modal-wrapper" />
);
