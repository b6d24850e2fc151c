import { useMemo } from 'react';
import { useNavigate } from 'react-router';
import { openOrvexPage } from '~/app/host/hostBridge';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { personalAssistantChatPath } from '~/chat/partners/personalAssistantChatPath';
import { postDrawerMessage } from './drawerHost';
import type { SessionListItem } from './rows/SessionListItem';

/** Where the drawer leads. Null stands for the assistant itself. */
export interface DrawerNavigation {
  close: () => void;
  openSession: (conversation: SessionListItem) => void;
  beginChat: (partner: PersonalAssistant | null) => void;
  showPartner: (partner: PersonalAssistant | null) => void;
  openGrowthPlan: () => void;
}

/** The host carries it out, in the assistant's page beside its drawer. */
const throughHost: DrawerNavigation = {
  close: () => postDrawerMessage({ action: 'close' }),
  openSession: (item) => postDrawerMessage({ action: 'select', item }),
  beginChat: (personalAssistant) =>
    postDrawerMessage({ action: 'new', ...(personalAssistant && { item: { personalAssistant } }) }),
  showPartner: (personalAssistant) =>
    postDrawerMessage({ action: 'person-preview', item: { personalAssistant } }),
  openGrowthPlan: () => postDrawerMessage({ action: 'select', item: { kind: 'growth-plan' } }),
};

interface DrawerPage {
  standalone: boolean;
  setVisible?: (visible: boolean) => void;
  onAssistantSelect?: (partner: PersonalAssistant | null) => void;
}

export function useDrawerNavigation({
  standalone,
  setVisible,
  onAssistantSelect,
}: DrawerPage): DrawerNavigation {
  const navigate = useNavigate();
  return useMemo(() => {
    if (standalone) return throughHost;
    const close = () => setVisible?.(false);
    const go = (path: string, options?: { replace: boolean }) => void navigate(path, options);
    return {
      close,
      openSession: (conversation) => {
        // The host's own drawer shows the list without what reads conversations.
        import('./openSession')
          .then(({ openSession }) => openSession(conversation, { navigate: go, close }))
          .catch((error: unknown) => console.error('Failed to load session history', error));
      },
      beginChat: (partner) => {
        if (!partner) trackEvent('session.new');
        close();
        openChatWithHandoff({ path: personalAssistantChatPath(partner), navigate: go });
      },
      showPartner: (partner) => onAssistantSelect?.(partner),
      openGrowthPlan: () => {
        const path = '/growth-plan';
        if (!openOrvexPage({ mainUrl: `${window.location.href.split('#')[0]}#${path}` })) go(path);
        close();
      },
    };
  }, [standalone, setVisible, onAssistantSelect, navigate]);
}
