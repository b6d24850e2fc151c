import { Popup } from 'antd-mobile';
import { type ReactNode, useEffect } from 'react';
import './pickers.css';
import { useKeyboardLift } from './useKeyboardLift';

interface PickerSheetProps {
  visible: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** A picker as a sheet from below, with a search field of its own. */
export function PickerSheet({ visible, onClose, children }: PickerSheetProps) {
  useEffect(() => {
    // The keyboard of the text box would cover the sheet.
    const { activeElement } = document;
    const isText = activeElement?.matches('textarea, [contenteditable="true"]');
    if (visible && isText) (activeElement as HTMLElement).blur();
  }, [visible]);
  useKeyboardLift(visible);
  const close = () => onClose();
  return (
    <Popup
      className="composer-add-sheet composer-picker-sheet"
      visible={visible}
      maskStyle={{ background: 'rgba(0, 0, 0, 0.28)' }}
      onMaskClick={close}
      onClose={close}
      destroyOnClose
    >
      <div className="composer-add-panel composer-picker-panel">
        <div className="composer-add-handle" />
        {children}
      </div>
    </Popup>
  );
}
