import { openNewsOriginal, toSafeHttpUrl } from '~/app/base/links/newsLink';
import { showToast, showToastsIn } from '~/ui/showToast';
import type { SheetDescriptor, SheetToast } from './SheetDescriptor';

declare global {
  interface Window {
    /** Set by hosts with native sheets: the version of the page that draws their content. */
    __orvexComposerPageVersion?: number;
    /** Set where the application itself runs inside such a sheet. */
    __orvexComposerStandalone?: boolean;
  }
}

/** What the host reports of a sheet, in the window event `orvex:composer-page-action`. */
export type NativeSheetEvent =
  | { action: 'ready' }
  | { action: 'content-action'; name: string; payload?: unknown }
  | { action: 'open-url'; url: string }
  | { action: 'close' }
  | { action: 'error'; reason?: string };

type SheetEnd = Extract<NativeSheetEvent, { action: 'close' | 'error' }>;
type SheetReport = Extract<NativeSheetEvent, { action: 'content-action' | 'open-url' }>;

export interface NativeSheetHandle {
  update: (descriptor: SheetDescriptor) => void;
  close: () => void;
}

interface Callbacks {
  /** Once, with the event that ended the sheet. */
  onClose?: (event: SheetEnd) => void;
  onAction?: (event: SheetReport) => void;
}

const HOST_EVENT = 'orvex:composer-page-action';
const READY_LIMIT_MS = 15_000;
/** As long as a toast stays. */
const TOAST_MS = 2000;

let sheetCount = 0;
/** The host shows one sheet at a time. */
let active: NativeSheetHandle | undefined;

function findHandler({ nativeVersion = 2 }: SheetDescriptor) {
  const version = window.__orvexComposerPageVersion;
  const handler = window.webkit?.messageHandlers?.orvexRemake;
  return typeof version === 'number' && version >= nativeVersion && handler?.postMessage
    ? handler
    : undefined;
}

function serialize(descriptor: SheetDescriptor): string | undefined {
  try {
    return JSON.stringify(descriptor);
  } catch {
    return undefined;
  }
}

/** Shows the sheet in the host. Nothing where the host can't: the caller then shows it in the page. */
export function openNativeSheet(
  descriptor: SheetDescriptor,
  { onClose, onAction }: Callbacks = {},
): NativeSheetHandle | undefined {
  const handler = findHandler(descriptor);
  let sent = serialize(descriptor);
  if (!handler || sent === undefined) return undefined;
  active?.close();

  sheetCount += 1;
  const clientId = `h5-sheet-${Date.now()}-${sheetCount}`;
  let isFinished = false;
  let news: { url: string; page: string } | undefined;
  let toast: (SheetToast & { until: number }) | undefined;
  let shown = descriptor;

  const post = (operation: 'open' | 'update' | 'close', text?: string) =>
    handler.postMessage?.({
      action: 'composerAddPage',
      operation,
      visible: operation !== 'close',
      clientId,
      ...(text !== undefined && { state: { kind: 'h5-sheet', descriptor: JSON.parse(text) as unknown } }),
    });

  function finish(event: SheetEnd, isFromHost = false): void {
    if (isFinished) return;
    isFinished = true;
    endToasts();
    // Nobody has read a word that came as the sheet went.
    if (toast && Date.now() < toast.until) void showToast(toast.text, { icon: toast.icon });
    clearTimeout(readyTimer);
    window.removeEventListener(HOST_EVENT, handleHostEvent);
    if (active === handle) active = undefined;
    onClose?.(event);
    // An article opens only where the reader still is, and not when the screen itself took the sheet away.
    if (isFromHost && event.action === 'close' && news?.page === window.location.href)
      openNewsOriginal(news.url);
  }

  function closeWith(event: SheetEnd): void {
    try {
      post('close');
    } catch {
      // The host has lost the sheet; for the page it ends all the same.
    }
    finish(event);
  }

  function handleHostEvent({ detail }: CustomEventInit<NativeSheetEvent & { clientId?: string }>): void {
    if (detail?.clientId !== clientId) return;
    switch (detail.action) {
      case 'ready':
        clearTimeout(readyTimer);
        break;
      case 'content-action':
        if (detail.name === 'open-news') noteNews(detail.payload);
        else onAction?.(detail);
        break;
      case 'open-url':
        if (/^https?:\/\//i.test(detail.url)) onAction?.(detail);
        break;
      case 'close':
      case 'error':
        finish(detail, true);
    }
  }

  function noteNews(payload: unknown): void {
    const url = toSafeHttpUrl((Object(payload) as { url?: unknown }).url);
    if (url) news ??= { url, page: window.location.href };
  }

  const handle: NativeSheetHandle = {
    update(next) {
      if (isFinished) return;
      shown = next;
      const { id, text: words, icon } = toast ?? {};
      const text = serialize({ ...next, ...(id && { toast: { id, text: words, icon } }) } as SheetDescriptor);
      if (text === sent) return;
      if (text === undefined) return handle.close();
      sent = text;
      try {
        post('update', text);
      } catch {
        finish({ action: 'error', reason: 'bridge-failed' });
      }
    },
    close() {
      if (!isFinished) closeWith({ action: 'close' });
    },
  };

  const endToasts = showToastsIn((text, icon) => {
    const sign = (['success', 'fail'] as const).find((known) => known === icon);
    toast = { id: (toast?.id ?? 0) + 1, text, icon: sign, until: Date.now() + TOAST_MS };
    handle.update(shown);
    return !isFinished;
  });
  const readyTimer = setTimeout(() => closeWith({ action: 'error', reason: 'timeout' }), READY_LIMIT_MS);
  window.addEventListener(HOST_EVENT, handleHostEvent);
  active = handle;
  try {
    post('open', sent);
    return handle;
  } catch {
    finish({ action: 'error', reason: 'bridge-failed' });
    return undefined;
  }
}
