import { randomUUID } from 'node:crypto';
import { users, type User } from '../world';
import { creatives, type Creative } from './creatives';

/** What a client has asked an advisor's digital human. */
export interface Binding {
  bindingId: string;
  a2aRecordId: string;
  title: string;
  lastQuestion: string;
  /** With more digits of a second than a browser keeps. */
  lastActiveAt: string;
}

/** How a client has last read one page. */
export interface Visit {
  id: string;
  /** Another one after each visit: only what the advisor has seen may be deleted. */
  version: string;
  creative: Creative;
  readMinutes: number;
  at: string;
}

/** An advisor and a client. */
export interface Contact {
  relationshipId: number;
  advisorId: string;
  client: { userid: string; name: string; organization?: string; hasPicture?: boolean };
  /** The share by which the client came. */
  shareId: number;
  isConsulting: boolean;
  /** The client has taken the digital human off his list; asking it again brings it back. */
  isHidden: boolean;
  /** What one calls the other, in one's own lists only. */
  remarks: { DIGITAL_HUMAN: string; USER: string };
  /** Both latest first. */
  bindings: Binding[];
  visits: Visit[];
}

const [client, advisor] = users;
const MINUTE_MS = 60_000;

export const minutesAgo = (minutes: number): string =>
  new Date(Date.now() - minutes * MINUTE_MS).toISOString().replace('Z', '417+00:00');

let contacts: Contact[] = [];

export function addContact(
  advisorId: string,
  person: Contact['client'],
  relationshipId = 1000 + contacts.length,
): Contact {
  const contact: Contact = {
    relationshipId,
    advisorId,
    client: person,
    shareId: 12,
    isConsulting: true,
    isHidden: false,
    remarks: { DIGITAL_HUMAN: '', USER: '' },
    bindings: [],
    visits: [],
  };
  contacts.push(contact);
  return contact;
}

export const contactsOf = ({ userid }: User, side: 'advisor' | 'client'): Contact[] =>
  contacts.filter((one) => (side === 'advisor' ? one.advisorId : one.client.userid) === userid);

/** Only its two sides may know of a relationship. */
export const findContact = (user: User, side: 'advisor' | 'client', relationshipId: unknown) =>
  contactsOf(user, side).find((one) => `${one.relationshipId}` === `${relationshipId}`);

/** As if the client had read so many pages, one each two hours. */
export function visitPages(contact: Contact, count: number): void {
  contact.visits = Array.from({ length: count }, (_, place) => ({
    id: `visit-${contact.relationshipId}-${place + 1}`,
    version: randomUUID(),
    creative: creatives[place % creatives.length],
    readMinutes: (place % 9) + 1,
    at: minutesAgo(place * 120 + 5),
  }));
}

/** Chen Hao advises Lin Yue, who may also ask his digital human. */
export function resetContacts(): void {
  contacts = [];
  addContact(advisor.userid, client, 71);
}

resetContacts();

export const seededContact = (): Contact => contacts[0];
