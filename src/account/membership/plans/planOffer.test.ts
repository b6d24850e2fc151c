/*
 * Runs planOffer on plans from the catalogue, each with a raw membership that is normalized first.
 * A row names just the fields it is about, as toMatchObject lets the others pass.
 */
import { expect, it } from 'vitest';
import { findPlan } from '../membershipPlans';
import { normalizeSubscriptionState } from '../subscriptionState';
import { planOffer } from './planOffer';

/**
 * Without isFirstMonth a membership counts as being in its first month.
 */
const NEW = {};
const LATER = { isFirstMonth: false };
/**
 * Cuts 149 to 134.1, floored to 134, and 499 to 449; basic and supreme keep their full price.
 */
const INVITED = { discountRate: 0.9 };
/**
 * Locks pro, which is below it, but only while the status is an active one.
 */
const ADVANCED = { status: 'ACTIVE', productCode: 'advanced' };

it.each([
  ['basic', NEW, { price: 29, credits: '3,000' }],
  ['basic', INVITED, { price: 29 }],
  ['pro', NEW, { price: 149, credits: '15,000 + 2,250', bonus: { percent: 15, isFirstMonth: true } }],
  ['pro', NEW, { renewal: { percent: 5, credits: '15,000 + 750' } }],
  ['pro', LATER, { credits: '15,000 + 750', bonus: { percent: 5, isFirstMonth: false } }],
  ['pro', INVITED, { price: 134, listPrice: 149 }],
  ['advanced', INVITED, { price: 449, listPrice: 499 }],
  ['advanced', NEW, { credits: '50,000 + 10,000', renewal: { percent: 10, credits: '50,000 + 5,000' } }],
  ['supreme', INVITED, { price: 999, credits: '100,000' }],
  ['pro', ADVANCED, { isCurrent: false, isLocked: true }],
  ['advanced', ADVANCED, { isCurrent: true, isLocked: false }],
  ['supreme', ADVANCED, { isCurrent: false, isLocked: false }],
  ['advanced', { ...ADVANCED, status: 'EXPIRED' }, { isCurrent: false, isLocked: false }],
])('offers %s to %o', (id, state, offer) => {
  expect(planOffer(findPlan(id)!, normalizeSubscriptionState(state))).toMatchObject(offer);
});
