import { page } from './phone';

/**
 * Further pages of the application that the phone lays over this one, each in a frame of its own. The address says what
 * a frame is, since the page in it has this same host.
 */
const choices = new URLSearchParams(location.search);
export const hasPages = choices.get('pages') === '1';
const depth = Number(choices.get('layer') ?? 0);
const isSheet = choices.has('sheet');

interface Layers {
  /** What a page says to the one below it. */
  __localLayers: { closePage: () => void; hearSheet: (message: SheetMessage) => void };
}

export interface SheetMessage {
  action: string;
  operation?: string;
  visible?: boolean;
  clientId?: string;
  state?: object;
}

const below = () => (window.parent as unknown as Partial<Layers>).__localLayers;

/** `name` says what lies in it. */
export function addFrame(address: string, name: 'layer' | 'sheet' | 'meeting'): HTMLIFrameElement {
  const url = new URL(address, location.href);
  // It is the same phone, also where the address was made without these.
  for (const [choice, value] of choices) {
    if (!['layer', 'sheet', 'meeting', 'floating'].includes(choice) && !url.searchParams.has(choice))
      url.searchParams.set(choice, value);
  }
  // A page may not lie in itself: each has an address of its own.
  url.searchParams.set(name, String(depth + 1));
  const frame = document.createElement('iframe');
  frame.src = url.href;
  frame.className = `local-host-${name}`;
  frame.style.cssText =
    'position:fixed;z-index:9000;top:0;left:0;width:100%;height:100%;border:0;background:#fff;color-scheme:normal';
  document.body.append(frame);
  return frame;
}

let openPage: HTMLIFrameElement | undefined;

export const pageMembers = {
  openOrvexPage: (wanted: string | { mainUrl: string }) => {
    if (!hasPages) return false;
    const { mainUrl } = typeof wanted === 'string' ? (JSON.parse(wanted) as { mainUrl: string }) : wanted;
    openPage = addFrame(mainUrl, 'layer');
    page.onTabVisible?.(false);
    return true;
  },
  closeOrvexPage: () => {
    if (depth) below()?.closePage();
    return depth > 0;
  },
  isOrvexIndependentPage: () => depth > 0,
};

/** A research report has a page of its own, outside the application. */
export function openReport(id: unknown): void {
  if (!hasPages || !id) return;
  const { pathname, search } = location;
  const address = new URL(
    pathname.replace(/(orvex-info\/)?[^/]*$/, 'orvex-info/qelm-ios.html') + search,
    location.href,
  );
  address.searchParams.set('report', String(id));
  openPage = addFrame(address.href, 'layer');
  page.onTabVisible?.(false);
}

let sheet: { frame: HTMLIFrameElement; clientId?: string; state: object; isPrepared: boolean } | undefined;

function tellSheet(event: 'open' | 'update'): void {
  const target = sheet?.frame.contentWindow;
  const detail = { requestId: 'sheet', ...sheet?.state };
  if (sheet?.isPrepared && target)
    target.dispatchEvent(new CustomEvent(`orvex:composer-page-${event}`, { detail }));
}

/** Draws the page's sheet in a page above it, which has the same sheets. */
export function showSheet(
  { operation, visible, clientId, state = {} }: SheetMessage,
  route = '/native-composer-add-page',
): void {
  if (!hasPages || isSheet) return;
  if (!visible) {
    sheet?.frame.remove();
    sheet = undefined;
  } else if (operation === 'update' && sheet) {
    sheet.state = state;
    tellSheet('update');
  } else {
    sheet?.frame.remove();
    const address = `${location.pathname}${location.search}#${route}`;
    sheet = { frame: addFrame(address, 'sheet'), clientId, state, isPrepared: false };
    sheet.frame.style.background = 'none';
    // A frame of another scheme than its page can't be seen through.
    sheet.frame.style.colorScheme = 'inherit';
  }
}

/** What the page with the sheet says. */
export const sayFromSheet = (message: SheetMessage): void => below()?.hearSheet(message);

function hearSheet(message: SheetMessage): void {
  if (!sheet) return;
  if (message.action === 'prepared') {
    sheet.isPrepared = true;
    tellSheet('open');
    return;
  }
  const { frame, clientId } = sheet;
  if (['close', 'select', 'pick'].includes(message.action)) {
    frame.remove();
    sheet = undefined;
  }
  const detail = { ...message, clientId };
  window.dispatchEvent(new CustomEvent('orvex:composer-page-action', { detail }));
}

function closePage(): void {
  openPage?.remove();
  openPage = undefined;
  page.onTabVisible?.(true);
}

export const layerGlobals = {
  __localLayers: { closePage, hearSheet },
  ...(hasPages &&
    !isSheet && {
      __orvexComposerPageVersion: 3,
      __orvexComposerPageSupported: true,
      __orvexCreativeShareSupported: true,
    }),
  ...(isSheet && { __orvexComposerStandalone: true, __orvexProfileImagePickerSupported: true }),
};
