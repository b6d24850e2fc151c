import { useEffect, useEffectEvent, useState } from 'react';

/** False when the form can't be closed now. */
export type CloseRequest = () => boolean;

export interface MeetingFormProps {
  /** It has closed. */
  onClose: () => void;
  /** Inside a sheet of the phone's own, which has its mask and its way in. */
  hosted?: boolean;
  /** Hands out what closes the form from outside; null once it has gone. */
  onCloseRequestChange?: (request: CloseRequest | null) => void;
}

/**
 * One way out of a form, for its cross, the mask, Escape, a step back and the phone. `mayClose` is asked first, and tells
 * the user why not.
 */
export function useSheetClosing(
  { hosted = false, onClose, onCloseRequestChange }: MeetingFormProps,
  mayClose: () => boolean,
) {
  const [isOpen, setIsOpen] = useState(true);
  const requestClose: CloseRequest = () => {
    if (!mayClose()) return false;
    if (hosted) onClose();
    else setIsOpen(false);
    return true;
  };
  const requestFromOutside = useEffectEvent(requestClose);
  const tellRequest = useEffectEvent((request: CloseRequest | null) => onCloseRequestChange?.(request));
  useEffect(() => {
    tellRequest(() => requestFromOutside());
    return () => tellRequest(null);
  }, []);
  return { requestClose, frame: { hosted, visible: isOpen, onClose: requestClose, afterClose: onClose } };
}
