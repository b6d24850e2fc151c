import type { ReactNode } from 'react';
import { LoadState } from '~/ui/load/LoadState';
import { EmptyReporter } from './EmptyReporter';

/** How a list stands that the composer may also have from elsewhere. */
export interface PickerLoad {
  loading?: boolean;
  error?: unknown;
  onRetry?: () => void;
}

interface PickerStateProps extends PickerLoad {
  waiting: string;
  failed: string;
  /** Said when nothing is there; nothing when there are entries. */
  empty: ReactNode;
  /** In the middle of an empty list. */
  isPanel?: boolean;
}

/** The line under a picker's entries. */
export function PickerState({ loading, error, onRetry, waiting, failed, empty, isPanel }: PickerStateProps) {
  const status = loading ? 'loading' : error ? 'failed' : 'ready';
  return (
    <>
      <EmptyReporter empty={status === 'ready' && !!empty} />
      <LoadState
        of={{ status, retry: () => onRetry?.() }}
        isLine={!isPanel}
        className="composer-expert-status"
        waiting={waiting}
        failed={failed}
        empty={empty}
      />
    </>
  );
}
