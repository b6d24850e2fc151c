import { useTranslation } from 'react-i18next';
import type { WorkConnectionState } from '../data/live/watchProject';
import { WorkConnectionStatus } from '../frame/WorkConnectionStatus';
import './ChatToolbar.css';

interface ChatToolbarProps {
  connection?: WorkConnectionState;
  onReconnect: () => void;
  /** Of the part of the chat that is shown; nothing where the user reads the newest. */
  location?: { isLoading: boolean; isMoved: boolean };
  onBackToLatest: () => void;
}

/** Whether what one sees is live, and whether it is the newest. */
export function ChatToolbar({ connection, onReconnect, location, onBackToLatest }: ChatToolbarProps) {
  const { t } = useTranslation();
  return (
    <div className="orvex-work-chat-toolbar">
      {location && (
        <>
          <span role="status">
            {location.isLoading
              ? t('work.loadingLocation')
              : location.isMoved
                ? t('work.locationChanged')
                : t('work.viewingHistory')}
          </span>
          <button type="button" onClick={onBackToLatest}>
            {t('work.backToLatest')}
          </button>
        </>
      )}
      {connection && <WorkConnectionStatus connection={connection} onRetry={onReconnect} />}
    </div>
  );
}
