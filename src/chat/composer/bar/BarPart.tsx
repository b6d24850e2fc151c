import { type ReactNode, Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { ErrorCatcher } from '~/ui/ErrorCatcher';

interface BarPartProps {
  /** Keeps the place while the part loads. */
  placeholder?: ReactNode;
  children: ReactNode;
}

/** A part of the bar that loads by itself. Should it fail, the text box goes on, and a tap tries again. */
export function BarPart({ placeholder, children }: BarPartProps) {
  const { t } = useTranslation();
  return (
    <ErrorCatcher
      fallback={(retry) => (
        <button type="button" className="composer-retry" onClick={retry}>
          {t('composer.tapToRetry')}
        </button>
      )}
    >
      <Suspense fallback={placeholder}>{children}</Suspense>
    </ErrorCatcher>
  );
}
