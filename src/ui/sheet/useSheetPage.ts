import { useEffect, useEffectEvent, useState } from 'react';
import { type Fields, recordOf } from '~/app/base/records/read';

declare global {
  interface Window {
    /** The host lays pages of this application over the open one, for sheets of the message box and its like. */
    __orvexComposerPageSupported?: boolean;
    /** The same for sheets of settings and shared work. */
    __orvexCreativeShareSupported?: boolean;
  }
}

/** By the name of its message handler. */
export type SheetPageWay = 'orvexRemake' | 'orvexCreativeShare';

export const hasSheetPage = (way: SheetPageWay): boolean =>
  !!window.webkit?.messageHandlers?.[way]?.postMessage &&
  !!window[way === 'orvexRemake' ? '__orvexComposerPageSupported' : '__orvexCreativeShareSupported'];

/** By its `kind`; without one it shares a creative. */
type SheetState = { kind: string } | { name: string; description: string };

function openSheetPage(way: SheetPageWay, state: SheetState, onAnswer: (answer: Fields) => void) {
  const tell = (message: object) =>
    window.webkit?.messageHandlers?.[way]?.postMessage?.(
      way === 'orvexRemake' ? { action: 'composerAddPage', ...message } : message,
    );
  const hear = (event: Event) => onAnswer(recordOf((event as CustomEvent<unknown>).detail));
  window.addEventListener('orvex:composer-page-action', hear);
  tell({ visible: true, state });
  return () => {
    window.removeEventListener('orvex:composer-page-action', hear);
    tell({ visible: false });
  };
}

/**
 * Has the host show a sheet in a page above this one for as long as the component is there, with `state` as it is at
 * first. `onAnswer` hears what the user does in it.
 */
export function useSheetPage(way: SheetPageWay, state: SheetState, onAnswer: (answer: Fields) => void): void {
  const [opened] = useState({ way, state });
  const hear = useEffectEvent(onAnswer);
  useEffect(() => openSheetPage(opened.way, opened.state, (answer) => hear(answer)), [opened]);
}
