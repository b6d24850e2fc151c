import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Meeting } from '../Meeting';
import { normalizeMeeting } from '../normalizeMeeting';
import { isRestrictedMeeting } from './isRestrictedMeeting';
import { isAiListenMeeting, isMineMeeting } from './meetingOwnership';
import { meetingStarFlags, planStarToggle, runStarActions } from './meetingStarState';
import { applyMembershipFlags } from './membershipFlags';
import { mergeMineLists } from './mergeMineLists';

beforeEach(() => vi.useFakeTimers({ now: Date.parse('2024-05-10T04:00:00Z') }));
afterEach(() => vi.useRealTimers());

const past = '2024-05-10 11:59:00';
const future = '2024-05-10 12:01:00';
const flags = (inBooked: boolean, inFavorites: boolean, starred = true) => ({
  starred,
  inBooked,
  inFavorites,
});

describe('the star', () => {
  it.each<[string, Partial<Meeting>, object]>([
    ['a favourite still to come', { currentState: 1, isFavorite: true }, flags(false, true, false)],
    ['a booking', { currentState: 1, isSubscribed: true, startTime: past }, flags(true, false)],
    [
      'a booking that has begun',
      { currentState: 0, isSubscribed: true, startTime: past },
      flags(false, true),
    ],
    ['one that hasn’t', { currentState: 0, isSubscribed: true, startTime: future }, flags(true, false)],
    ['one on the air', { currentState: 2, isSubscribed: true }, flags(false, true)],
    ['one without a time', { currentState: 0, isSubscribed: true, startTime: '待定' }, flags(true, false)],
  ])('of %s', (_name, meeting, expected) => expect(meetingStarFlags(meeting)).toEqual(expected));

  const steps = ({ actions }: ReturnType<typeof planStarToggle>) =>
    actions.map(({ type, value }) => `${value ? '+' : '-'}${type}`).join(' ');
  it.each<[Partial<Meeting>, string]>([
    [{ currentState: 1, isFavorite: true }, '+subscription +favorite'],
    [{ currentState: 3 }, '+favorite'],
    [{ currentState: 1, isSubscribed: true }, '-subscription'],
    [{ currentState: 3, isSubscribed: true, isFavorite: true }, '-subscription -favorite'],
  ])('of %j does %s', (meeting, plan) => expect(steps(planStarToggle(meeting))).toBe(plan));

  it('takes back what it has begun when the rest fails', async () => {
    const done: string[] = [];
    const running = runStarActions(planStarToggle({ currentState: 1 }).actions, {
      setSubscription: async (value) => done.push(`subscription ${value}`),
      setFavorite: () => Promise.reject(new Error('busy')),
    });
    await expect(running).rejects.toThrow('busy');
    expect(done).toEqual(['subscription true', 'subscription false']);
  });
});

it.each<[Partial<Meeting>, boolean]>([
  [{ relationType: 6, isFavorite: true, currentState: 3 }, false],
  [{ source: '录音上传', isFavorite: true, currentState: 3 }, false],
  [{ relationType: 2 }, true],
  [{ isFavorite: true, currentState: 3 }, true],
  [{ currentState: 3 }, false],
])('%j is the user’s own: %s', (meeting, isMine) => expect(isMineMeeting(meeting)).toBe(isMine));

it('never takes an upload for something listened to', () =>
  expect(isAiListenMeeting({ relationType: 1, aiListen: true })).toBe(false));

const row = (fields: object) => normalizeMeeting({ currentState: 1, ...fields });

it('merges the user’s three lists', () => {
  const mine = [
    row({ amtgId: 1, relationType: 4, liveId: 10 }),
    row({ amtgId: 2, relationType: 2, title: 'old' }),
    row({ amtgId: 3, relationType: 6 }),
  ];
  const favorites = [10, 11, 11].map((liveId) => row({ liveId, isFavorite: true, currentState: 3 }));
  const ai = [row({ amtgId: 2, relationType: 2, title: 'new' })];
  expect(
    mergeMineLists(mine, favorites, ai).map(({ id, title, isFavorite }) => [id, title, isFavorite]),
  ).toEqual([
    ['amtg:1', '未命名会议', true],
    ['live:11', '未命名会议', true],
    ['amtg:2', 'new', false],
  ]);
});

describe('the user’s records', () => {
  const records = [row({ amtgId: 5, relationType: 4, liveId: 12 }), row({ liveId: 13, isFavorite: true })];

  it.each<[string, object, object]>([
    [
      'a subscription',
      { liveId: '0012', isFavorite: true },
      { amtgId: 5, isSubscribed: true, isFavorite: false },
    ],
    ['a favourite', { liveId: 13 }, { isSubscribed: false, isFavorite: true, isFavoriteKnown: true }],
    ['neither', { liveId: 14, isFavorite: true }, { isFavorite: false, isFavoriteKnown: true }],
    ['a recording', { amtgId: 9, liveId: 13, relationType: 6 }, { isFavorite: false }],
  ])('tell of %s', (_name, meeting, expected) => {
    expect(applyMembershipFlags(row(meeting), records)).toMatchObject(expected);
  });
});

it.each<[Parameters<typeof isRestrictedMeeting>[0], boolean]>([
  [{ anchors: [{ anchorId: '18693' }] }, true],
  [{ anchors: [{ anchorId: 1 }, { anchorId: 18693 }] }, false],
  [{ permission: 'denied' }, true],
  [{}, false],
])('%j is closed: %s', (meeting, isClosed) => expect(isRestrictedMeeting(meeting)).toBe(isClosed));
