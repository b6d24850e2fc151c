import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import type { SessionListItem } from './rows/SessionListItem';

declare global {
  interface Window {
    /** The host widens its drawer while the page shows a dialog, so that the page needn't leave dialogs to it. */
    __orvexDrawerOverlaySupported?: boolean;
  }
}

/** What the page says to the host that shows it in a drawer. */
export type DrawerHostMessage =
  | { action: 'haptic' | 'close' | 'person-dialog-finished' }
  | { action: 'history-menu' | 'dialog-overlay' | 'search-mode'; value: boolean }
  | {
      action: 'person-dialog';
      requestId: string;
      type: 'rename' | 'delete';
      item: SessionListItem;
      scope: 'person' | 'conversation';
    }
  | { action: 'select'; item: SessionListItem | { kind: 'growth-plan' } }
  | { action: 'new'; item?: { personalAssistant: PersonalAssistant } }
  | { action: 'person-preview'; item: { personalAssistant: PersonalAssistant | null } };

const drawerHost = () => window.webkit?.messageHandlers?.orvexAssistantDrawer;

export const hasDrawerHost = (): boolean => !!drawerHost()?.postMessage;

export const postDrawerMessage = (message: DrawerHostMessage): void =>
  void drawerHost()?.postMessage?.(message);

const TICK_MS = 10;

/** The finger feels that its press has been taken. */
export function tickHaptically(): void {
  if (hasDrawerHost()) postDrawerMessage({ action: 'haptic' });
  else navigator.vibrate?.(TICK_MS);
}
