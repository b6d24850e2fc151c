import { askHost, tellHost } from './zlobject';

const NAMESPACE = 'ZoltSearch.MobileWeb';

/** The host's storage only: a plain browser keeps nothing here. */
export function saveHostData({ key, value }: { key: string; value: string }): void {
  tellHost('saveData', NAMESPACE, key, value);
}

export const readHostData = ({ key }: { key: string }): string =>
  String(askHost('getData', NAMESPACE, key) || '');
