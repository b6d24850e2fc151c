import { expect, it } from 'vitest';
import { gateOf, roleStepOf } from './workGate';

it.each([
  ['/work', null, undefined, 'choose'],
  ['/work', null, true, 'choose'],
  ['/work', 'other', undefined, 'begin'],
  ['/work', 'other', false, 'guide'],
  ['/work', 'other', true, 'enter'],
  ['/work/project/p1', 'other', false, 'begin'],
  ['/work/project/p1', 'other', true, 'enter'],
] as const)(
  'at %s with the role %s and the guide seen: %s, the step is to %s',
  (pathname, role, isGuided, step) => {
    expect(roleStepOf({ pathname, role, isGuided, hasFailed: false })).toBe(step);
  },
);

it('lets nobody wait for a service that doesn’t answer', () => {
  const arrival = { pathname: '/work', isGuided: undefined, hasFailed: true };
  expect(roleStepOf({ ...arrival, role: 'other' })).toBe('unknown');
});

it.each([
  ['/work/guide', null, false, 'role'],
  ['/work/guide', 'other', false, 'guide'],
  ['/work/new/conversation', 'other', true, 'guide'],
  ['/work', 'other', false, 'role'],
  ['/work', 'other', true, 'screen'],
  ['/work/guide/x', 'other', true, 'screen'],
] as const)('at %s with the role %s, let in: %s, shows the %s', (pathname, role, isReady, gate) => {
  expect(gateOf({ pathname, role, isReady })).toBe(gate);
});
