import type { NativeCommand } from '../HostAdapter';
import { openInBrowser } from '../navigation/openInBrowser';
import { hasHostMember, tellHost } from '../zlobject';

declare global {
  interface Window {
    __zoltA2AHostShellreqProxyInstalled__?: boolean;
  }
}

/** A page that was itself opened in a window of its own asks for the next one to open over it. */
const isModalPage = () => window.location.href.indexOf('target=_blank') > 0;

function markModal(command: NativeCommand): NativeCommand {
  const { operate, data } = command;
  const isOpenUrl = operate === 'openurl';
  if (!data || !(isOpenUrl || operate === 'pagejump')) return command;
  return {
    ...command,
    data: { ...data, ismodaltype: '1', ...(isOpenUrl && { isorvexcontroller: '1' }) },
  };
}

function toCommandText(command: NativeCommand | string): string {
  if (typeof command !== 'string') return JSON.stringify(isModalPage() ? markModal(command) : command);
  if (!isModalPage()) return command;
  try {
    const parsed: NativeCommand | null = JSON.parse(command);
    return parsed && typeof parsed === 'object' ? JSON.stringify(markModal(parsed)) : command;
  } catch {
    return command;
  }
}

export const executeCommand = (command: NativeCommand | string): boolean =>
  hasHostMember('shellreq') && tellHost('shellreq', toCommandText(command));

/** Commands that other code sends straight to the host get the modal marker as well. */
export function installShellreqProxy(): void {
  const host = window.zlobject;
  const send = host?.shellreq;
  if (!host || !send || window.__zoltA2AHostShellreqProxyInstalled__) return;
  try {
    host.shellreq = (command) => send.call(host, toCommandText(command));
    window.__zoltA2AHostShellreqProxyInstalled__ = true;
  } catch {
    // Some hosts freeze their object; the commands then go out as they are.
  }
}

export function pageJump(data: Record<string, unknown>): void {
  executeCommand({ operate: 'pagejump', data });
}

export function openUrl({ url, ...rest }: { url: string; [field: string]: unknown }): void {
  if (!executeCommand({ operate: 'openurl', data: { url, iswkwebview: 1, ...rest } })) openInBrowser(url);
}

export function openNotice(data: Record<string, unknown>): void {
  executeCommand({ operate: 'opennotice', data });
}

export function openScheme(command: NativeCommand | string): void {
  executeCommand(command);
}
