import { expect, it } from 'vitest';
import type { LinkClient } from '../linkClientApi';
import { latestConversations } from './latestConversations';

const client = (name: string, ...times: (number | undefined)[]) =>
  ({
    name,
    conversations: times.map((updateTimeMills, place) => ({ title: `${place}`, updateTimeMills })),
  }) as LinkClient;

it('tells who was heard of last, by his last conversation', () => {
  const clients = [client('Ann', 1, 5, 5), client('Ben'), client('Cem', undefined), client('Dee', 7, 2)];
  const rows = latestConversations(clients).map(({ client: { name }, latest }) => `${name} ${latest.title}`);
  expect(rows).toEqual(['Dee 0', 'Ann 1', 'Cem 0']);
});
