import { textOf } from '~/app/base/records/read';
import { dataOf, getFromLink, listIn } from './linkService';

export type LinkStatus = 'activated' | 'not_activated' | undefined;

export async function getLinkStatus(): Promise<LinkStatus> {
  const data = dataOf(await getFromLink('/status')) as { linkStatus?: unknown; linkEnabled?: unknown } | null;
  const { linkStatus, linkEnabled } = data ?? {};
  if (String(linkStatus) === '1' || linkEnabled === true) return 'activated';
  return linkStatus === undefined && linkEnabled === undefined ? undefined : 'not_activated';
}

export interface DigitalHumanProfile {
  digitalHumanId: string;
  displayName: string;
  avatarUrl: string;
}

/** How an advisor appears to clients; null without a digital human. */
export async function getDigitalHumanProfile(): Promise<DigitalHumanProfile | null> {
  const profile = dataOf(await getFromLink('/digital-human')) as Record<string, unknown> | null;
  const digitalHumanId = textOf(profile?.digitalHumanId ?? profile?.id);
  if (!digitalHumanId) return null;
  return {
    digitalHumanId,
    displayName: textOf(profile?.displayName),
    avatarUrl: textOf(profile?.avatarUrl),
  };
}

export interface LinkClient {
  userId?: number;
  name: string;
  avatarUrl: string;
  conversations: { a2aRecordId: string }[];
}

const PAGE_SIZE = 100;

/** The clients of the signed-in advisor. */
export async function listLinkClients(): Promise<LinkClient[]> {
  if ((await getLinkStatus()) !== 'activated') return [];
  const clients: LinkClient[] = [];
  for (let current = 1; ; current += 1) {
    const page = listIn(await getFromLink('/customer-connections', { current, pageSize: PAGE_SIZE }));
    for (const client of page) {
      const userId = Number(client.userId ?? Number.NaN);
      clients.push({
        userId: Number.isFinite(userId) ? userId : undefined,
        name: textOf(client.displayName ?? client.userName ?? client.name),
        avatarUrl: textOf(client.avatarUrl),
        conversations: listIn(client.conversations).map((one) => ({ a2aRecordId: textOf(one.a2aRecordId) })),
      });
    }
    if (page.length < PAGE_SIZE) return clients;
  }
}
