import { useEffect, useState } from 'react';
import { unstable_HistoryRouter as HistoryRouter } from 'react-router';
import { useInstallProxy } from '~/app/host/HostAdapterProvider';
import { getMeetingSheetContext } from '~/meeting/getMeetingSheetContext';
import { AppRoutes } from './AppRoutes';
import { AppVisibility } from './AppVisibility';
import { AppWidgets } from './AppWidgets';
import { CleanAddress } from './CleanAddress';
import { createAppHistory } from './createAppHistory';
import { NewBuildNotice } from './NewBuildNotice';
import { PageQaVisibility } from './PageQaVisibility';

/** What lives as long as the page: the container that other parts paint and measure, and the router in it. */
export function AppShell() {
  const installProxy = useInstallProxy();
  useEffect(installProxy, [installProxy]);
  const [history] = useState(createAppHistory);
  // In the host's meeting sheet the page is the content of that sheet and nothing else.
  const isSheet = getMeetingSheetContext() !== null;
  return (
    <div className="app-container safe-area-full">
      <AppVisibility />
      <NewBuildNotice />
      {/* A screen that is still loading shows its placeholder; the last screen must not seem to hang. */}
      <HistoryRouter history={history} useTransitions={false}>
        {!isSheet && <PageQaVisibility />}
        <CleanAddress />
        <AppRoutes />
        {!isSheet && <AppWidgets />}
      </HistoryRouter>
    </div>
  );
}
