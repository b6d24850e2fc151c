import { useState } from 'react';
import type { AccountMemory } from '~/app/net/forAccount';
import { useLoad } from '~/ui/load/useLoad';
import type { CardStatus } from '../frame/BusinessCard';

export interface CardState<Data> {
  status: CardStatus;
  data?: Data;
  retry: () => void;
}

const isNothing = (data: unknown) =>
  data === null || data === undefined || (Array.isArray(data) && data.length === 0);

/**
 * What a card shows, out of the memory that all cards of its kind share. Each view that was there already is there at
 * once. `key` names the view; without one nothing is asked for.
 */
export function useCard<Key extends readonly (string | number | undefined)[], Data>(
  memory: AccountMemory<Key, Data>,
  key: Key | null,
  isEmpty: (data: Data) => boolean = isNothing,
): CardState<Data> {
  const loaded = useLoad(key && JSON.stringify(key), () =>
    key ? memory.get(...key) : Promise.reject(new Error('CARD_WITHOUT_KEY')),
  );
  const data = loaded.data ?? (key ? memory.peek(...key) : undefined);
  const retry = () => {
    if (key) memory.forget(...key);
    loaded.retry();
  };
  if (data !== undefined) return { status: isEmpty(data) ? 'empty' : 'ready', data, retry };
  return { status: loaded.status === 'failed' ? 'error' : 'loading', retry };
}

/** As `useCard`, but the last view stays until the next one is there. Nothing stays after a failure. */
export function useSteadyCard<Key extends readonly (string | number | undefined)[], Data>(
  memory: AccountMemory<Key, Data>,
  key: Key,
  isEmpty?: (data: Data) => boolean,
): CardState<Data> & { isFetching: boolean } {
  const state = useCard(memory, key, isEmpty);
  const [last, setLast] = useState<Data>();
  const isFetching = state.status === 'loading';
  if (!isFetching && state.data !== last) setLast(state.data);
  return isFetching && last !== undefined
    ? { ...state, status: 'ready', data: last, isFetching }
    : { ...state, isFetching };
}
