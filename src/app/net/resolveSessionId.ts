import { getSessionId } from '~/app/host/hostBridge';
import { trackSessionId } from './sessionRefreshNotifier';

/** Hosts of several ages wrap the id differently; the first member that holds one counts. */
const MEMBERS = ['sessionId', 'zoltSessionId', 'zolt.sessionid', 'zoltsessionid', 'agentsessionid', 'data'];

function unwrap(value: unknown): string {
  if (value === null || value === undefined || Array.isArray(value)) return '';
  if (typeof value === 'object') {
    const record = value as Record<string, unknown>;
    for (const name of MEMBERS) {
      const id = unwrap(record[name]);
      if (id) return id;
    }
    return '';
  }
  const text = String(value).trim();
  if (!/^[{[]|^".*"$/s.test(text)) return text;
  try {
    return unwrap(JSON.parse(text));
  } catch {
    return text;
  }
}

function hostSessionId(): string {
  try {
    return unwrap(getSessionId());
  } catch {
    return '';
  }
}

/** The one way to the session id: from the host, else from the page's address, else "". */
export function resolveSessionId(): string {
  const id = hostSessionId() || unwrap(new URLSearchParams(window.location.search).get('zolt.sessionid'));
  return trackSessionId(id);
}
