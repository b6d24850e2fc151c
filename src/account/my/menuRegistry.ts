import { askHost, askManagedDocument, hasHostMember } from '~/app/host/zlobject';
import { translate } from '~/i18n/translate';

/** A feature that the phone's own menu can lead to. */
export interface MenuItem {
  id: string;
  titleKey: string;
  descriptionKey: string;
  /** The path that shows it. */
  route: string;
}

const item = (id: string, name: string, route: string, description = `${name}Description`): MenuItem => ({
  id,
  titleKey: `MyMenu${name}Title`,
  descriptionKey: `MyMenu${description}`,
  route,
});

/** In their usual order: the first four are the tabs at the bottom, the others tiles. */
export const MENU_ITEMS: readonly MenuItem[] = [
  item('210', 'Assistant', '/zoltGPT/true'),
  item('202', 'Market', '/stockHome'),
  item('230', 'Collaboration', '/work'),
  item('221', 'Meeting', '/meeting'),
  item('220', 'Customer', '/link'),
  item('231', 'Files', '/menu-placeholder/files'),
  item('232', 'Tasks', '/menu-placeholder/tasks'),
  item('233', 'Tools', '/menu-placeholder/market-tools', 'ComingSoon'),
];

/** It always comes first. */
const ASSISTANT = '210';

export const DEFAULT_MENU_ORDER: readonly string[] = MENU_ITEMS.map(({ id }) => id);

export function getMenuItem(id: string) {
  const found = MENU_ITEMS.find((one) => one.id === id);
  return (
    found && { ...found, title: translate(found.titleKey), description: translate(found.descriptionKey) }
  );
}

const hasManagedMenu = () => askManagedDocument('hasMenuBridge') === true;

/** Whether there is a phone that keeps the order. */
export const isMenuBridgeAvailable = (): boolean => hasManagedMenu() || window.zlobject !== undefined;

/** Some phones have their menu ready only a while after the page. Returns the end of it. */
export function onMenuBridgeReady(callback: () => void): () => void {
  const look = () => hasManagedMenu() && callback();
  window.addEventListener('orvexManagedDocumentReady', look);
  return () => window.removeEventListener('orvexManagedDocumentReady', look);
}

/** Each id once. */
export const isValidMenuOrder = (order: unknown): order is string[] =>
  Array.isArray(order) &&
  order.length === DEFAULT_MENU_ORDER.length &&
  DEFAULT_MENU_ORDER.every((id) => order.includes(id));

export const normalizeMenuOrder = (order: unknown): string[] =>
  isValidMenuOrder(order) ? [ASSISTANT, ...order.filter((id) => id !== ASSISTANT)] : [...DEFAULT_MENU_ORDER];

type MenuCall = [name: 'getOrvexMenuOrder', nothing: ''] | [name: 'setOrvexMenuOrder', order: string];

function callMenuBridge(...[name, argument]: MenuCall): unknown {
  if (hasManagedMenu()) return askManagedDocument(name as 'setOrvexMenuOrder', argument);
  if (hasHostMember(name)) return askHost(name as 'setOrvexMenuOrder', argument);
  return window.dsBridge?.call?.(`JSInterface.${name}`, argument);
}

/** As the phone keeps it, else the usual one. */
export function readMenuOrder(): string[] {
  try {
    const order = isMenuBridgeAvailable() ? callMenuBridge('getOrvexMenuOrder', '') : undefined;
    return normalizeMenuOrder(typeof order === 'string' ? JSON.parse(order) : order);
  } catch {
    return [...DEFAULT_MENU_ORDER];
  }
}

/** Whether the phone has kept it. */
export function writeMenuOrder(order: readonly string[]): boolean {
  if (!isMenuBridgeAvailable() || !isValidMenuOrder(order)) return false;
  try {
    return callMenuBridge('setOrvexMenuOrder', JSON.stringify(normalizeMenuOrder(order))) === 'ok';
  } catch {
    return false;
  }
}
