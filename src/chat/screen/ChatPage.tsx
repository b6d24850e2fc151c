import type { ScreenProps } from '~/app/base/RouteEntry';
import { ResourceRepoProvider } from '~/chat/engine/item/answerContexts';
import { useConversationReturn } from './opening/useConversationReturn';
import { ChatBottom } from './page/ChatBottom';
import { ChatFrame } from './page/ChatFrame';
import { ChatLayers } from './page/ChatLayers';
import { ConversationArea } from './page/ConversationArea';
import { ConversationSkeleton } from './page/ConversationSkeleton';
import { useChatPage, type WorkAgent } from './page/useChatPage';

/** The conversation with the assistant, an expert or an advisor's digital human. */
export function ChatPage(props: ScreenProps & WorkAgent) {
  const isReturning = useConversationReturn(!props.workAgentContextId);
  return isReturning ? <ConversationSkeleton isClientRecord={false} /> : <Chat {...props} />;
}

function Chat(props: WorkAgent) {
  const page = useChatPage(props);
  return (
    <ResourceRepoProvider currentContextId={page.contextId}>
      <ChatFrame page={page}>
        <ConversationArea page={page} />
        <ChatBottom page={page} />
        <ChatLayers page={page} />
      </ChatFrame>
    </ResourceRepoProvider>
  );
}
