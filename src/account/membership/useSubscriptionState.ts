/*
 * Gives a component the membership in effect and renders it again whenever a change is announced.
 */
import { useEffect, useState } from 'react';
import { getEffectiveSubscriptionState } from './subscriptionSimulator';
import { type SubscriptionState, subscriptionUpdatedEvent } from './subscriptionState';

/** The membership as it stands; the same object until it changes. */
export function useSubscriptionState(): SubscriptionState {
  const [state, setState] = useState(getEffectiveSubscriptionState);
  useEffect(() => {
    // Reads afresh instead of taking the event's detail: a saved record is announced even while a
    // simulated one is in effect.
    const read = () => setState(getEffectiveSubscriptionState());
    window.addEventListener(subscriptionUpdatedEvent, read);
    return () => window.removeEventListener(subscriptionUpdatedEvent, read);
  }, []);
  return state;
}
