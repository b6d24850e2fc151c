import { isEqualData } from '~/app/base/records/isEqualData';
import { listOf } from '~/app/base/records/read';
import { getUserId } from './hostUser';
import { askHost, tellHost } from './zlobject';

const NAMESPACE = 'ZoltSearch.MobileWeb';

/** The host's storage only: a plain browser keeps nothing here. */
export function saveHostData({ key, value }: { key: string; value: string }): void {
  tellHost('saveData', NAMESPACE, key, value);
}

export const readHostData = ({ key }: { key: string }): string =>
  String(askHost('getData', NAMESPACE, key) || '');

const USUAL_LENGTH = 5;

/** A list of the user's own in the host's storage, the latest first; "" without one. */
export const getHisData = (key: string): string => String(askHost('getData', getUserId(), key) || '');

export function saveHisData(key: string, item: unknown, max = USUAL_LENGTH): void {
  let known: unknown[] = [];
  try {
    known = listOf(JSON.parse(getHisData(key) || '[]'));
  } catch {
    // What can't be read begins anew.
  }
  const others = known.filter((one) => !isEqualData(one, item));
  const list = [item, ...others].slice(0, max || USUAL_LENGTH);
  tellHost('saveData', getUserId(), key, JSON.stringify(list));
}

export const deleteHisData = (key: string): void => void tellHost('saveData', getUserId(), key, '[]');
