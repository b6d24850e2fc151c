import type { ReactNode } from 'react';
import { SheetHeading } from '../sheet/SheetHeading';
import './ColumnsPicker.css';
import { PickerFooter } from './PickerFooter';

interface ColumnsPickerProps {
  title: string;
  onClose: () => void;
  onConfirm: () => void;
  /** `PickerColumn`s */
  children: ReactNode;
}

/** What a sheet holds to put a date or a time together; it counts only once it is confirmed. */
export const ColumnsPicker = ({ title, onClose, onConfirm, children }: ColumnsPickerProps) => (
  <>
    <SheetHeading title={title} onClose={onClose} />
    <div className="orvex-columns-picker">{children}</div>
    <PickerFooter onCancel={onClose} onConfirm={onConfirm} />
  </>
);
