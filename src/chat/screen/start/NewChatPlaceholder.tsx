import { useTranslation } from 'react-i18next';
import { type NavigateFunction, useNavigate } from 'react-router';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { appStore } from '~/chat/engine/store/store';
import { resetConversation } from '~/chat/session/resetConversation';
import { startNewSession } from '~/chat/session/startNewSession';
import { Button } from '~/ui/controls/Button';
import { openChatWith } from '../header/openChatWith';
import './start.css';

/** The same partner answers in the next conversation. */
function beginAnew(person: PersonalAssistant | null, navigate: NavigateFunction): void {
  if (person) openChatWith(person, navigate);
  else if (appStore.getState().a2a.activeSubAgent) resetConversation({ keepsAgent: true });
  else startNewSession();
}

/** In place of the input bar below a finished research report. */
export function NewChatPlaceholder({ person }: { person: PersonalAssistant | null }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  return (
    <div className="orvex-ph-container">
      <Button kind="filled" className="orvex-ph-btn" onClick={() => beginAnew(person, navigate)}>
        {t('openNewChat')}
      </Button>
    </div>
  );
}
