import { askManagedDocument, hasHostMember } from '../zlobject';

export interface OrvexPage {
  mainUrl: string;
  mainTitle?: string;
  whiteThemeMark?: string;
  presentType?: string;
  contentType?: string;
}

/** HarmonyOS opens pages through its managed document, and says exactly true when it did. */
function pageBridge() {
  const offered =
    askManagedDocument('hasPageBridge') === true &&
    askManagedDocument('getOrvexPageProtocol') === 'harmony-json-v1';
  return offered ? window.__orvexManagedDocument : undefined;
}

function canOpen(member: 'openStockDetail' | 'openOrvexPage'): boolean {
  const bridge = pageBridge();
  return bridge ? typeof bridge[member] === 'function' : hasHostMember(member);
}

export const canOpenStockDetail = (): boolean => canOpen('openStockDetail');
export const canOpenOrvexPage = (): boolean => canOpen('openOrvexPage');

/** Opens the host's page of one security, with the others to page through. */
export function openStockDetail(codes: string | readonly (string | null | undefined)[], index = 0): boolean {
  const all = (typeof codes === 'string' ? [codes] : codes).map((code) => String(code ?? '').trim());
  const list = all.filter(Boolean);
  if (!canOpenStockDetail() || list.length === 0) return false;
  // The place counts those without a code, too.
  const before = all.slice(0, Math.max(0, Math.trunc(Number(index)) || 0)).filter(Boolean);
  const start = Math.min(before.length, list.length - 1);
  const bridge = pageBridge();
  try {
    return bridge
      ? bridge.openStockDetail?.(list, start) === true
      : window.zlobject?.openStockDetail?.(list, start) !== false;
  } catch {
    return false;
  }
}

/** Opens an address of this application as an independent native page. */
export function openOrvexPage(page?: Partial<OrvexPage>): boolean {
  if (!canOpenOrvexPage() || !page?.mainUrl || typeof page.mainUrl !== 'string') return false;
  const { mainUrl, mainTitle, whiteThemeMark, presentType, contentType } = page;
  const options = Object.entries({ mainTitle, whiteThemeMark, presentType, contentType });
  const payload = { mainUrl, ...Object.fromEntries(options.filter(([, value]) => value)) };
  const bridge = pageBridge();
  try {
    if (bridge) return bridge.openOrvexPage?.(JSON.stringify(payload)) === true;
    const host = window.zlobject;
    const takesText = host?.getOrvexPageProtocol?.() === 'android-json-v1';
    return host?.openOrvexPage?.(takesText ? JSON.stringify(payload) : payload) !== false;
  } catch {
    return false;
  }
}
