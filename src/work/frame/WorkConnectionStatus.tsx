/*
 * Shows the state of the live connection as a dot with a short label, the longer wording being its
 * title and spoken label. A first connecting is held back by a timer, so that a quick connection
 * causes no flicker; the other states appear at once.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { WorkConnectionState } from '../data/live/watchProject';
import './WorkConnectionStatus.css';

/** Most connections stand by then, and nobody needs to hear of them. */
const PATIENCE_MS = 800;

/**
 * The Record type demands a pair of texts for each state, so a new state won't compile without
 * them.
 */
const labels = (t: (key: string) => string): Record<WorkConnectionState, [short: string, long: string]> => ({
  connecting: [t('work.connectionConnectingShort'), t('work.connecting')],
  connected: [t('work.connectionConnectedShort'), t('work.connected')],
  reconnecting: [t('work.connectionReconnectingShort'), t('work.reconnecting')],
  offline: [t('work.connectionOfflineShort'), t('work.chatOffline')],
  'auth-error': [t('work.connectionAuthErrorShort'), t('work.authError')],
});

interface WorkConnectionStatusProps {
  connection: WorkConnectionState;
  onRetry: () => void;
}

/** Says whether what one sees is live. */
export function WorkConnectionStatus({ connection, onRetry }: WorkConnectionStatusProps) {
  const { t } = useTranslation();
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    if (connection !== 'connecting') return undefined;
    const timer = setTimeout(() => setIsLate(true), PATIENCE_MS);
    // Runs when the state changes or the component goes. Resetting isLate makes the next
    // connecting wait its full time again.
    return () => {
      clearTimeout(timer);
      setIsLate(false);
    };
  }, [connection]);
  if (connection === 'connecting' && !isLate) return null;
  const [short, long] = labels(t)[connection];
  // These two interrupt a screen reader as an alert; the others are announced politely as a
  // status.
  const isBroken = connection === 'offline' || connection === 'auth-error';
  return (
    <div
      className={`orvex-work-connection is-${connection}`}
      role={isBroken ? 'alert' : 'status'}
      aria-label={long}
      title={long}
    >
      <span className="orvex-work-connection-dot" />
      <span className="orvex-work-connection-label">{short}</span>
      {connection === 'offline' && (
        <button type="button" className="orvex-work-connection-retry" onClick={onRetry}>
          {t('work.reconnect')}
        </button>
      )}
    </div>
  );
}
