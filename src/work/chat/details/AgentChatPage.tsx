import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { recordOf } from '~/app/base/records/read';
import { loadChatPage } from '~/chat/loadChatPage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { agentIdCandidates, firstFilledText } from '../../data/records/memberRecords';
import { useAsyncResource } from '../../data/requests/useAsyncResource';
import { workApi } from '../../data/requests/workApi';
import { chatPath } from '../../data/scope/workScope';
import { WorkHeader } from '../../frame/WorkHeader';
import { borrowChatStore } from '../composer/borrowChatStore';
import './AgentChatPage.css';

const ChatPage = lazyComponent(loadChatPage);

interface AgentChatPageProps {
  projectId: string;
  chatId: string;
  agentId: string;
  contextId: string;
}

const bare = (id: string) => id.replace(/^agent:/, '');

/** An expert's own conversation: its work step by step, and a place to ask. */
export function AgentChatPage({ projectId, chatId, agentId, contextId }: AgentChatPageProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { state } = useLocation();
  const members = useAsyncResource(() => workApi.agents(projectId), [projectId]);
  const member = members.data?.find((one) => agentIdCandidates(one).map(bare).includes(bare(agentId)));
  const label =
    firstFilledText(recordOf(state).agentName, member?.display_name, member?.name) || t('work.expert');
  const [isReady, setIsReady] = useState(false);
  useEffect(() => {
    // The chat of its own has its partner back afterwards.
    const giveBack = borrowChatStore();
    setIsReady(true);
    return giveBack;
  }, []);
  return (
    <div className="orvex-work orvex-work-agent-chat">
      <WorkHeader
        title={t('work.agentChat')}
        subtitle={label}
        back={() => void navigate(chatPath(projectId, chatId))}
      />
      <div className="orvex-work-agent-chat__body">
        <LazyPart
          placeholder={
            <LoadState of={{ status: 'loading', retry: () => undefined }} waiting={t('work.loading')} />
          }
        >
          {isReady && <ChatPage workAgentContextId={contextId} workAgentLabel={label} />}
        </LazyPart>
      </div>
    </div>
  );
}
