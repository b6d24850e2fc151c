import { type ReactNode, Suspense } from 'react';
import { translate } from '~/i18n/translate';
import { ErrorCatcher } from '../ErrorCatcher';
import { tellPlainly } from '../tellPlainly';
import { LoadState } from './LoadState';

interface LazyPartProps {
  /** Keeps the place while the part loads. */
  placeholder?: ReactNode;
  /**
   * What a failure leaves there: a panel or a line, both with a retry, or the placeholder, which says enough by itself.
   */
  ifFails?: 'panel' | 'line' | 'placeholder';
  /** For what opens over the page: a failure is told in a few words, and this takes the children away. */
  onClose?: () => void;
  /** As soon as there are none a failure is forgotten: what opens again loads again. */
  children: ReactNode;
}

/** A part whose code loads apart. Whatever goes wrong in it costs nothing but itself. */
export function LazyPart({ placeholder, ifFails = 'panel', onClose, children }: LazyPartProps) {
  const close =
    onClose &&
    (() => {
      tellPlainly(translate('partFailed'));
      onClose();
    });
  return (
    children && (
      <ErrorCatcher
        onError={close}
        fallback={(retry) => {
          if (onClose) return null;
          if (ifFails === 'placeholder') return placeholder;
          return <LoadState of={{ status: 'failed', retry }} isLine={ifFails === 'line'} />;
        }}
      >
        <Suspense fallback={placeholder}>{children}</Suspense>
      </ErrorCatcher>
    )
  );
}
