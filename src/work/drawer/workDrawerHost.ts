declare global {
  interface Window {
    /** Set by hosts that show the projects in a drawer of their own. */
    __orvexWorkDrawer?: boolean;
    /** Such a host also asks for names and confirmations by itself. */
    __orvexWorkNativeRenameDialog?: boolean;
    __orvexWorkNativeDeleteDialog?: boolean;
  }
}

interface HostDialog {
  requestId: string;
  heading: string;
  confirmText: string;
  cancelText: string;
}

type WorkDrawerMessage =
  | { action: 'state'; enabled: true; projectId: string; accountId: string }
  | { action: 'state'; enabled: false }
  | { action: 'open' | 'close' | 'haptic' }
  | { action: 'lock' | 'search-mode'; value: boolean }
  | { action: 'navigate'; path: string }
  | { action: 'changed'; type?: 'rename' | 'delete'; item?: object }
  | ({ action: 'rename-dialog'; title: string; maxLength: number } & HostDialog)
  | ({ action: 'delete-dialog'; message: string } & HostDialog);

const handler = () => window.webkit?.messageHandlers?.orvexWorkDrawer;

export const hasWorkDrawerHost = (): boolean => !!handler()?.postMessage;
export const hasHostDrawer = (): boolean => !!window.__orvexWorkDrawer && hasWorkDrawerHost();

export const postWorkDrawer = (message: WorkDrawerMessage): void => void handler()?.postMessage?.(message);

const TICK_MS = 10;

/** The finger feels that its press has been taken. */
export function tickWorkDrawer(): void {
  if (hasWorkDrawerHost()) postWorkDrawer({ action: 'haptic' });
  else navigator.vibrate?.(TICK_MS);
}
