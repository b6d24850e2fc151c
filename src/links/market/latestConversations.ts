import type { LinkClient, LinkConversation } from '../linkClientApi';

export interface ClientActivity {
  client: LinkClient;
  latest: LinkConversation;
}

const timeOf = ({ updateTimeMills = 0 }: LinkConversation) => updateTimeMills;

/** Who has asked something, the latest first, each with the last conversation. */
export const latestConversations = (clients: readonly LinkClient[]): ClientActivity[] =>
  clients
    .flatMap((client) => {
      const [latest] = [...client.conversations].sort((one, other) => timeOf(other) - timeOf(one));
      return latest ? { client, latest } : [];
    })
    .sort((one, other) => timeOf(other.latest) - timeOf(one.latest));
