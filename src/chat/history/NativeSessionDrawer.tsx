import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import type { ConversationInfo } from '~/chat/engine/A2AState';
import { listChatHistory } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store';
import { personalAssistantChatPath } from '~/markets/links/personalAssistantApi';
import { NewChatIcon } from '~/ui/chatIcons';
import './NativeSessionDrawer.css';

/** The latest conversations, to go on with one of them. */
export function NativeSessionDrawer({ setVisible }: { setVisible: (isVisible: boolean) => void }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const [list, setList] = useState<ConversationInfo[]>();
  useEffect(() => {
    let isOver = false;
    listChatHistory()
      .then(({ data }) => data?.list ?? [])
      .catch(() => [])
      .then((found) => isOver || setList(found));
    return () => {
      isOver = true;
    };
  }, []);

  const open = (contextId?: string) => {
    setVisible(false);
    if (!contextId || contextId !== appStore.getState().a2a.contextId) {
      void navigate(personalAssistantChatPath(null, { contextId }));
    }
  };
  return (
    <div className="session-drawer" onClick={() => setVisible(false)}>
      <nav
        className="session-drawer__panel"
        aria-label={t('SessionRecent')}
        onClick={(event) => event.stopPropagation()}
      >
        <button type="button" className="session-drawer__new" onClick={() => open()}>
          <NewChatIcon />
          {t('openNewChat')}
        </button>
        <h2>{t('SessionRecent')}</h2>
        {list?.map(({ contextId, title }) => (
          <button
            key={contextId}
            type="button"
            className="session-drawer__row"
            onClick={() => open(contextId)}
          >
            {title}
          </button>
        ))}
        {list?.length === 0 && <p>{t('RecentEmpty')}</p>}
      </nav>
    </div>
  );
}
