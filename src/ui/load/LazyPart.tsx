import { type ReactNode, Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { ErrorCatcher } from '../ErrorCatcher';
import { showToast } from '../showToast';
import { LoadState } from './LoadState';

interface LazyPartProps {
  /** Keeps the place while the part loads. */
  placeholder?: ReactNode;
  /**
   * What a failure leaves there: a panel or a line, both with a retry, or the placeholder, which says enough by itself.
   */
  ifFails?: 'panel' | 'line' | 'placeholder';
  /** For what opens over the page: a failure leaves nothing there but is told in a few words, and this closes it. */
  onClose?: () => void;
  children: ReactNode;
}

/** A part whose code loads apart. Whatever goes wrong in it costs nothing but itself. */
export function LazyPart({ placeholder, ifFails = 'panel', onClose, children }: LazyPartProps) {
  const { t } = useTranslation();
  const fail = () => {
    if (!onClose) return;
    void showToast(t('partFailed'), { icon: 'fail' });
    onClose();
  };
  return (
    <ErrorCatcher
      onError={fail}
      fallback={(retry) => {
        if (onClose) return null;
        if (ifFails === 'placeholder') return placeholder;
        return <LoadState of={{ status: 'failed', retry }} isLine={ifFails === 'line'} />;
      }}
    >
      <Suspense fallback={placeholder}>{children}</Suspense>
    </ErrorCatcher>
  );
}
