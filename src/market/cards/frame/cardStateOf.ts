import type { Loaded } from '~/ui/load/useLoad';
import type { CardStatus } from './BusinessCard';

const isNothing = (data: unknown) => !data || (Array.isArray(data) && !data.length);

const WITHOUT_DATA = { loading: 'loading', failed: 'error', ready: 'empty' } as const;

/** How a card tells of what `useLoad` gave. */
export const cardStateOf = ({
  status,
  data,
  retry,
}: Loaded<unknown>): { status: CardStatus; retry: () => void } => ({
  status: isNothing(data) ? WITHOUT_DATA[status] : 'ready',
  retry,
});
