import type { Loaded } from '~/ui/load/useLoad';
import type { CardStatus } from './BusinessCard';

const isNothing = (data: unknown) => !data || (Array.isArray(data) && !data.length);

function withoutData({ status, data }: Loaded<unknown>): CardStatus {
  if (status === 'failed') return 'error';
  // What was empty stays so while it loads again.
  return status === 'loading' && data === undefined ? 'loading' : 'empty';
}

/** How a card tells of what `useLoad` gave. */
export const cardStateOf = (load: Loaded<unknown>): { status: CardStatus; retry: () => void } => ({
  status: isNothing(load.data) ? withoutData(load) : 'ready',
  retry: load.retry,
});
