import { type ComponentProps, useMemo } from 'react';
import { getDigitalHumanProfile } from '~/chat/partners/digitalHumanApi';
import { useLinkAvatarUrl } from '~/chat/partners/useLinkAvatarUrl';
import type { ClientIdentity } from '~/chat/render/text/ChatQARow';
import { getShareDetail, type ShareDetail } from '~/chat/share/sheets/creativeShareApi';
import { listLinkClients } from '~/links/linkClientApi';
import { SharedCreativeCard } from '~/links/SharedCreativeCard';
import { useLoad } from '~/ui/load/useLoad';
import { Conversation } from './Conversation';
import type { ChatPlace } from './useChatPlace';

/** The two who speak in a conversation that an advisor reads. */
function useSpeakers({ query, conversationId }: ChatPlace) {
  const clientUserId = query.get('clientUserId');
  const client = useLoad<ClientIdentity | undefined>(`client ${clientUserId} ${conversationId}`, async () =>
    (await listLinkClients()).find(
      ({ userId, conversations }) =>
        (clientUserId && String(userId) === clientUserId) ||
        conversations.some(({ a2aRecordId }) => a2aRecordId === conversationId),
    ),
  );
  const advisor = useLoad('advisor', getDigitalHumanProfile);
  const { name = query.get('clientName') ?? '' } = client.data ?? {};
  const avatarUrl = useLinkAvatarUrl(client.data?.avatarUrl);
  const advisorAvatar = useLinkAvatarUrl(advisor.data?.avatarUrl);
  return {
    client: useMemo(() => ({ name, avatarUrl }), [name, avatarUrl]),
    advisor: useMemo(
      () => (advisor.data ? { ...advisor.data, avatarUrl: advisorAvatar } : null),
      [advisor.data, advisorAvatar],
    ),
  };
}

/** Undefined while it loads. */
function useCreative(shareId: string): ShareDetail | null | undefined {
  const { status, data } = useLoad(shareId, () => getShareDetail(shareId));
  return status === 'failed' ? null : data;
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
