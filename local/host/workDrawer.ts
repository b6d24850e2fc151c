import { askUser } from './drawerDialog';

const DRAWER = 'local-host-work-drawer';

type WorkDrawerMessage =
  | { action: 'state'; enabled: boolean; projectId?: string }
  | { action: 'open' | 'close' | 'haptic' }
  | { action: 'lock' | 'search-mode'; value: boolean }
  | { action: 'navigate'; path: string }
  | { action: 'changed'; type?: string; item?: object }
  | { action: 'rename-dialog' | 'delete-dialog'; requestId: string; title?: string };

/** The project that the page shows. */
let projectId = '';

const frameOf = () => document.querySelector<HTMLIFrameElement>(`#${DRAWER} iframe`);
const close = () => document.getElementById(DRAWER)?.remove();

const tellDrawer = (name: string, detail: object) =>
  frameOf()?.contentWindow?.dispatchEvent(new CustomEvent(name, { detail }));

function open(): void {
  const drawer = document.createElement('div');
  drawer.id = DRAWER;
  drawer.style.cssText = 'position:fixed;top:0;right:0;bottom:0;left:0;z-index:9999;background:#0008';
  drawer.onclick = close;
  const frame = document.createElement('iframe');
  frame.style.cssText = 'width:85%;height:100%;border:0';
  const { searchParams } = new URL(location.href);
  frame.src = `${location.pathname}?${searchParams}#/native-work-drawer?${new URLSearchParams({ projectId })}`;
  drawer.append(frame);
  document.body.append(drawer);
}

/** The phone's drawer shows the projects, in a page that only says what the user wants. */
export function workDrawer(message: WorkDrawerMessage): void {
  if (window.parent !== window && location.hash.startsWith('#/native-work-drawer')) {
    window.parent.webkit?.messageHandlers?.orvexWorkDrawer?.postMessage?.(message);
    return;
  }
  switch (message.action) {
    case 'state':
      projectId = message.projectId ?? '';
      break;
    case 'open':
      open();
      break;
    case 'close':
      close();
      break;
    case 'navigate':
    case 'changed':
      if (message.action === 'navigate') close();
      window.dispatchEvent(new CustomEvent('work:drawer-action', { detail: message }));
      break;
    case 'rename-dialog':
    case 'delete-dialog': {
      const { requestId, title } = message;
      const type = message.action === 'rename-dialog' ? 'rename' : 'delete';
      void askUser({ type, item: { title } }).then((answer) =>
        tellDrawer(`orvex:work-${type}-result`, { requestId, ...answer }),
      );
      break;
    }
    default:
      break;
  }
}

/** What a phone with such a drawer says of itself. With `workDialogs=1` it asks for names by itself. */
export const workDrawerGlobals = (choices: URLSearchParams) => ({
  __orvexWorkDrawer: true,
  ...(choices.get('workDialogs') === '1' && {
    __orvexWorkNativeRenameDialog: true,
    __orvexWorkNativeDeleteDialog: true,
  }),
});
