import { type ActionParams, sendUserAction } from './sendUserAction';
import { CHAT_TRACK_ACTIONS, TRACKING_EVENTS } from './trackingEvents';

export type ChatTrackAction = keyof typeof CHAT_TRACK_ACTIONS;

/** Analytics take flat values; whatever else a caller's record holds stays here. */
function flatParams(params: ActionParams): ActionParams {
  const entries = Object.entries(params);
  return Object.fromEntries(entries.filter(([, value]) => /^(string|number|boolean)$/.test(typeof value)));
}

/** Screens also report events that nobody counts yet: those only leave a warning. */
export function trackEvent(key: string, params: ActionParams = {}): void {
  const id = TRACKING_EVENTS[key];
  if (id) sendUserAction(id, flatParams(params));
  else console.warn(`[trackingAdapter] unknown event: ${key}`);
}

export function trackActionId(actionId: string, params: ActionParams = {}): void {
  if (actionId) sendUserAction(actionId, flatParams(params));
  else console.warn('[trackingAdapter] actionId is required');
}

export function trackChatAction(action: ChatTrackAction, params: ActionParams = {}): void {
  const number = CHAT_TRACK_ACTIONS[action];
  if (number) trackActionId(`922610960${String(number).padStart(3, '0')}`, params);
}

/** The switch for the actions of the chat page, the composer and the answers. No host turns it off so far. */
export const isChatTrackingEnabled = (): boolean => true;

export function trackChatActionIfEnabled(action: ChatTrackAction, params: ActionParams = {}): void {
  if (isChatTrackingEnabled()) trackChatAction(action, params);
}
