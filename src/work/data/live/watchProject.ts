import { watchReturn } from '~/app/host/page/watchReturn';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import { readSocketEvent, type WorkSocketEvent } from '../records/WorkRecords';
import { openWorkSocket } from '../requests/workApi';
import { currentWorkIdentity } from '../requests/workIdentity';
import { invalidateNavigationEntries } from '../requests/workRequestCache';
import { requestUnreadRefresh } from './workUnreadStore';

export type WorkConnectionState = 'connecting' | 'connected' | 'reconnecting' | 'offline' | 'auth-error';

interface ProjectWatch {
  onState: (state: WorkConnectionState) => void;
  /** Something is different; several changes in a row are one. False when it couldn't be loaded: asked for again. */
  onChange: () => unknown;
  onEvent?: (event: WorkSocketEvent) => void;
  /** The first connection tells of nothing new. */
  quietFirstOpen?: boolean;
}

const OPEN_LIMIT_MS = 10_000;
/** Over a dead path, or after a phone has slept, a line looks open and brings nothing. The service sends no sign of life. */
const LONGEST_SILENCE_MS = 60_000;
const LOOK_MS = 10_000;
const PAUSE_MS = 300;
const RELOAD_MS = 3000;
const MOST_RELOADS = 5;
const FIRST_WAIT_MS = 2000;
const LONGEST_WAIT_MS = 30_000;
const MOST_RECONNECTS = 10;
const REFUSED = 'upstream_auth_rejected';

/** Undefined for what isn't JSON. */
function readFrame(data: unknown): WorkSocketEvent | undefined {
  try {
    return readSocketEvent(JSON.parse(String(data))) ?? {};
  } catch {
    return undefined;
  }
}

/** Keeps the line to a project open and tells of its changes until the undo is called or the user changes. */
export function watchProject(
  projectId: string,
  { onState, onChange, onEvent, quietFirstOpen = false }: ProjectWatch,
): () => void {
  const { signal } = currentWorkIdentity();
  let isDisposed = false;
  let isOffline = navigator.onLine === false;
  let isRefused = false;
  let hasOpened = false;
  let reconnects = 0;
  let reloads = 0;
  let socket: WebSocket | undefined;
  let session = '';
  /** When the line last proved that it leads somewhere. */
  let heardAt = 0;
  let openTimer: ReturnType<typeof setTimeout> | undefined;
  let reconnectTimer: ReturnType<typeof setTimeout> | undefined;
  let changeTimer: ReturnType<typeof setTimeout> | undefined;

  const isOver = () => isDisposed || signal.aborted;

  async function tellChange(): Promise<void> {
    changeTimer = undefined;
    if (isOver()) return;
    invalidateNavigationEntries();
    const isMissed = (await onChange()) === false;
    reloads = isMissed ? reloads + 1 : 0;
    if (isMissed && reloads <= MOST_RELOADS) noteChange(RELOAD_MS);
  }
  function noteChange(pause = PAUSE_MS): void {
    if (!isOver()) changeTimer ??= setTimeout(() => void tellChange(), pause);
  }

  function scheduleReconnect(): void {
    if (isOver() || isRefused) return;
    if (isOffline || reconnects >= MOST_RECONNECTS) return onState('offline');
    const wait = Math.min(FIRST_WAIT_MS * 2 ** reconnects, LONGEST_WAIT_MS);
    reconnects += 1;
    reconnectTimer = setTimeout(connect, wait);
  }

  function take(event: WorkSocketEvent | undefined, line: WebSocket): void {
    if (event) onEvent?.(event);
    if (event?.type === 'work:unread_changed') return requestUnreadRefresh();
    if (event?.type === 'chat:new') requestUnreadRefresh();
    if (event?.payload?.code !== REFUSED && event?.code !== REFUSED) return noteChange();
    // Whose session was renewed meanwhile only needs another line.
    isRefused = resolveSessionId() === session;
    if (isRefused) onState('auth-error');
    line.close();
    // Reading anything has the session renewed.
    return requestUnreadRefresh();
  }

  function connect(): void {
    reconnectTimer = undefined;
    if (isOver()) return;
    if (isOffline || navigator.onLine === false) return onState('offline');
    let line: WebSocket;
    try {
      session = resolveSessionId();
      line = openWorkSocket(projectId);
    } catch {
      onState('reconnecting');
      return scheduleReconnect();
    }
    socket = line;
    const isCurrent = () => socket === line && !isOver();
    openTimer = setTimeout(() => line.readyState === WebSocket.CONNECTING && line.close(), OPEN_LIMIT_MS);
    line.onopen = () => {
      if (!isCurrent()) return;
      clearTimeout(openTimer);
      heardAt = Date.now();
      requestUnreadRefresh();
      reconnects = 0;
      onState('connected');
      if (hasOpened || !quietFirstOpen) noteChange();
      hasOpened = true;
    };
    line.onmessage = ({ data }) => {
      if (!isCurrent()) return;
      heardAt = Date.now();
      take(readFrame(data), line);
    };
    line.onerror = () => line.close();
    line.onclose = () => {
      if (!isCurrent()) return;
      clearTimeout(openTimer);
      socket = undefined;
      onState(isRefused ? 'auth-error' : isOffline ? 'offline' : 'reconnecting');
      scheduleReconnect();
    };
    return undefined;
  }

  function restart(): void {
    clearTimeout(reconnectTimer);
    reconnects = 0;
    onState('reconnecting');
    connect();
  }
  const goOffline = () => {
    isOffline = true;
    clearTimeout(reconnectTimer);
    onState(isRefused ? 'auth-error' : 'offline');
    // A dead line takes its time to close: the next one needn't wait for that.
    const line = socket;
    socket = undefined;
    clearTimeout(openTimer);
    line?.close();
  };
  const goOnline = () => {
    isOffline = false;
    if (!isOver() && !isRefused && !socket) restart();
  };
  /** The next line tells of whatever the silent one has missed. */
  const replaceSilent = () => {
    const line = socket;
    const isSilent = line?.readyState === WebSocket.OPEN && Date.now() - heardAt >= LONGEST_SILENCE_MS;
    if (!isSilent || isRefused || document.hidden) return;
    connect();
    line.close();
  };
  const comeBack = () => {
    if (navigator.onLine !== false) goOnline();
    replaceSilent();
  };
  const takeNewSession = () => {
    if (!isRefused || isOver()) return;
    isRefused = false;
    socket = undefined;
    restart();
  };

  function dispose(): void {
    isDisposed = true;
    for (const timer of [openTimer, reconnectTimer, changeTimer]) clearTimeout(timer);
    clearInterval(lookTimer);
    endReturns();
    window.removeEventListener('offline', goOffline);
    window.removeEventListener('online', goOnline);
    window.removeEventListener(SESSION_REFRESHED_EVENT, takeNewSession);
    signal.removeEventListener('abort', dispose);
    socket?.close();
  }

  const lookTimer = setInterval(replaceSilent, LOOK_MS);
  const endReturns = watchReturn(comeBack);
  window.addEventListener('offline', goOffline);
  window.addEventListener('online', goOnline);
  window.addEventListener(SESSION_REFRESHED_EVENT, takeNewSession);
  signal.addEventListener('abort', dispose);
  onState('connecting');
  connect();
  return dispose;
}
