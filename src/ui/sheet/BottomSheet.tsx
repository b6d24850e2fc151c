import { Popup, type PopupProps } from 'antd-mobile';
import './BottomSheet.css';

interface BottomSheetProps extends Pick<
  PopupProps,
  'visible' | 'className' | 'bodyClassName' | 'afterClose' | 'children'
> {
  /** A tap beside the sheet, or the way back. */
  onClose: () => void;
}

/** The bare bottom sheet, for those that bring their own heading; `SheetFrame` is the usual one. */
export const BottomSheet = ({ className = '', onClose, ...sheet }: BottomSheetProps) => (
  <Popup
    {...sheet}
    className={`composer-add-sheet ${className}`}
    maskStyle={{ background: 'rgba(0, 0, 0, 0.28)' }}
    onMaskClick={onClose}
    onClose={onClose}
    destroyOnClose
  />
);
