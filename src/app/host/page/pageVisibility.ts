import { askManagedDocument } from '../zlobject';

declare global {
  interface Window {
    /** Called by the host when the user enters or leaves the tab that holds this page. */
    onTabVisible?: (value?: unknown) => void;
  }
}

const listeners = new Set<() => void>();

/** What the host last said of the page's container. */
let containerVisible = true;
let hostReports = false;
/** Stands in where the host reports nothing. */
let manualVisible = true;
let visible = true;

const compute = (): boolean => !document.hidden && containerVisible && (hostReports || manualVisible);

function update(): void {
  const next = compute();
  if (next === visible) return;
  visible = next;
  for (const listener of listeners) listener();
  if (visible) window.dispatchEvent(new CustomEvent('orvex:page-visible'));
}

function readManagedDocument(): void {
  if (askManagedDocument('getOrvexVisibilityProtocol') !== 'harmony-visibility-v1') return;
  hostReports = true;
  containerVisible = askManagedDocument('getOrvexContainerVisible') === true;
}

export const isPageVisible = (): boolean => visible;

export function subscribePageVisibility(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function setManualVisible(value: boolean): void {
  manualVisible = value;
  update();
}

/** Hosts write the flag in several ways; what is none of them is not for us. */
function readFlag(value: unknown): boolean | undefined {
  if (typeof value === 'boolean') return value;
  if (value === 'true' || value === '1' || value === 1) return true;
  return value === 'false' || value === '0' || value === 0 ? false : undefined;
}

/** Called once, by the entry, before any screen asks. */
export function startPageVisibility(): void {
  readManagedDocument();
  visible = compute();
  const earlier = window.onTabVisible;
  window.onTabVisible = (value) => {
    const flag = readFlag(value);
    if (flag === undefined) return;
    hostReports = true;
    containerVisible = flag;
    update();
    earlier?.(value);
  };
  document.addEventListener('visibilitychange', update);
  window.addEventListener('orvexManagedDocumentReady', () => {
    readManagedDocument();
    update();
  });
}
