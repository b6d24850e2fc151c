const DRAWER = 'local-host-drawer';

interface Choice {
  /** Of a task or an alert. */
  id?: string;
  type?: string;
  contextId?: string;
  source?: string;
  personalAssistant?: { relationshipId: string; digitalHumanId: string };
}

interface DrawerMessage {
  action: string;
  contextId?: string;
  item?: Choice;
  /** What came of a task. */
  record?: Choice;
}

function open(contextId = ''): void {
  const drawer = document.createElement('div');
  drawer.id = DRAWER;
  drawer.style.cssText = 'position:fixed;top:0;right:0;bottom:0;left:0;z-index:9999;background:#0008';
  drawer.onclick = () => drawer.remove();
  const frame = document.createElement('iframe');
  frame.style.cssText = 'width:85%;height:100%;border:0;background:#fff';
  frame.src = `${location.pathname}${location.search}#/native-session-drawer?contextId=${contextId}`;
  drawer.append(frame);
  document.body.append(drawer);
}

function openChat({ contextId, personalAssistant }: Choice = {}): void {
  const { relationshipId = '', digitalHumanId = '' } = personalAssistant ?? {};
  const query = new URLSearchParams({
    ...(personalAssistant && { digitalHuman: relationshipId, digitalHumanId }),
    ...(contextId ? { contextId } : { newChat: `${Date.now()}` }),
  });
  location.hash = `#/zoltGPT/true?${query}`;
}

/** The phone's drawer holds a page of the application, which only says what the user chose in it. */
export function assistantDrawer(message: DrawerMessage): void {
  if (window.parent !== window) {
    window.parent.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.(message);
    return;
  }
  const { action, contextId, item, record } = message;
  if (action === 'open') {
    open(contextId);
    return;
  }
  if (['close', 'select', 'new', 'create', 'record'].includes(action))
    document.getElementById(DRAWER)?.remove();
  if (action === 'create') location.hash = '#/scheduledTasks?createPage=1';
  if (action === 'record') {
    const query = new URLSearchParams({ contextId: `${record?.contextId}`, source: `${record?.source}` });
    location.hash = `#/zoltGPT/true?${query}&from=scheduledRecord`;
  }
  if (action === 'select' && (item?.type === 'scheduled' || item?.type === 'alert'))
    location.hash = `#/contextTask/${item.id}?taskType=${item.type}`;
  else if (action === 'select' || action === 'new') openChat(item);
}
