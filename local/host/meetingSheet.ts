import { addFrame, hasPages } from './layers';
import { collectFile, type FileCall, readCollected } from './meetingFiles';

/**
 * The phone's sheet for a form of meetings: another page of the application in a frame, whose messages go to the page
 * that has asked for it, and back.
 */
interface Message extends FileCall {
  action: string;
  requestId: string;
  rpcId?: string;
  /** Of the form, in pixels. */
  height?: number;
  ok?: boolean;
  result?: unknown;
  error?: { message: string };
}

type SheetPage = Window & {
  __localMeetingSheet?: { contextOf: (page: Window) => object | undefined; hear: (message: Message) => void };
  __orvexMeetingSheetRequestClose?: () => boolean;
};

const below = () => (window.parent === window ? undefined : (window.parent as SheetPage).__localMeetingSheet);

let open: { message: Message; frame: HTMLIFrameElement; mask: HTMLElement } | undefined;
/** Calls of the phone's own: their answers are for it. */
const ownCalls = new Map<string, (answer: Message) => void>();

/** Between two web views everything is a copy, and arrives later. */
function tell(page: Window | null | undefined, name: string, detail: object): void {
  const text = JSON.stringify(detail);
  setTimeout(() =>
    page?.dispatchEvent(new CustomEvent(`orvex:meeting-sheet-${name}`, { detail: JSON.parse(text) })),
  );
}

function close(reason: string): void {
  if (!open) return;
  const { message, mask } = open;
  mask.remove();
  open.frame.remove();
  open = undefined;
  tell(window, 'closed', { requestId: message.requestId, reason });
}

function show(message: Message): void {
  const mask = document.createElement('div');
  mask.className = 'local-host-meeting-mask';
  mask.style.cssText = 'position:fixed;z-index:9000;top:0;left:0;width:100%;height:100%;background:#0008';
  document.body.append(mask);
  // Asked of the form, which closes the sheet itself when it agrees.
  mask.onclick = () => {
    const page = open?.frame.contentWindow as SheetPage | undefined;
    if (!page?.__orvexMeetingSheetRequestClose) close('user');
    else page.__orvexMeetingSheetRequestClose();
  };
  const frame = addFrame(`${location.pathname}${location.search}#/native-meeting-sheet`, 'meeting');
  frame.allow = 'microphone';
  frame.style.top = 'auto';
  frame.style.bottom = '0';
  frame.style.opacity = '0';
  frame.style.borderRadius = '16px 16px 0 0';
  open = { message, frame, mask };
}

/** Puts the sheet's file together; the page takes it from there before the sheet hears that it has arrived. */
async function answerFileCall({ requestId, rpcId, method, payload }: Message): Promise<void> {
  const answer = async () => {
    const file = collectFile({ method, payload });
    if (!file) return { ok: true, result: {} };
    const ownId = `phone-${rpcId}`;
    return new Promise<object>((resolve) => {
      ownCalls.set(ownId, ({ ok, result, error }) => resolve({ ok, result, error }));
      tell(window, 'action', { requestId, rpcId: ownId, method: 'start-upload', payload: file });
    });
  };
  const outcome = await answer().catch((error: Error) => ({ ok: false, error: { message: error.message } }));
  tell(open?.frame.contentWindow, 'reply', { requestId, rpcId, ...outcome });
}

function hear(message: Message): void {
  if (message.requestId !== open?.message.requestId) return;
  const { frame } = open;
  if (message.action === 'close') close('sheet');
  if (message.action === 'ready') {
    frame.style.height = `min(${message.height}px, 92%)`;
    frame.style.opacity = '1';
  }
  if (message.action !== 'rpc') return;
  if (message.method?.startsWith('file-')) void answerFileCall(message);
  else tell(window, 'action', message);
}

/** Takes what both pages say. */
export function meetingSheet(message: Message): void {
  const page = below();
  if (page?.contextOf(window)) {
    page.hear(message);
    return;
  }
  if (message.action === 'open' && !open) show(message);
  if (message.requestId !== open?.message.requestId) return;
  if (message.action === 'close') close('owner');
  if (message.action === 'snapshot') tell(open.frame.contentWindow, 'snapshot', message);
  if (message.action !== 'owner-reply') return;
  const hearOwn = ownCalls.get(String(message.rpcId));
  ownCalls.delete(String(message.rpcId));
  if (hearOwn) hearOwn(message);
  else tell(open.frame.contentWindow, 'reply', message);
}

export function meetingSheetGlobals() {
  if (!hasPages) return {};
  const context = below()?.contextOf(window);
  return {
    __localMeetingSheet: {
      contextOf: (page: Window) => (page === open?.frame.contentWindow ? open.message : undefined),
      hear,
    },
    __orvexMeetingSheetProtocol: 'v1',
    ...(context ? { __orvexMeetingSheet: context } : { __orvexMeetingSheetKinds: ['ai', 'upload', 'date'] }),
    fetch: readCollected(window.fetch.bind(window)),
  };
}
