/*
 * Shows the sessions as cards: a tap hands the session to the parent, a long press opens a bubble
 * menu whose one action deletes it. The held entry ties these together, since it marks its card as
 * active, anchors the menu and supplies the id to delete. Deletion goes through useBusyAction,
 * which is given the question, the toasts and the follow-up as callbacks. The cards come from a
 * prop, so a deleted one stays until the parent takes it out in answer to onDeleted.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { confirm } from '~/ui/confirm';
import { Icon } from '~/ui/icons/Icon';
import { BubbleMenu } from '~/ui/menu/BubbleMenu';
import { showToast } from '~/ui/showToast';
import { useLongPress } from '~/ui/touch/useLongPress';
import { useBusyAction } from '~/ui/useBusyAction';
import './AgentSessionList.css';
import { sessionId } from './useAgentSessions';
import { deleteVirtualAgent, type VirtualAgent } from './virtualAgentApi';

const LONG_PRESS_MS = 450;
const MENU_WIDTH = 150;

interface AgentSessionCardProps {
  title: string;
  preview: string;
  isActive: boolean;
  onClick: () => void;
  onLongPress: (card: Element) => void;
}

function AgentSessionCard({ title, preview, isActive, onClick, onLongPress }: AgentSessionCardProps) {
  const press = useLongPress({ onLongPress, delayMs: LONG_PRESS_MS });
  return (
    <button
      type="button"
      {...press}
      className={`orvex-agent-session-card ${isActive ? 'orvex-agent-session-card-wrap--active' : ''}`}
      onClick={onClick}
    >
      <span className="orvex-agent-session-card__text">
        <strong>{title}</strong>
        <span>{preview}</span>
      </span>
      <Icon name="next" size={16} />
    </button>
  );
}

interface AgentSessionListProps {
  sessions: readonly VirtualAgent[];
  /** Stands where nothing has been asked yet. */
  preview: string;
  onOpen: (session: VirtualAgent) => void;
  onDeleted: (id: string) => void;
}

/** One card for each subject; held for a moment, it can be deleted. */
export function AgentSessionList({ sessions, preview, onOpen, onDeleted }: AgentSessionListProps) {
  const { t } = useTranslation();
  // The element is kept beside the id because the menu is anchored to the very card that was
  // pressed. Undefined means that no menu is open and no card is marked.
  const [held, setHeld] = useState<{ id: string; card: Element }>();
  // Clearing the held entry takes away the menu and the card's active mark together.
  const deleting = useBusyAction(() => setHeld(undefined));

  const remove = (id: string) => {
    const question = {
      title: t('delete'),
      content: t('Agent_DeleteConfirmContent'),
      confirmText: t('delete'),
      isDangerous: true,
    };
    // The same id goes to the service and to onDeleted, so the parent must compare by sessionId
    // and not by another field of the session.
    void deleting.run(id, () => deleteVirtualAgent(id), {
      confirm: () => confirm(question),
      tell: () => void showToast(t('deleteSuccess'), { icon: 'success', duration: 2000 }),
      onSuccess: () => onDeleted(id),
      onError: () => void showToast(t('deleteFail'), { icon: 'fail', duration: 2000 }),
    });
  };
  return (
    <div className="orvex-agent-sessions">
      {sessions.map((session) => {
        // Serves as key, as the test for the active card and as the id to delete. It is "" when
        // the session has neither an agentId nor an id; a long press then holds nothing, so no
        // menu opens.
        const id = sessionId(session);
        return (
          <AgentSessionCard
            key={id}
            title={session.name}
            preview={session.question || preview}
            isActive={held?.id === id}
            onClick={() => onOpen(session)}
            onLongPress={(card) => id && setHeld({ id, card })}
          />
        );
      })}
      {held && (
        <BubbleMenu
          label={t('delete')}
          anchor={held.card}
          width={MENU_WIDTH}
          actions={[{ label: t('delete'), onSelect: () => remove(held.id) }]}
          onClose={() => setHeld(undefined)}
        />
      )}
    </div>
  );
}
