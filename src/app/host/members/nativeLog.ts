import { hasHostMember, tellHost } from '../zlobject';

/** A line in the host's own log file: "[W] text" under a tag. */
export function writeNativeLog(level?: string, tag?: string, text?: string): boolean {
  const line = `[${(level || 'info').charAt(0).toUpperCase()}] ${text || ''}`;
  const member = hasHostMember('writeLogToLocalWithContent') ? 'writeLogToLocalWithContent' : 'logWeb';
  return tellHost(member, tag || 'WebLog', line);
}

export const reportUserAction = (id: string | number, data: unknown): boolean =>
  tellHost('useraction', String(id), typeof data === 'string' ? data : JSON.stringify(data));

/** Asks the host to upload its log. */
export const sendLocalLog = (): boolean => tellHost('sendLocalLog');
