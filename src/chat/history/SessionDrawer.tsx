import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import type { ConversationInfo } from '~/chat/engine/store/A2AState';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { listChatHistory } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';
import { listPersonalAssistants, personalAssistantChatPath } from '~/markets/links/personalAssistantApi';
import { useModal } from '~/ui/layer/useModal';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { ListRow } from '~/ui/controls/ListRow';
import { Icon } from '~/ui/icons/Icon';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { useLoad } from '~/ui/load/useLoad';
import './SessionDrawer.css';

/** In the host's drawer the page only says what was chosen; the host opens it in the assistant's page. */
const tellHost = (action: string, item?: object) =>
  void window.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.({ action, item });

const loadConversations = async () => (await listChatHistory()).data?.list ?? [];
const loadPeople = () => listPersonalAssistants({ force: true });

interface SessionDrawerProps {
  setVisible?: (isVisible: boolean) => void;
  /** The page is the content of the host's drawer. */
  standalone?: boolean;
}

/** The latest conversations and the advisors' digital humans, to go on with one of them. */
export function SessionDrawer({ setVisible, standalone = false }: SessionDrawerProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const conversations = useLoad<ConversationInfo[]>('conversations', loadConversations);
  const people = useLoad('people', loadPeople);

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
        {people.data?.map((person) => (
          <ListRow
            key={person.relationshipId}
            picture={
              <AvatarImage
                className="session-drawer__avatar"
                src={person.avatarUrl}
                name={person.displayName}
              />
            }
            title={person.displayName}
            onClick={() => go(person)}
          />
        ))}
        <h2>{t('SessionRecent')}</h2>
        {conversations.data?.map((one) => (
          <ListRow
            key={one.contextId}
            className="session-drawer__row"
            title={one.title}
            onClick={() => go(undefined, one)}
          />
        ))}
        <LoadState
          of={conversations}
          placeholder={<Placeholder kind="lines" />}
          isLine
          empty={conversations.data?.length === 0 && t('RecentEmpty')}
        />
      </nav>
    </div>
  );
}
