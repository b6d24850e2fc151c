import type { Phone } from '../world';
import { openInChat, showNotice } from './showNotice';

/** What the page installs for its host to call; everything is optional until it does. */
interface Callbacks {
  __localPhone: Phone;
  refreshSessionCallback?: (code: string, message: string) => void;
  onOrvexSettingsChanged?: (registration: string) => void;
  uploadFiles?: (reports: string) => void;
  orvexsharePicture?: (result: string) => void;
  onTabVisible?: (isVisible: boolean) => void;
  clickMenuIcon?: () => void;
  /** Closes what lies over the library, if anything does. */
  __orvexFilesPreviewBack?: () => boolean;
  clickAddAnchorIcon?: () => void;
  capturedBySpeechRecognition?: (text: string, end: string) => void;
}

/** The page as its host sees it. */
export const page = window as unknown as Callbacks;

let phone = page.__localPhone;
const watchers = new Set<() => void>();
const registrations = new Set<string>();

export const readPhone = (): Phone => phone;

export const watchPhone = (tell: () => void): unknown => watchers.add(tell);

/** Pages that want to hear of settings which others change. */
export const registerSettings = (registration: string): unknown =>
  registration && registrations.add(registration);

function take(next: Phone): void {
  const before = phone;
  if (next.change <= before.change) return;
  phone = next;
  tell(before, next);
}

function tell(before: Phone, next: Phone): void {
  watchers.forEach((watcher) => watcher());
  if (next.sessionId !== before.sessionId) page.refreshSessionCallback?.('1', '');
  if (next.notice && next.notice.id !== before.notice?.id) {
    const { contextId, source } = next.notice;
    const query = new URLSearchParams({ contextId, source, from: 'scheduledPush' });
    showNotice(next.notice, openInChat(`/zoltGPT/true?${query}`));
  }
  if (next.settingsRevision !== before.settingsRevision)
    registrations.forEach((registration) => page.onOrvexSettingsChanged?.(registration));
}

/** As with a real phone the call returns when the value is kept, so a reload right after it finds it. */
export function write(action: 'setting' | 'storage', key: string, value: string): void {
  const request = new XMLHttpRequest();
  const body = JSON.stringify({ key, value });
  try {
    request.open('POST', `/local/host/${action}`, false);
    request.setRequestHeader('content-type', 'application/json');
    request.send(body);
    const before = phone;
    const next = JSON.parse(request.responseText) as Phone;
    phone = next;
    // The page knows what it has written, but not what has happened just before.
    setTimeout(() => tell({ ...before, settingsRevision: next.settingsRevision }, next));
  } catch {
    // A page that is being closed may not wait any more.
    navigator.sendBeacon(`/local/host/${action}`, new Blob([body], { type: 'application/json' }));
  }
}

/** Answers later, through `refreshSessionCallback`. */
export async function changeSession(action: 'refresh' | 'logout'): Promise<void> {
  try {
    const response = await fetch(`/local/host/${action}`, { method: 'POST' });
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    take((await response.json()) as Phone);
  } catch (error) {
    page.refreshSessionCallback?.('0', String(error));
  }
}

/** A socket, since an event stream would take one of the six connections that a browser allows a page. */
export function followPhone(): void {
  const socket = new WebSocket(`ws://${location.host}/local/host`);
  socket.onmessage = ({ data }) => take(JSON.parse(String(data)) as Phone);
  socket.onclose = () => setTimeout(followPhone, 2000);
}
