import { type ReactNode, Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { StatusPanel } from '~/ui/StatusPanel';

interface PagePartProps {
  /** Keeps the place while the part loads. */
  placeholder?: ReactNode;
  children: ReactNode;
}

/** A part of the page whose failure leaves the others alone. */
export function PagePart({ placeholder, children }: PagePartProps) {
  const { t } = useTranslation();
  return (
    <ErrorCatcher
      fallback={(retry) => (
        <StatusPanel role="alert" title={t('Error')} actions={[{ label: t('Retry'), onClick: retry }]} />
      )}
    >
      <Suspense fallback={placeholder}>{children}</Suspense>
    </ErrorCatcher>
  );
}
