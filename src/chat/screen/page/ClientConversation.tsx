import { type ComponentProps, useEffect, useState } from 'react';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import type { ClientIdentity } from '~/chat/render/text/ChatQARow';
import { getCreativeShare, type SharedCreative } from '~/chat/history/getCreativeShare';
import { getDigitalHumanProfile, listLinkClients } from '~/markets/links/linkApi';
import { SharedCreativeCard } from '~/markets/links/SharedCreativeCard';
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

/** Undefined while it loads. */
function useCreative(shareId: string): SharedCreative | null | undefined {
  const [creative, setCreative] = useState<SharedCreative | null>();
  useEffect(() => {
    if (!shareId) return undefined;
    let isOver = false;
    getCreativeShare(shareId)
      .catch(() => null)
      .then((found) => isOver || setCreative(found));
    return () => {
      isOver = true;
    };
  }, [shareId]);
  return creative;
}

type ClientConversationProps = Omit<ComponentProps<typeof Conversation>, 'readOnly'> & { place: ChatPlace };

/** What a client asked the advisor's digital human; the advisor only reads. */
export function ClientConversation({ place, ...list }: ClientConversationProps) {
  const { client, advisor } = useSpeakers(place);
  const shareId = place.query.get('creativeShareId') ?? '';
  const creative = useCreative(shareId);
  const { avatarUrl, displayName } = advisor ?? {};
  return (
    <>
      {shareId && <SharedCreativeCard creative={creative} avatarUrl={avatarUrl} name={displayName} />}
      <Conversation {...list} readOnly clientIdentity={client} personalAssistant={advisor} />
    </>
  );
}
