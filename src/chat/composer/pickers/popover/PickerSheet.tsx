import { type ReactNode, useEffect } from 'react';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './pickers.css';
import { useKeyboardLift } from './useKeyboardLift';

interface PickerSheetProps {
  title: string;
  visible: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** A picker as a sheet from below, with a search field of its own. */
export function PickerSheet({ title, visible, onClose, children }: PickerSheetProps) {
  useEffect(() => {
    // The keyboard of the text box would cover the sheet.
    const { activeElement } = document;
    const isText = activeElement?.matches('textarea, [contenteditable="true"]');
    if (visible && isText) (activeElement as HTMLElement).blur();
  }, [visible]);
  useKeyboardLift(visible);
  const close = () => onClose();
  return (
    <BottomSheet
      title={title}
      className="composer-picker-sheet"
      panelClassName="composer-add-panel composer-picker-panel"
      visible={visible}
      onClose={close}
    >
      <div className="composer-add-handle" />
      {children}
    </BottomSheet>
  );
}
