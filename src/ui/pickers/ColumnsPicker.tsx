import type { ReactNode } from 'react';
import { SheetHeading } from '../sheet/SheetHeading';
import './ColumnsPicker.css';
import { PickerFooter } from './PickerFooter';

interface ColumnsPickerProps {
  title: string;
  onClose: () => void;
  onConfirm: () => void;
  confirmLabel?: string;
  /** What was chosen is being taken. */
  isBusy?: boolean;
  /** `PickerColumn`s */
  children: ReactNode;
}

/** What a sheet holds to put a date or a time together; it counts only once it is confirmed. */
export const ColumnsPicker = ({ title, onClose, children, ...footer }: ColumnsPickerProps) => (
  <>
    <SheetHeading title={title} onClose={onClose} />
    <div className="orvex-columns-picker">{children}</div>
    <PickerFooter {...footer} onCancel={onClose} />
  </>
);
