import type { ErrorInfo, ReactNode } from 'react';
import { useLocation } from 'react-router';
import { translate } from '~/i18n/translate';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { StatusPanel } from '~/ui/StatusPanel';

/** A fresh load, since setting the hash that the page already has does nothing. */
function loadTaskList(): void {
  window.history.replaceState(null, '', '#/scheduledTasks');
  window.location.reload();
}

const report = (error: Error, { componentStack }: ErrorInfo) =>
  console.error('scheduled task render failed', error, componentStack);

/** Each path has one of its own: the next screen isn't to blame for the last. */
export function ScheduledTaskErrorBoundary({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  return (
    <ErrorCatcher
      key={pathname}
      onError={report}
      fallback={(retry) => (
        <StatusPanel
          role="alert"
          title={translate('ScheduledTaskListLoadFailed')}
          actions={[
            { label: translate('Retry'), onClick: retry, primary: true },
            { label: translate('ScheduledTaskBackToList'), onClick: loadTaskList },
          ]}
        />
      )}
    >
      {children}
    </ErrorCatcher>
  );
}
