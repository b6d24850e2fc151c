import type { FLOATING_ASSISTANT_SOURCES } from '~/app/base/conversation/floatingAssistantSources';

export interface AssistantSource {
  source?: keyof typeof FLOATING_ASSISTANT_SOURCES;
  params?: Record<string, string>;
}

declare global {
  interface Window {
    /** The security that the open page is about, for the assistant that floats over it. */
    __orvexFloatingStockContext?: { zoltCode?: string; name?: string; contextBlock?: string };
  }
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** Position of the first tab that is active and laid out; hidden screens keep theirs in the document. */
function activeTab(className: string): number {
  return [...document.getElementsByClassName(className)].findIndex(
    (tab) => tab.classList.contains('is-active') && tab.getClientRects().length > 0,
  );
}

function stockContext(zoltCode: string): string {
  const shown = window.__orvexFloatingStockContext;
  const isShown = shown?.zoltCode?.toUpperCase() === zoltCode.toUpperCase();
  return JSON.stringify(isShown ? shown : { zoltCode, name: zoltCode, contextBlock: '' });
}

function meetingParams(path: string): Record<string, string> {
  const scope = document.querySelector('[data-meeting-scope]');
  const [, ai, id] = /^\/meeting\/(ai\/)?(.*)$/.exec(path) ?? [];
  const keyOfPath = id ? `${ai ? 'ai' : 'meeting'}:${decode(id)}` : '';
  return {
    meetingScope: scope?.getAttribute('data-meeting-scope') || 'mine',
    meetingKey: scope?.getAttribute('data-meeting-key') || keyOfPath,
  };
}

function stockHomeSource(): AssistantSource['source'] {
  const tab = activeTab('stock-home-header-tab');
  if (tab >= 0 && tab < 4) return ([undefined, 'market', 'market', 'holdings'] as const)[tab];
  const stored = sessionStorage.getItem('stockHome:activeTab');
  if (stored === 'holdings') return 'holdings';
  return stored === 'market' || stored === 'hot-topics' ? 'market' : undefined;
}

/** Which assistant belongs to a route (the hash without "#" and query), and what it is to know of the page. */
export function resolveAssistantSource(path: string): AssistantSource {
  if (/^\/assets\/hot-topic\/[^/]+$/.test(path)) return { source: 'hot-topics' };
  const stock = /^\/assets\/stock\/([^/]+)$/.exec(path);
  if (stock) return { source: 'stock-detail', params: { stockContext: stockContext(decode(stock[1])) } };
  if (/^\/meeting(\/|$)/.test(path)) return { source: 'meeting', params: meetingParams(path) };
  if (path === '/assets') {
    return {
      source: (['market', 'market', undefined, 'holdings'] as const)[activeTab('orvex-assets__main-tab')],
    };
  }
  if (path === '/stockHome') return { source: stockHomeSource() };
  return {};
}
