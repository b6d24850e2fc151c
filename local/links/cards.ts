import { users, type User } from '../world';

/** How an advisor's digital human appears to clients. */
export interface Card {
  digitalHumanId: number;
  displayName: string;
  organizationName: string;
  phone: string;
  avatarUrl: string;
}

const FIRST_ID = 5001;
/** Where its pictures are; whoever shows them writes the gateway before it. */
export const AVATARS = '/api/v0/link/digital-human/avatar/image';

const [, advisor] = users;

const cards = new Map<string, Card>();
const withoutLinks = new Set<string>();

export const cardOf = ({ userid }: Pick<User, 'userid'>): Card | undefined => cards.get(userid);

export function saveCard({ userid }: User, values: Omit<Card, 'digitalHumanId'>): Card {
  const digitalHumanId = cards.get(userid)?.digitalHumanId ?? FIRST_ID + cards.size;
  const card = { digitalHumanId, ...values };
  cards.set(userid, card);
  return card;
}

export const hasLinks = ({ userid }: User): boolean => !withoutLinks.has(userid);

export function setLinks({ userid }: User, isActivated: boolean): void {
  if (isActivated) withoutLinks.delete(userid);
  else withoutLinks.add(userid);
}

/** Of the two users, one is an advisor already. */
export function resetCards(): void {
  withoutLinks.clear();
  cards.clear();
  saveCard(advisor, {
    displayName: advisor.name,
    organizationName: '海棠证券 财富顾问',
    phone: advisor.phone,
    avatarUrl: `${AVATARS}/${FIRST_ID}`,
  });
}

resetCards();

const COLOURS = ['#3b6fd6', '#c2564b', '#2f8f6b', '#8a5cc2', '#b7822c'];

/** Somebody's picture: the first letter of a name. */
export const portrait = (name: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 96 96"><rect width="96" height="96" fill="${
    COLOURS[(name.codePointAt(0) ?? 0) % COLOURS.length]
  }"/><text x="48" y="63" font-size="44" font-family="sans-serif" fill="#fff" text-anchor="middle">${[...name][0]}</text></svg>`;
