/*
 * Keeps an error thrown while a section is drawn inside that section, and shows a card with a
 * failure line and a retry in its place.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { LoadState } from '~/ui/load/LoadState';
import './BusinessCard.css';

/** One section that can't be drawn costs the page nothing but itself. */
export function SectionErrorBoundary({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  // `DeferredSection` has its `Suspense` inside this one, so a rejected load that React throws
  // while drawing ends here too.
  return (
    <ErrorCatcher
      fallback={(retry) => (
        <Card className="orvex-assets-stock-detail__section">
          <LoadState of={{ status: 'failed', retry }} failed={t('assetsError')} isLine />
        </Card>
      )}
    >
      {children}
    </ErrorCatcher>
  );
}
