import { askManagedDocument } from '../zlobject';

const isAvailable = (): boolean =>
  askManagedDocument('getOrvexTabProtocol') === 'harmony-json-v1' &&
  typeof window.__orvexManagedDocument?.orvexTabAction === 'function';

const act = (action: string, payload: unknown): boolean =>
  isAvailable() && askManagedDocument('orvexTabAction', action, JSON.stringify(payload)) === true;

/** The native tab bar, which only HarmonyOS hosts let the page drive. Each call says whether the host did it. */
export const tabs = {
  isAvailable,
  setTabBarVisible: (visible: boolean) => act('setTabBarVisible', { visible }),
  setTabBadge: (tab: string, badge: unknown) => act('setTabBadge', { tab, badge }),
  switchTab: (target: unknown) => act('switchTab', target),
  postEvent: (name: string, data: unknown) => act('postEvent', { name, data }),
  setSharedState: (module: string, key: string, value: unknown) =>
    act('setSharedState', { module, key, value }),
  postResult: (requestId: string, data: unknown) => act('postResult', { requestId, data }),
};
