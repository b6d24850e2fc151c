import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { LoadState } from './LoadState';
import type { Pages } from './usePages';

/** Whoever sees the whole list at a glance needn't be told that it ends. */
const GLANCE = 10;

interface PagesEndProps extends Omit<ComponentProps<typeof LoadState>, 'of' | 'isLine'> {
  of: Pages<unknown>;
  /** Said behind the last row. */
  noMore?: string;
}

/** Stands behind the rows of `usePages`: brings the next page when one comes near, and says how that goes. */
export function PagesEnd({ of, noMore, ...state }: PagesEndProps) {
  const { t } = useTranslation();
  const { status, data, retry, endRef, isComplete } = of;
  return (
    <>
      <div ref={endRef} />
      {data?.length ? (
        <LoadState
          of={{ status, retry }}
          isLine
          empty={isComplete && data.length > GLANCE && (noMore ?? t('noMore'))}
        />
      ) : (
        <LoadState {...state} of={of} />
      )}
    </>
  );
}
