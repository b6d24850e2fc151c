import type { TaskRecord } from '../data/scheduledTaskRecords';

/** What the page says to the host that shows it in a drawer; what follows is up to the host. */
export type TaskDrawerMessage =
  | { action: 'close' }
  | { action: 'select'; item: { id: string; type: 'scheduled' | 'alert' } }
  | { action: 'create'; value: 'scheduled' }
  | { action: 'record'; record: TaskRecord };

export const postToAssistantDrawer = (message: TaskDrawerMessage): void =>
  void window.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.(message);
