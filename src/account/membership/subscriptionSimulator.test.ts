// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import { setDebugMode } from '~/app/base/debugMode';
import { getEffectiveSubscriptionState, setSubscriptionDebugConfig } from './subscriptionSimulator';

const store = (record: unknown) => localStorage.setItem('orvex_subscription_state', JSON.stringify(record));
const simulated = {
  enabled: true,
  loggedIn: true,
  planId: 'advanced',
  firstMonth: true,
  discount: false,
  subscriptionStatus: 'EXPIRED',
} as const;

beforeEach(() => localStorage.clear());

it.each([
  ['nothing', null, { subscriptionStatus: 'NOT_SUBSCRIBED', planId: null, planLevel: 0, isFirstMonth: true }],
  [
    'names of earlier records',
    { status: 'ACTIVE', productCode: 'advanced', colour: 'red' },
    { subscriptionStatus: 'ACTIVE', planId: 'advanced', planLevel: 3, renewStatus: 'OFF', colour: 'red' },
  ],
  [
    'a level of its own',
    { planId: 'pro', planLevel: 0, isFirstMonth: false },
    { planLevel: 0, isFirstMonth: false },
  ],
])('reads %s', (_case, record, state) => {
  store(record);
  expect(getEffectiveSubscriptionState()).toMatchObject(state);
});

it('shows testers what they want to see, and everybody else what there is', () => {
  store({ planId: 'pro', subscriptionStatus: 'ACTIVE' });
  setSubscriptionDebugConfig(simulated);
  expect(getEffectiveSubscriptionState()).toMatchObject({ planId: 'pro' });
  setDebugMode(true);
  expect(getEffectiveSubscriptionState()).toMatchObject({
    planId: 'advanced',
    subscriptionStatus: 'EXPIRED',
    contractState: 'NOT_SIGNED',
    currentPeriodEnd: '',
  });
  setSubscriptionDebugConfig({ ...simulated, enabled: false });
  expect(getEffectiveSubscriptionState()).toMatchObject({ planId: 'pro' });
});
