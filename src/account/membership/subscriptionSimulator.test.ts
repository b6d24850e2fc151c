// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { setDebugMode } from '~/app/base/debugMode';
import { initTranslations } from '~/i18n/translate';
import {
  getEffectiveSubscriptionState,
  loadSubscriptionState,
  setSubscriptionDebugConfig,
} from './subscriptionSimulator';
import { subscriptionBadgeText, subscriptionEntryRoute } from './subscriptionState';

/**
 * Goes straight to storage, without normalizing or announcing, so that reading has to cope with
 * the raw record.
 */
const store = (record: unknown) => localStorage.setItem('orvex_subscription_state', JSON.stringify(record));
/**
 * Differs from the stored membership in plan and status, so that a result shows which of the two
 * it came from.
 */
const simulated = {
  enabled: true,
  loggedIn: true,
  planId: 'advanced',
  firstMonth: true,
  discount: false,
  subscriptionStatus: 'EXPIRED',
} as const;

// The membership and the testers' configuration both live in localStorage and would leak into the
// next case.
beforeEach(() => localStorage.clear());

// A level is looked up from the plan only when the record has no number of its own: "advanced"
// gives 3, while a stored 0 stays 0 even for "pro". Unknown fields such as colour survive.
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
  // Enabled, yet without effect until debug mode is on as well.
  setSubscriptionDebugConfig(simulated);
  expect(getEffectiveSubscriptionState()).toMatchObject({ planId: 'pro' });
  setDebugMode(true);
  expect(getEffectiveSubscriptionState()).toMatchObject({
    planId: 'advanced',
    subscriptionStatus: 'EXPIRED',
    contractState: 'NOT_SIGNED',
    currentPeriodEnd: '',
  });
  // Returns the type and plan of each event, so that the mock's results keep the order in which
  // they came.
  const told = vi.fn(({ type, detail }: CustomEventInit & Event) => [type, detail.planId]);
  for (const type of ['debug', 'state'])
    window.addEventListener(`orvex-subscription-${type}-updated`, told, { once: true });
  // The first event carries the configuration as it was set, still with "advanced"; the second
  // carries the membership in effect, which is the stored "pro" again.
  setSubscriptionDebugConfig({ ...simulated, enabled: false });
  expect(told.mock.results.map(({ value }) => value)).toEqual([
    ['orvex-subscription-debug-updated', 'advanced'],
    ['orvex-subscription-state-updated', 'pro'],
  ]);
  expect(getEffectiveSubscriptionState()).toMatchObject({ planId: 'pro' });
});

// A pending cancellation still counts as active and leads to the managing page. "free" has no
// badge because only paid plans are searched.
it.each([
  ['CANCEL_PENDING', 'supreme', '/personalCenter/subscription/manage', '至尊版'],
  ['SIGNING', 'free', '/personalCenter/subscription', ''],
  ['EXPIRED', null, '/personalCenter/subscription', ''],
])('leads from a membership that is %s, with the badge of %s', async (status, planId, route, badge) => {
  initTranslations('zh-CN');
  store({ status, planId });
  const state = await loadSubscriptionState();
  expect([subscriptionEntryRoute(state), subscriptionBadgeText(state.planId)]).toEqual([route, badge]);
});
