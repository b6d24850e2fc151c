/*
 * Plays the phone's drawer with an iframe laid over the page. The same function serves both sides:
 * inside the frame it only passes the message up to the parent window, outside it acts on it.
 * Choices close the drawer, then change the location's hash or go out as window events. The
 * element in the document is the only record of whether the drawer is open.
 */
import { askAboutRow, type RowDialog } from './drawerDialog';

const DRAWER = 'local-host-drawer';
const OPEN_WIDTH = '85%';

interface Choice {
  kind?: 'growth-plan';
  /** Of a task or an alert. */
  id?: string;
  type?: string;
  contextId?: string;
  personalAssistant?: { relationshipId: string; digitalHumanId: string } | null;
  /** Of a folder in the library. */
  source?: string;
  path?: string;
}

type DrawerMessage =
  | { action: 'open'; contextId?: string; scope?: string }
  | { action: 'select' | 'new' | 'person-preview'; item?: Choice }
  | { action: 'dialog-overlay'; value: boolean }
  | ({ action: 'person-dialog'; requestId: string } & RowDialog)
  | { action: 'record'; record?: { contextId?: string; source?: string } }
  | { action: 'close' | 'state' }
  | { action: 'create'; value?: string };

const frameOf = () => document.querySelector<HTMLIFrameElement>(`#${DRAWER} iframe`);

/**
 * Dispatched on the frame's own window, which works because the frame has the page's origin. With
 * no drawer open nothing happens.
 */
const tellPage = (name: string, detail?: object) =>
  frameOf()?.contentWindow?.dispatchEvent(new CustomEvent(`orvex:${name}`, { detail }));

function open(contextId = '', scope = ''): void {
  const drawer = document.createElement('div');
  drawer.id = DRAWER;
  // The frame leaves 15% of the width free. Clicks inside it don't reach this element, so only a
  // tap on that dark strip closes the drawer.
  drawer.style.cssText = 'position:fixed;top:0;right:0;bottom:0;left:0;z-index:9999;background:#0008';
  drawer.onclick = close;
  const frame = document.createElement('iframe');
  frame.style.cssText = `width:${OPEN_WIDTH};height:100%;border:0`;
  const { searchParams: query } = new URL(location.href);
  // The person stands in the query within the hash, which `searchParams` doesn't see. A hash
  // without "?" gives an empty text, and the route then leaves the person out.
  const person = new URLSearchParams(location.hash.split('?')[1]).get('digitalHuman') ?? '';
  const route = scope
    ? `/native-files-drawer?${new URLSearchParams({ scope })}`
    : `/native-session-drawer?${new URLSearchParams({ contextId, ...(person && { digitalHuman: person }) })}`;
  frame.src = `${location.pathname}?${query}#${route}`;
  drawer.append(frame);
  document.body.append(drawer);
}

const close = () => document.getElementById(DRAWER)?.remove();

function openChoice({ kind, id, type, contextId, personalAssistant }: Choice = {}): void {
  if (kind === 'growth-plan') {
    location.hash = '#/growth-plan';
    return;
  }
  if (type === 'scheduled' || type === 'alert') {
    location.hash = `#/contextTask/${id}?taskType=${type}`;
    return;
  }
  const { relationshipId = '', digitalHumanId = '' } = personalAssistant ?? {};
  // Without a `contextId` a new chat starts; the time in `newChat` makes the hash differ from the
  // last one, so that it counts as a change.
  const query = new URLSearchParams({
    ...(personalAssistant && { digitalHuman: relationshipId, digitalHumanId }),
    ...(contextId ? { contextId } : { newChat: `${Date.now()}` }),
  });
  location.hash = `#/zoltGPT/true?${query}`;
}

const tellLibrary = (detail: object) =>
  void window.dispatchEvent(new CustomEvent('files:drawer-action', { detail }));

/** The phone's drawer holds a page of the application, which only says what the user chose in it. */
export function assistantDrawer(message: DrawerMessage): void {
  // True only in the frame that `open` has made, as its parent element carries the drawer's id.
  if (window.frameElement?.parentElement?.id === DRAWER) {
    window.parent.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.(message);
    return;
  }
  switch (message.action) {
    case 'open':
      open(message.contextId, message.scope);
      break;
    case 'dialog-overlay': {
      const frame = frameOf();
      if (frame) frame.style.width = message.value ? '100%' : OPEN_WIDTH;
      // The frame is told only after the new width is set, at the next repaint.
      if (message.value) requestAnimationFrame(() => tellPage('drawer-overlay-ready'));
      break;
    }
    case 'person-dialog':
      // The frame is looked up once the user has answered; `requestId` tells it which question
      // this belongs to.
      void askAboutRow(message).then((answer) =>
        tellPage('person-dialog-result', { requestId: message.requestId, ...answer }),
      );
      break;
    case 'person-preview':
      openChoice(message.item);
      break;
    case 'select':
    case 'new':
      close();
      // Any path marks a folder of the library, even an empty one, hence the comparison with
      // undefined.
      if (message.item?.path !== undefined) {
        tellLibrary(message);
        break;
      }
      window.dispatchEvent(new CustomEvent('orvex:drawer-action', { detail: message }));
      openChoice(message.item);
      break;
    case 'create':
      close();
      if (message.value === 'folder') {
        tellLibrary(message);
        break;
      }
      location.hash = '#/scheduledTasks?createPage=1';
      break;
    case 'record': {
      const { contextId, source } = message.record ?? {};
      const query = new URLSearchParams({ contextId: `${contextId}`, source: `${source}` });
      close();
      location.hash = `#/zoltGPT/true?${query}&from=scheduledRecord`;
      break;
    }
    case 'state':
      break;
    case 'close':
      close();
      break;
  }
}
