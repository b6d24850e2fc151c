import { expect, it } from 'vitest';
import type { Meeting } from './Meeting';
import { sameMeetingKey } from './publicIdOf';

it.each<[string, Partial<Meeting>, string]>([
  ['a public meeting', { id: 'live:12', liveId: '0012' }, '12'],
  ['one that only its key names', { id: 'live:12' }, '12'],
  ['a subscription to it', { id: 'amtg:5', liveId: 12, relationType: 4 }, '12'],
  ['what the assistant has heard of it', { id: 'amtg:6', liveId: 12, relationType: 2 }, 'amtg:6'],
  ['a task of a moment ago', { id: 'amtg:7', liveId: '' }, 'amtg:7'],
])('knows %s', (_name, meeting, key) => expect(sameMeetingKey(meeting)).toBe(key));
