import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { requestOther } from '~/app/net/requestLayer';
import { getFromLink, orNone, postToLink, readRecord } from './linkService';

/** The card under which an advisor's digital human appears to clients. */
export interface DigitalHumanProfile {
  digitalHumanId: string;
  displayName: string;
  organizationName: string;
  phone: string;
  avatarUrl: string;
}

const idIn = (card: Fields) =>
  [card.digitalHumanId, card.digital_human_id, card.id].map(textOf).find(Boolean);

/** Null for an advisor without a card. */
export const getDigitalHumanProfile = async (): Promise<DigitalHumanProfile | null> => {
  const card = (await orNone(getFromLink('/digital-human', readRecord))) ?? {};
  const digitalHumanId = idIn(card);
  if (!digitalHumanId) return null;
  return {
    digitalHumanId,
    displayName: textOf(card.displayName),
    organizationName: textOf(card.organizationName),
    phone: textOf(card.phone),
    avatarUrl: textOf(card.avatarUrl),
  };
};

/** The service keeps exactly what it is given: a card without its phone number loses it. */
export async function saveDigitalHumanProfile(
  profile: Omit<DigitalHumanProfile, 'digitalHumanId'> & { digitalHumanId?: string },
): Promise<DigitalHumanProfile> {
  const saved = recordOf(await postToLink('/digital-human', profile));
  return {
    digitalHumanId: idIn(saved) ?? profile.digitalHumanId ?? '',
    displayName: String(saved.displayName ?? profile.displayName),
    organizationName: String(saved.organizationName ?? profile.organizationName),
    phone: String(saved.phone ?? profile.phone),
    avatarUrl: String(saved.avatarUrl ?? profile.avatarUrl),
  };
}

/** Gives the address of the stored picture, which the card then names. */
export async function uploadDigitalHumanAvatar(file: Blob): Promise<string> {
  const form = new FormData();
  form.append('file', file);
  const random = Math.random().toString(36).slice(2, 10);
  const stored = recordOf(
    await postToLink('/digital-human/avatar/upload', form, {
      headers: { 'Idempotency-Key': `avatar-${Date.now()}-${random}` },
      send: requestOther,
    }),
  );
  const address = textOf(stored.avatarUrl) || textOf(stored.url);
  if (!address) throw new Error('Invalid digital-human avatar response');
  return address;
}
