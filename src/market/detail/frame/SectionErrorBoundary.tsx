import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { LoadState } from '~/ui/load/LoadState';

/** One section that can't be drawn costs the page nothing but itself. */
export function SectionErrorBoundary({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  return (
    <ErrorCatcher
      fallback={(retry) => <LoadState of={{ status: 'failed', retry }} failed={t('assetsError')} isLine />}
    >
      {children}
    </ErrorCatcher>
  );
}
