import { type ComponentProps, useEffect, useState } from 'react';
import type { PersonalAssistant } from '~/chat/engine/AgentDescriptor';
import type { ClientIdentity } from '~/chat/render/text/ChatQARow';
import { getDigitalHumanProfile, listLinkClients } from '~/markets/links/linkApi';
import { Conversation } from './Conversation';
import type { ChatPlace } from './useChatPlace';

const nothing = () => undefined;

/** The two who speak in a conversation that an advisor reads. */
function useSpeakers({ query, conversationId }: ChatPlace) {
  const clientName = query.get('clientName') ?? '';
  const clientUserId = query.get('clientUserId');
  const [client, setClient] = useState<ClientIdentity>({ name: clientName });
  const [advisor, setAdvisor] = useState<PersonalAssistant | null>(null);
  useEffect(() => {
    let isOver = false;
    const findClient = async () => {
      const found = (await listLinkClients()).find(
        ({ userId, conversations }) =>
          (clientUserId && String(userId) === clientUserId) ||
          conversations.some(({ a2aRecordId }) => a2aRecordId === conversationId),
      );
      if (found && !isOver) setClient({ name: found.name, avatarUrl: found.avatarUrl });
    };
    findClient().catch(nothing);
    getDigitalHumanProfile().then((profile) => isOver || setAdvisor(profile), nothing);
    return () => {
      isOver = true;
    };
  }, [clientUserId, conversationId]);
  return { client, advisor };
}

type ClientConversationProps = Omit<ComponentProps<typeof Conversation>, 'readOnly'> & { place: ChatPlace };

/** What a client asked the advisor's digital human; the advisor only reads. */
export function ClientConversation({ place, ...list }: ClientConversationProps) {
  const { client, advisor } = useSpeakers(place);
  return <Conversation {...list} readOnly clientIdentity={client} personalAssistant={advisor} />;
}
