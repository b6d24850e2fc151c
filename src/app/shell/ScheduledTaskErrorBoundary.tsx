import type { ErrorInfo, ReactNode } from 'react';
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

export function ScheduledTaskErrorBoundary({ children }: { children: ReactNode }) {
  return (
    <ErrorCatcher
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
