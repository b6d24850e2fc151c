import { type RefObject, useCallback, useLayoutEffect, useRef } from 'react';
import type { MeetingSheetContext } from '../../getMeetingSheetContext';
import type { CloseRequest } from '../useSheetClosing';
import { callMeetingSheetRpc } from './callMeetingSheetRpc';
import { postMeetingSheetAction } from './postMeetingSheetAction';

declare global {
  interface Window {
    /** The phone asks before it closes its sheet; the form closes it when it agrees. */
    __orvexMeetingSheetRequestClose?: CloseRequest;
  }
}

/** Tells the phone how high the form is, again after each change. Returns its undo. */
function reportHeight(dialog: HTMLElement): () => void {
  let told = 0;
  const tell = () => {
    const height = Math.ceil(Math.max(dialog.getBoundingClientRect().height, dialog.scrollHeight));
    if (!height || height === told) return;
    told = height;
    postMeetingSheetAction('ready', { height });
  };
  tell();
  const observer = typeof ResizeObserver === 'undefined' ? undefined : new ResizeObserver(tell);
  observer?.observe(dialog);
  return () => observer?.disconnect();
}

/**
 * Fits the form below `root` into the phone's sheet: its height, and the way out. Returns what takes the form's own way
 * out.
 */
export function useSheetOfPhone(
  context: MeetingSheetContext | null,
  root: RefObject<HTMLElement | null>,
): (request: CloseRequest | null) => void {
  const closeRequest = useRef<CloseRequest>(null);

  useLayoutEffect(() => {
    if (!context) return undefined;
    const { classList } = document.documentElement;
    classList.add('meeting-native-sheet-document');
    // The first call says that the sheet has come. An upload's form has its own.
    if (context.kind !== 'upload') callMeetingSheetRpc('snapshot').catch(() => undefined);
    const before = window.__orvexMeetingSheetRequestClose;
    const request = () => closeRequest.current?.() !== false;
    window.__orvexMeetingSheetRequestClose = request;
    const dialog = root.current?.querySelector<HTMLElement>('[role=dialog]');
    const stop = dialog && reportHeight(dialog);
    return () => {
      stop?.();
      classList.remove('meeting-native-sheet-document');
      if (window.__orvexMeetingSheetRequestClose === request) window.__orvexMeetingSheetRequestClose = before;
    };
  }, [context, root]);

  return useCallback((request) => {
    closeRequest.current = request;
  }, []);
}
