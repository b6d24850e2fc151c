import { expect, it } from 'vitest';
import { toExpert } from '~/chat/experts/expertRecords';
import { countOpenSeats, filledSeatIds, findSpecialExpert } from './expertSeats';

const expertOf = (agentId: string, name: string, voteId?: string) =>
  toExpert({ agentId, name, displayFields: { en_US: { name, voteId } } }, 'en-US');

const experts = [
  expertOf('a1', 'Equity notes'),
  expertOf('a2', 'Analyst', ' market-v1 '),
  expertOf('a3', 'Meeting minutes'),
  expertOf('fcedb9a7-668b-4ae8-a0d8-7eb238fe67be', 'Secretary', 'market-v9'),
];

it.each([
  ['the expert in the seat before one of that name', 'stock', 'a2'],
  ['the meeting expert by its id', 'meeting', 'fcedb9a7-668b-4ae8-a0d8-7eb238fe67be'],
  ['anybody by the id', 'a1', 'a1'],
  ['nobody whom no expert resembles', 'industry', undefined],
  ['nobody without a key', null, undefined],
])('finds %s', (_name, key, agentId) => {
  expect(findSpecialExpert(experts, key)?.agentId).toBe(agentId);
});

it('finds a special expert by name where no id or seat tells', () => {
  expect(findSpecialExpert([experts[0], experts[2]], 'stock')?.agentId).toBe('a1');
  expect(findSpecialExpert([experts[0], experts[2]], 'meeting')?.agentId).toBe('a3');
});

it('counts the seats that nobody has taken', () => {
  const filled = filledSeatIds(experts);
  expect([...filled]).toEqual(['market-v1']);
  expect(countOpenSeats(filled)).toBe(5);
});
