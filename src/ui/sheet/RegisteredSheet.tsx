import { useEffect } from 'react';
import { findSheetBody, type SheetBodyProps } from './sheetBodies';

/** A sheet of another area, which has registered it under this type with a frame of its own. */
export function RegisteredSheet({ type, ...sheet }: SheetBodyProps & { type: string }) {
  const body = findSheetBody(type);
  const Body = body?.hasOwnFrame ? body.Body : undefined;
  const { visible, onClose } = sheet;
  useEffect(() => {
    // Else whoever opened it would wait for ever, and the host leave an empty layer over its screen.
    if (!Body && visible) onClose();
  }, [Body, visible, onClose]);
  return Body && <Body {...sheet} />;
}
