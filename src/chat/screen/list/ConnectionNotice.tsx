import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { isAnswerAwaited } from '~/chat/engine/conversation/QAItem';
import type { StreamView } from '~/chat/engine/stream/Question';
import './ChatListItem.css';

export const isNoticeShown = (view: StreamView): boolean =>
  isAnswerAwaited(view) &&
  (view.offline ||
    view.stopRequested ||
    view.connection === 'interrupted' ||
    (view.connection === 'connecting' && view.reconnections > 0));

/** Tells why an answer has stopped growing, and what comes next. */
export function ConnectionNotice({ view, onReconnect }: { view: StreamView; onReconnect: () => void }) {
  const { t } = useTranslation();
  const { offline, connection, stopRequested } = view;
  if (stopRequested) return <Notice text={t(offline ? 'ChatStopsWhenOnline' : 'ChatStopping')} />;
  if (offline) return <Notice text={t('ChatNetworkOffline')} />;
  if (connection === 'connecting') return <Notice text={t('ChatReconnecting')} />;
  return (
    <Notice text={t('ChatConnectionInterrupted')}>
      <button type="button" className="chat-connection-notice__button" onClick={onReconnect}>
        {t('ChatReconnectNow')}
      </button>
    </Notice>
  );
}

function Notice({ text, children }: { text: string; children?: ReactNode }) {
  return (
    <div className="chat-connection-notice" role="status">
      <span>{text}</span>
      {children}
    </div>
  );
}
