import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import type { ConversationInfo } from '~/chat/engine/store/A2AState';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { listChatHistory } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';
import { translate } from '~/i18n/translate';
import { listPersonalAssistants, personalAssistantChatPath } from '~/markets/links/personalAssistantApi';
import { useModal } from '~/ui/layer/useModal';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { showToast } from '~/ui/showToast';
import { Icon } from '~/ui/icons/Icon';
import './SessionDrawer.css';

/** In the host's drawer the page only says what was chosen; the host opens it in the assistant's page. */
const tellHost = (action: string, item?: object) =>
  void window.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.({ action, item });

function useDrawerLists() {
  const [conversations, setConversations] = useState<ConversationInfo[]>();
  const [people, setPeople] = useState<PersonalAssistant[]>([]);
  useEffect(() => {
    let isOver = false;
    listChatHistory()
      .then(({ data }) => isOver || setConversations(data?.list ?? []))
      .catch(() => {
        if (!isOver) void showToast(translate('refreshFailed'), { icon: 'fail' });
      });
    void listPersonalAssistants({ force: true }).then((list) => isOver || setPeople(list));
    return () => {
      isOver = true;
    };
  }, []);
  return { conversations, people };
}

interface SessionDrawerProps {
  setVisible?: (isVisible: boolean) => void;
  /** The page is the content of the host's drawer. */
  standalone?: boolean;
}

/** The latest conversations and the advisors' digital humans, to go on with one of them. */
export function SessionDrawer({ setVisible, standalone = false }: SessionDrawerProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { conversations, people } = useDrawerLists();

  const close = () => (standalone ? tellHost('close') : setVisible?.(false));
  const go = (person?: PersonalAssistant, conversation?: ConversationInfo) => {
    if (standalone) {
      const item = { ...conversation, ...(person && { personalAssistant: person }) };
      tellHost(conversation ? 'select' : 'new', item);
      return;
    }
    close();
    const contextId = conversation?.contextId;
    window.__digitalHomeHistoryContext = contextId;
    if (!contextId || contextId !== appStore.getState().a2a.contextId) {
      void navigate(personalAssistantChatPath(person, conversation));
    }
  };

  const modal = useModal({ label: t('SessionRecent'), isOpen: !standalone, onClose: close });

  return (
    <div
      {...(standalone ? {} : modal)}
      className={`session-drawer${standalone ? ' session-drawer--standalone' : ''}`}
      onClick={close}
    >
      <nav
        className="session-drawer__panel"
        aria-label={t('SessionRecent')}
        onClick={(event) => event.stopPropagation()}
      >
        <button type="button" className="session-drawer__new" onClick={() => go()}>
          <Icon name="newChat" />
          {t('openNewChat')}
        </button>
        {people.map((person) => (
          <button
            key={person.relationshipId}
            type="button"
            className="session-drawer__row session-drawer__person"
            onClick={() => go(person)}
          >
            <AvatarImage
              className="session-drawer__avatar"
              src={person.avatarUrl}
              name={person.displayName}
            />
            {person.displayName}
          </button>
        ))}
        <h2>{t('SessionRecent')}</h2>
        {conversations?.map((one) => (
          <button
            key={one.contextId}
            type="button"
            className="session-drawer__row"
            onClick={() => go(undefined, one)}
          >
            {one.title}
          </button>
        ))}
        {conversations?.length === 0 && <p>{t('RecentEmpty')}</p>}
      </nav>
    </div>
  );
}
