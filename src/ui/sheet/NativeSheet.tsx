import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { openUrlInHost } from '~/app/host/navigation/openInHost';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { type NativeSheetHandle, openNativeSheet } from './openNativeSheet';
import type { SheetAction, SheetDescriptor } from './SheetDescriptor';

const H5SheetHost = lazyComponent(() => import('./H5SheetHost').then((m) => m.H5SheetHost));

interface NativeSheetProps {
  visible: boolean;
  /** Keep the same object while nothing in it changes. */
  descriptor: SheetDescriptor;
  onClose: () => void;
  onAction?: (action: SheetAction) => void;
}

const forHost = (descriptor: SheetDescriptor): SheetDescriptor => ({ nativeVersion: 3, ...descriptor });

/** A bottom sheet: the host's own where it has them, else one in the page. */
export function NativeSheet({ visible, descriptor, onClose, onAction }: NativeSheetProps) {
  const latest = useRef({ descriptor, onClose, onAction });
  useLayoutEffect(() => {
    latest.current = { descriptor, onClose, onAction };
  });
  const sheet = useRef<NativeSheetHandle>(undefined);
  const [isInPage, setIsInPage] = useState(false);
  /** Once it has been needed it stays, for its way out. */
  const [hasPageSheet, setHasPageSheet] = useState(false);
  if (isInPage && !hasPageSheet) setHasPageSheet(true);

  const { type } = descriptor;
  useEffect(() => {
    if (!visible) return undefined;
    let isOurs = true;
    const open = () =>
      openNativeSheet(forHost(latest.current.descriptor), {
        onClose: ({ action }) => {
          if (!isOurs) return;
          if (action === 'error') setIsInPage(true);
          else latest.current.onClose();
        },
        onAction: (event) => {
          if (!isOurs) return;
          if (event.action === 'open-url') openUrlInHost(event.url);
          else latest.current.onAction?.({ name: event.name, payload: event.payload });
        },
      });
    sheet.current = window.__orvexComposerStandalone ? undefined : open();
    if (!sheet.current) setIsInPage(true);
    return () => {
      isOurs = false;
      sheet.current?.close();
      sheet.current = undefined;
      setIsInPage(false);
    };
  }, [visible, type]);

  useEffect(() => sheet.current?.update(forHost(descriptor)), [descriptor]);

  if (!hasPageSheet) return null;
  const giveUp = () => {
    setIsInPage(false);
    setHasPageSheet(false);
    onClose();
  };
  return (
    <LazyPart onClose={giveUp}>
      <H5SheetHost
        visible={visible && isInPage}
        descriptor={descriptor}
        onClose={onClose}
        onAction={onAction}
      />
    </LazyPart>
  );
}
